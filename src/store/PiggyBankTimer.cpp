/*
 * Writes the time left once a second, held at zero so that a past end shows no negative time.
 */
#include "store/PiggyBankTimer.h"

#include <algorithm>

#include "engine/draw/Text.h"
#include "rewards/PiggyBankEventSystem.h"
#include "rewards/TimerTextUpdater.h"

Routine PiggyBankTimer::CoPiggyBankTimer() {
  for (;; co_await Seconds(1))
    timerText->SetText(
        TimerTextUpdater::GetTimerText(std::max(PiggyBankEventSystem::RemainTime(), engine::TimeSpan{})));
}
