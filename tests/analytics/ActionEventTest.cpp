/*
 * Checks how counters turn into events as they pass thresholds, how play time feeds one of them,
 * and how daily periods run. Start plays the part of a restart: World and EventLog are made anew
 * while the Preferences stay, so whatever a counter still knows afterwards must have been stored.
 * The clock runs on across restarts, because several rules depend on the time since the
 * installation.
 */
#include "analytics/ActionEventManager.h"

#include <gmock/gmock.h>

#include "analytics/PeriodicTimer.h"
#include "analytics/PlayTimeCounter.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "platform/Profile.h"
#include "tests/analytics/EventLog.h"

using analytics::ActionEvent;
using analytics::ActionEventType;
using analytics::PlayTimeCounter;
using analytics::ThresholdReach;
using engine::Date;
using engine::LifeCycle;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Counters on a device where the game was installed at noon.
struct ActionEventTest : testing::Test {
  // The install time is asked for at once, while the clock still stands at noon, so that the hours
  // later given to Start count from there.
  ActionEventTest() {
    engine::Preferences::Open();
    Start();
    Profile::InstallTime();
  }
  void Start(double hoursLater = 0) {
    log.reset();
    // Read before the old world goes, as the clock goes with it. Only the very first start falls
    // back on the fixed date.
    const Date now = world ? Date(world->clock.Utc()) : Date(2026, 1, 7, 12);
    world.reset();
    world = std::make_unique<World>();
    engine::Device::Current().facts.country = "US";
    world->clock.SetUtc(now.AddHours(hoursLater).ticks);
    log = std::make_unique<EventLog>(ANALYTICS_TYPE::APPSFLYER);
  }
  // What the attribution service heard since the last question, by name.
  std::vector<std::string> Sent() {
    std::vector<std::string> names;
    // Cuts each line at its first space, so AEO_LEVEL_70 {"v1":"1"} becomes AEO_LEVEL_70.
    for (const std::string& line : log->Take()) names.push_back(line.substr(0, line.find(' ')));
    return names;
  }

  std::unique_ptr<World> world;
  std::unique_ptr<EventLog> log;
};

TEST_F(ActionEventTest, TellsOfEachThresholdOnce) {
  ActionEventManager::SetValue("AEO_LEVEL", 60);
  // Two days on, the first day's rules are over. The new log also drops whatever the value 60 had
  // sent.
  Start(48);
  EventLog own;
  // 60 + 16 = 76 passes 70 and 75 in one go, and both are told. The log of the usual kind also
  // hears the counter itself with its new value, which the attribution log does not.
  ActionEventManager::AddValue("AEO_LEVEL", 16);
  EXPECT_THAT(Sent(), ElementsAre("AEO_LEVEL_70", "AEO_LEVEL_75"));
  EXPECT_THAT(own.Take(), ElementsAre(R"(AEO_LEVEL {"v1":"76"})", R"(AEO_LEVEL_70 {"v1":"1"})", testing::_));
  Start();
  EventLog later;
  ActionEventManager::SetValue("AEO_LEVEL", 76);
  // Neither the same value nor a lower one is news. The 5 isn't kept either: adding 1 below gives
  // 77, not 6.
  ActionEventManager::SetValue("AEO_LEVEL", 5);
  EXPECT_THAT(later.Take(), IsEmpty());
  ActionEventManager::AddValue("AEO_LEVEL", 1);
  EXPECT_THAT(later.Take(), ElementsAre(R"(AEO_LEVEL {"v1":"77"})"));
  ActionEventManager::AddValue("no such counter", 1);
}

TEST_F(ActionEventTest, TheFirstDayHasBoundariesOfItsOwn) {
  // The configuration puts the CV30 boundary of AEO_LEVEL at 3. A key that no counter knows must
  // do no harm.
  ActionEventManager::OnReadyActionEventConfig({{"AEO_LEVEL_CV30", 3}, {"unheard of", 1}});
  ActionEventManager::AddValue("AEO_LEVEL", 2);
  ActionEventManager::AddValue("AEO_CONT", 1);
  EXPECT_THAT(Sent(), ElementsAre("AEO_LEVEL_1", "AEO_CONT_CV30", "AEO_CONT_1"));
  ActionEventManager::AddValue("AEO_LEVEL", 1);
  // The level goes from 2 to 3, which sends the CV30 event, and then to 4, which sends nothing
  // more.
  ActionEventManager::AddValue("AEO_LEVEL", 1);
  EXPECT_THAT(Sent(), ElementsAre("AEO_LEVEL_CV30"));
  Start(24);
  ActionEventManager::AddValue("AEO_INADS", 1);
  EXPECT_THAT(Sent(), ElementsAre("AEO_INADS_1"));
}

