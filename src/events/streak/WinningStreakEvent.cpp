/*
 * Puts the winning streak among the lobby's events. Row and sign are read from WinningStreak at
 * each call, so there is no copy here to keep in step, and Open hands the streak's question to
 * OpenAndCollect. The room lists WinningStreak::Start, which makes won levels count.
 */
#include "events/streak/WinningStreakEvent.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/ui/Classes.h"
#include "events/streak/WinningStreakPopup.h"
#include "events/streak/service/WinningStreak.h"
#include "foundation/Room.h"
#include "outgame/OpenAndCollect.h"
#include "ui/screens/PressSound.h"

WinningStreakEvent::WinningStreakEvent()
    : LiveEvent({"WinningStreak", "Btn_WinningStreakBanner", WinningStreakQuestion{}.screen}) {}

void WinningStreakEvent::RegisterClasses() { engine::Register<WinningStreakPopup>("WinningStreakPopup"); }

namespace rooms {
extern const Room eventsStreak{.levels = {WinningStreak::Start}};
}

Task<> WinningStreakEvent::Open(From) {
  PressSound::Omit();  // the popup has its own
  return OpenAndCollect(WinningStreakQuestion{});
}

bool WinningStreakEvent::HasRow() const { return WinningStreak::IsKnown(); }
LiveEvent::Row WinningStreakEvent::GetRow() const {
  return {.title = "Winning Streak", .description = "Win in a row and start with specials!"};
}
LiveEvent::Opening WinningStreakEvent::Opens() const { return {GetRow().title, WinningStreak::firstLevel}; }

LiveEvent::Sign WinningStreakEvent::GetSign() const {
  // The cast has to come before the division: in whole numbers the share would be 0 until the
  // streak is full. A length of 2 gives 0.67 and "2/3".
  return {.share = static_cast<float>(WinningStreak::Length()) / WinningStreak::longest,
          .text = fmt::format("{}/{}", WinningStreak::Length(), WinningStreak::longest)};
}
