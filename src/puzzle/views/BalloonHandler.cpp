/*
 * Runs the basket's animations: Play waits for as long as "open" lasts, returns to "idle", then
 * calls back if there is a callback.
 */
#include "puzzle/views/BalloonHandler.h"

#include "engine/ui/Animator.h"
#include "puzzle/views/BlockSound.h"

void BalloonHandler::SetData(const BlockInfo&, bool) { Get<engine::Animator>()->Play("idle"); }

Routine BalloonHandler::Play(std::function<void()> callback) {
  BlockSound::Play(BlockBlocker::BALLOON, 0);
  co_await Seconds(Get<engine::Animator>()->Play("open"));
  Get<engine::Animator>()->Play("idle");
  if (callback) callback();
}