TEST_F(ActionEventTest, CountsMoneyInCents) {
  Start(24);
  // 3 becomes 300 cents, short of the boundary at 500. Another 2.5 makes 550 and passes it.
  ActionEventManager::AddPrice("AEO_GETC", 3);
  EXPECT_THAT(Sent(), IsEmpty());
  ActionEventManager::AddPrice("AEO_GETC", 2.5f);
  ActionEventManager::AddPrice("AEO_PURCHASE", 0.99f);
  EXPECT_THAT(Sent(), ElementsAre("AEO_GETC_500", "AEO_PURCHASE_99"));
}

TEST_F(ActionEventTest, EveryKindOfCounterKeepsItsRule) {
  const struct {
    ThresholdReach reach;
    ActionEventType type;
    double hours;  // since the installation
    std::vector<std::string> sent;
  } cases[]{
      {ThresholdReach::Each, ActionEventType::LT, 9999, {"A_100", "A_200", "A_300"}},
      {ThresholdReach::Highest, ActionEventType::DAILY, 9999, {"A_200", "A_300"}},
      {ThresholdReach::OnlyExact, ActionEventType::D7, 0, {"A_300"}},
      {ThresholdReach::Each, ActionEventType::D7, 7 * 24 - 12, {}},
      {ThresholdReach::Highest, ActionEventType::D10, 7 * 24 - 12, {"A_200", "A_300"}},
  };
  for (const auto& [reach, type, hours, sent] : cases) {
    engine::Preferences::DeleteAll();
    Start();
    // With the preferences deleted, the installation is dated anew for each case. Otherwise the
    // 9999 hours of an earlier case would count for the later ones.
    Profile::InstallTime();
    Start(hours);
    ActionEvent event({.key = "A", .thresholds = {100, 200, 300}, .type = type, .reach = reach});
    event.SetValue(250);
    event.SetValue(300);
    EXPECT_EQ(Sent(), sent);
  }
}

TEST_F(ActionEventTest, PlayTimeCountsOnceWheneverTheGameIsClosed) {
  // Closes the game at 60 successive frames, so that a count made on a timer and the one made at
  // the end can't both add the same minutes, whichever comes first.
  for (int frame = 0; frame < 60; ++frame) {
    engine::Preferences::DeleteAll();
    Start();
    world->Make("PlayTime").Add<PlayTimeCounter>();
    world->Step(1);
    world->Step(35 * 60);
    for (int i = 0; i < frame; ++i) world->Step(1 / 60.0);
    LifeCycle::Current().Quit();
    while (!LifeCycle::Current().HasEnded()) world->Step(1 / 60.0), LifeCycle::Current().EndFrame();
    EXPECT_EQ(ActionEventManager::GetActionEvent("AEO_PTIME")->Value(), 30) << "closed in frame " << frame;
  }
  // Nothing is deleted this time. The 35 minutes counted as 30, and 5 more now make 40, so the odd
  // five must have outlived the closing.
  Start();
  world->Make("PlayTime").Add<PlayTimeCounter>();
  world->Step(1);
  world->Step(5 * 60);
  world->Step(1);
  EXPECT_EQ(ActionEventManager::GetActionEvent("AEO_PTIME")->Value(), 40) << "the next time it goes on";
}

TEST_F(ActionEventTest, TheFirstDaysPlayTimeCountsSlowerAndSlower) {
  // Minutes and the value expected for them. At first each minute counts; later a step takes
  // longer, so that minutes 55 and 60 both give 28 and 61 gives 29.
  const std::pair<int, int> steps[]{{0, 0},    {10, 10},  {11, 11},   {12, 12},   {13, 12},
                                    {14, 13},  {54, 27},  {55, 28},   {60, 28},   {61, 29},
                                    {120, 36}, {480, 50}, {1399, 61}, {1400, 62}, {1539, 63}};
  for (const auto& [minutes, value] : steps)
    EXPECT_EQ(PlayTimeCounter::GetPlayConversionValue(static_cast<float>(minutes * 60)), value) << minutes;
}

TEST_F(ActionEventTest, PeriodsRunOnceADay) {
  int days = 0, fails = 1;
  const auto begin = [&] {
    analytics::PeriodicTimer::Add(engine::TimeSpan::OfDays(1), [&] { ++days; });
    // The second period throws on its first run only, as fails drops from 1 to 0 and then below.
    analytics::PeriodicTimer::Add(engine::TimeSpan::OfDays(1), [&] {
      if (fails-- > 0) throw std::runtime_error("not now");
    });
  };
  begin();
  // From noon to 23:00, so no new day has begun. The next two hours lead past midnight.
  world->Step(11 * 3600);
  EXPECT_EQ(days, 0);
  world->Step(2 * 3600);
  EXPECT_EQ(days, 1) << "an hour after midnight";
  world->Step(11);
  // The first period runs again although it had succeeded itself: the failure of the second leaves
  // the day undone for both.
  EXPECT_EQ(days, 2) << "again, since it had failed";
  world->Step(11);
  EXPECT_EQ(days, 2);
  Start(72);
  begin();
  world->Step(11);
  // Three days were missed, yet days rises by one only, and the second look adds nothing.
  world->Step(11);
  EXPECT_EQ(days, 3) << "once for all that were missed";
}

}  // namespace
