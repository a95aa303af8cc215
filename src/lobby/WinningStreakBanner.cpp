/*
 * Draws the winning streak as a count and a bar from the player's record, and opens its popup with
 * the current level. The sign is offered only once isCarrotUnlock is set.
 */
#include "lobby/WinningStreakBanner.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "play/popups/WinningStreakPopup.h"
#include "puzzle/level/Root.h"
#include "ui/screens/PressSound.h"

void WinningStreakBanner::ForceRefresh() {
  constexpr int longest = 3;
  const Data::GameDataRecord& player = Root::Data().gamedata.record();
  Show(IsOffered(WinningStreakQuestion{}.screen, player.isCarrotUnlock));
  count->SetText(fmt::format("{}/{}", player.carrotLevel, longest));
  // A carrotLevel of 2 reads "2/3" and fills two thirds; without the cast, whole-number division
  // would give 0.
  FillBar(fill, static_cast<float>(player.carrotLevel) / longest);
}

void WinningStreakBanner::OnClickBanner() {
  PressSound::Omit();  // the popup has its own
  Ask(WinningStreakQuestion{.carrotLevel = Root::Data().gamedata.record().carrotLevel});
}
