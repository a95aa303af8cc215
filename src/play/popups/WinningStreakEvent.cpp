/*
 * Presents the winning streak as a live event: its row, its progress sign and the popup it opens,
 * all from the player's game data record.
 */
#include "play/popups/WinningStreakEvent.h"

#include <fmt/format.h>

#include "outgame/OpenAndCollect.h"
#include "play/popups/WinningStreakPopup.h"
#include "puzzle/level/Root.h"
#include "ui/screens/PressSound.h"

static const Data::GameDataRecord& Player() { return Root::Data().gamedata.record(); }

// The screen's name comes from a default question, so event and popup cannot disagree about it.
WinningStreakEvent::WinningStreakEvent()
    : LiveEvent({"WinningStreak", "Btn_WinningStreakBanner", WinningStreakQuestion{}.screen}) {}

Task<> WinningStreakEvent::Open(From) {
  PressSound::Omit();  // the popup has its own
  return OpenAndCollect(WinningStreakQuestion{.carrotLevel = Player().carrotLevel});
}

bool WinningStreakEvent::HasRow() const { return Player().isCarrotUnlock; }
LiveEvent::Row WinningStreakEvent::GetRow() const {
  return {.title = "Winning Streak", .description = "Win in a row and start with specials!"};
}
LiveEvent::Sign WinningStreakEvent::GetSign() const {
  constexpr int longest = 3;
  // The cast keeps the division from being one of integers: level 2 gives a share of about 0.67
  // and the text "2/3".
  return {.share = static_cast<float>(Player().carrotLevel) / longest,
          .text = fmt::format("{}/{}", Player().carrotLevel, longest)};
}
