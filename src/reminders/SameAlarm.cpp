/*
 * Replans every notice when the game pauses and takes all of them back when it resumes. Planning
 * begins from an empty list, so what is planned reflects the lives, league and options at the
 * moment of leaving. Times already past are dropped by `Alarm::Register`, so the code here does
 * not check them.
 */
#include "reminders/SameAlarm.h"

#include <string>

#include "engine/device/LifeCycle.h"
#include "lives/HeartSystem.h"
#include "player/Root.h"
#include "reminders/Alarm.h"
#include "session/RewardSources.h"
#include "utilities/Collections.h"

using engine::Date;

static constexpr const char* title = "Lumi Burst";

// In the evening after 1, 2, 3, 4, 7 and 14 days, each message before any comes again.
static void CallBack() {
  constexpr int eveningHour = 20;
  const std::vector<std::string> messages{"Play every day to get more rewards!",
                                          "Don't forget to claim your daily reward!",
                                          "Collect carrots for Lumi sisters!"};
  std::vector<std::string> left;
  // Three messages serve six days: `left` is filled on day 1 and again on day 4, so days 1, 2 and
  // 3 get three different texts, and so do 4, 7 and 14. The day is part of the key, or each notice
  // would replace the one before.
  for (const int days : {1, 2, 3, 4, 7, 14}) {
    if (left.empty()) left = utility::Shuffle(messages);
    Alarm::Register("Daily" + std::to_string(days), title, left.back(),
                    Date::Today().AddDays(days).AddHours(eveningHour));
    left.pop_back();
  }
}

static void CallToLeague() {
  const auto league = RewardSources::Current().league();
  if (!league) return;
  // A league with a known end calls six hours before it, so an end at 18:00 calls at 12:00. One
  // without an end calls 18 hours after its start.
  if (league->end)
    Alarm::Register("CL_Alarm_WillFin", "Rorozo Dedavo will be over soon!",
                    "Hurry up to get more trophies and get amazing rewards.", league->end->AddHours(-6).ToLocal());
  else
    Alarm::Register("CL_Alarm_Join", "Rorozo Dedavo is ongoing!",
                    "Collect trophies and become the best player in the world!", league->start.AddHours(18).ToLocal());
}

void SameAlarm::RegisterAlarm() {
  // Clearing comes before the look at the option, so that switching notices off also removes those
  // already planned.
  AllUnRegister();
  if (!Root::Data().options.record().notice) return;
  CallBack();
  if (SameDaily::IsDailySpinChance())
    Alarm::Register("DailySpin", title, "Your daily spin is ready! Come and get a gift for you!",
                    Date::Now().AddDays(1));
  if (!HeartSystem::IsAlarmMax() && !HeartSystem::IsInfinite())
    Alarm::Register("HeartAlarm", title, "Your lives are full! Come and play now!", HeartSystem::GetHeartFullTime());
  CallToLeague();
}

void SameAlarm::AllUnRegister() { Alarm::AllUnregister(); }

void SameAlarm::Start() {
  // Notices of an earlier run may still be planned when the game starts afresh, with no resume to
  // clear them.
  AllUnRegister();
  engine::LifeCycle::Current().pauseChanged.Add([](bool paused) { paused ? RegisterAlarm() : AllUnRegister(); });
}
