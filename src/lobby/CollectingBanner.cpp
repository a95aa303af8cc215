/*
 * Plays a gain that lands on a sign and the growth of the sign's bar, and leaves it to
 * ForceRefresh to bring the sign up to date.
 */
#include "lobby/CollectingBanner.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"

// The last visit may have ended on the way.
void CollectingBanner::OnLobbyEnter() {
  gain->SetActive(false);
  ForceRefresh();
}

Routine CollectingBanner::CoReceive(int count, int begunBefore) {
  // Each sign begun earlier adds 0.2 seconds: with two before it, this one waits 0.4.
  co_await Seconds(static_cast<float>(begunBefore) * 0.2f);
  gain->SetActive(true);
  gainCount->SetText(fmt::format("+{}", count));
  const Ref<engine::Animator> motion = gain->Get<engine::Animator>();
  motion->Play("idle");
  ZDSoundHelper::Play("collection_appear");
  co_await Seconds(0.2f);
  motion->Play("get");
  co_await Seconds(0.8f);
  gain->SetActive(false);
  ZDSoundHelper::Play("collection_in");
}

Routine CollectingBanner::CoGrowTo(float share) {
  // The refresh waits for the end of the fill, since it may set the bar itself and would cut the
  // movement short.
  co_await FillTo(progress, share, 0.6f).Ended();
  ForceRefresh();
}
