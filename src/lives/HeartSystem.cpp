/*
 * Gives lives back as time passes and takes one for a level that was left open. The saved start of
 * the running step, newSaveHeartTime, drives it all, and 0 means that no step is running. Tick
 * leads to Refill, which starts, advances or clears that time, while the text methods only read
 * it.
 */
#include "lives/HeartSystem.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "events/streak/service/WinningStreak.h"
#include "player/Root.h"
#include "rewards/EarnAndSpend.h"
#include "session/Director.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using engine::Date;
using engine::TimeSpan;

namespace {

constexpr std::int64_t step = 60'000 * HeartSystem::ChargeMinutesTime;  // milliseconds for one life

int Count() { return Wallet::GetItemCount(Item::Lives); }
std::int64_t Now() { return ServerTime::Now().UnixMilliseconds(); }

void TellOfTime(const char* event, std::int64_t begun, std::int64_t now) {
  AnalyticsHelper::LogEvent(event, Count(), begun, now, ServerTime::Instance().IsValidServerTime());
}

// To the next life, which began to come back at `begun`.
TimeSpan TimeToNext(std::int64_t begun) {
  // Without a running step a whole one is left. The result is negative when the step is over but
  // Refill has not yet run.
  return TimeSpan::OfMilliseconds(static_cast<double>(begun == 0 ? step : begun + step - Now()));
}

}  // namespace

Event<int>& HeartSystem::heartChargedCallback() {
  struct Charged {
    Event<int> event;
  };
  return World::Current().Own<Charged>().event;
}

bool HeartSystem::IsInfinite() { return TimerManager::Instance().IsRunning(TimerTypeImpl::InfiniteHeart); }
bool HeartSystem::HasLife() { return IsInfinite() || Count() >= 1; }
bool HeartSystem::IsMax() { return Count() >= MaxCount; }
// The bool counts as 1, so the mark lies one life higher while a level is open.
bool HeartSystem::IsAlarmMax() { return Count() >= MaxCount + Root::Data().gamedata.record().isPlaying; }

std::string HeartSystem::GetHeartCount() { return IsInfinite() ? "--" : std::to_string(Count()); }

std::string HeartSystem::GetHeartTime() {
  if (IsInfinite()) {
    const TimeSpan left = TimerManager::Instance().TimeLeft(TimerTypeImpl::InfiniteHeart);
    // Total hours, so 26 hours show as "26:00:00" and do not start again after a day.
    return fmt::format("{:02}:{:02}:{:02}", static_cast<int>(left.TotalHours()), left.Minutes(), left.Seconds());
  }
  if (IsMax()) return "Full";
  const TimeSpan left = TimeToNext(Root::Data().userdata.record().newSaveHeartTime);
  return fmt::format("{:02}:{:02}", std::abs(left.Minutes()), std::abs(left.Seconds()));
}

Date HeartSystem::GetHeartFullTime() {
  const int missing = MaxCount + Root::Data().gamedata.record().isPlaying - Count();
  // With three missing, this is two whole steps plus what is left of the running one.
  return Date::Now().AddMinutes((missing - 1) * ChargeMinutesTime) +
         TimeToNext(Root::Data().userdata.record().newSaveHeartTime);
}

void HeartSystem::SetPlayHeartTime() { Root::Data().userdata.Change()->newSavePlayHeartTime = Now(); }

void HeartSystem::ResetPlayHeartTime() { Root::Data().userdata.Change()->newSavePlayHeartTime = 0; }

// ---- what comes and goes by itself ----

void HeartSystem::Started() { PayForOpenLevel(); }

// All in one frame, so that a second crash finds either the open level or its price.
void HeartSystem::PayForOpenLevel() {
  Data::Root& root = Root::Data();
  if (Director::Instance().IsFirstSession || !CostsLife(!root.gamedata.record().isPlaying)) return;
  // If the life cannot be spent, the streak and the open level stay as they are.
  if (!Spend(Where::LevelLeftOpen, {{Item::Lives, 1}})) return;
  const auto user = root.userdata.Change();
  // The new step counts from the moment saved by SetPlayHeartTime, and exchange clears it so that
  // it is used once.
  if (user->newSavePlayHeartTime != 0) user->newSaveHeartTime = std::exchange(user->newSavePlayHeartTime, 0);
  WinningStreak::Lose();
  root.gamedata.Change()->isPlaying = false;
}

// The first frames give the server's clock a chance to be right.
void HeartSystem::Tick() {
  constexpr int patience = 10;
  // After ten ticks without a valid server time, Refill goes on with the clock it has.
  if (!ServerTime::Instance().IsValidServerTime() && framesWaited_ < patience)
    ++framesWaited_;
  else
    Refill();
}

void HeartSystem::Refill() {
  Data::UserData& user = Root::Data().userdata;
  // A reference, so the loop and the events see each new start; with a copy the loop would not
  // advance and would fill up all lives.
  const std::int64_t& begun = user.record().newSaveHeartTime;
  const auto begin = [&user](std::int64_t time) { user.Change()->newSaveHeartTime = time; };
  if (IsMax() && begun == 0) return;
  const std::int64_t now = Now();
  if (!IsMax() && begun > now) begin(now);  // the device's date was ahead then
  if (!IsMax() && begun == 0) {
    begin(now);
    TellOfTime("saveHeartTime", begun, now);
  }
  while (!IsMax() && begun + step <= now) {
    Earn(Where::HeartTimeCharge, {{Item::Lives, 1}});
    // Moves on by one step and not to now, so the remainder is kept: 2.5 steps with three lives
    // missing give two lives and leave half a step done.
    begin(begun + step);
    TellOfTime("updateHeartTime", begun, now);
    heartChargedCallback()(1);
  }
  if (IsMax()) {
    // No start is kept while full; otherwise the time spent full would pay out lives as soon as
    // one was used.
    begin(0);
    TellOfTime("resetHeartTime", begun, now);
  }
}
