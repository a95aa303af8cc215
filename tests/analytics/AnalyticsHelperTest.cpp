/*
 * Follows events from AnalyticsHelper to three logs that stand in for the senders of its kinds.
 * Flags choose who hears an event, and consent decides whether it may leave at all. Other tests
 * cover what the life cycle does to events: a pause closes the session, a return brings those of
 * other threads, and a quit may store them for later. Take empties a log, so each check sees only
 * what came since the last one.
 */
#include "analytics/AnalyticsHelper.h"

#include <gmock/gmock.h>

#include <thread>

#include "analytics/BackupHandler.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "tests/analytics/EventLog.h"

using engine::LifeCycle;
using enum ANALYTICS_TYPE;
using testing::_;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

namespace {

struct AnalyticsHelperTest : testing::Test {
  // A country where events may leave without consent, so that the tests which aren't about consent
  // needn't ask for it.
  AnalyticsHelperTest() {
    engine::Preferences::Open();
    Device().country = "US";
    AnalyticsHelper::BindEvents();
  }
  // The facts belong to the whole program; a country or system left behind would change the tests
  // that follow.
  ~AnalyticsHelperTest() override { Device() = {}; }
  static engine::DeviceFacts& Device() { return engine::Device::Current().facts; }

  World world;
  EventLog log{FLETCHEL}, cloud{FIREBASE}, attribution{APPSFLYER};
};

TEST_F(AnalyticsHelperTest, RoutesEventsByTheirFlags) {
  // Without a flag, an event goes to the first two logs but not to attribution. Its values are
  // named v1, v2 and so on by position, and an empty string keeps its place as v5.
  AnalyticsHelper::LogEvent("usual", 5, 1.5, true, "x", std::string());
  AnalyticsHelper::LogEvent("one", FIREBASE, {{"mode", "a b"}, {"value", 2.5}});
  AnalyticsHelper::LogEvent("all", ALL, 1);
  // Nobody hears this one, yet it counts as a success.
  EXPECT_TRUE(AnalyticsHelper::LogEvent("none", NONE, 1));
  EXPECT_THAT(log.Take(),
              ElementsAre(R"(usual {"v1":"5","v2":"1.5","v3":"True","v4":"x","v5":""})", R"(all {"v1":"1"})"));
  EXPECT_THAT(cloud.Take(), ElementsAre(StartsWith("usual"), R"(one {"mode":"a b","value":2.5})", StartsWith("all")));
  EXPECT_THAT(attribution.Take(), ElementsAre(StartsWith("all")));
}

TEST_F(AnalyticsHelperTest, MendsNames) {
  // Every character outside the plain set becomes one underscore: ö and ß take two bytes each in
  // UTF-8 but give two underscores, not four. Names that had to be mended move behind those that
  // were fine.
  AnalyticsHelper::LogEvent("level start", FLETCHEL, {{"größe", "1"}, {"ok", "2"}, {"o k", "3"}});
  EXPECT_THAT(log.Take(), ElementsAre(R"(level_start {"ok":"2","gr__e":"1","o_k":"3"})"));
}

TEST_F(AnalyticsHelperTest, OneSenderFailsAlone) {
  struct Failing : analytics::IAnalyticsSender {
    ANALYTICS_TYPE AnalyticsType() const override { return FLETCHEL; }
    void SendLog(const std::string&, EventParameters, ANALYTICS_TYPE) override { throw std::runtime_error("!"); }
  };
  EXPECT_FALSE(AnalyticsHelper::AddSender(std::make_unique<Failing>())) << "there is one of its kind";
  AnalyticsHelper::RemoveSender(FLETCHEL);
  AnalyticsHelper::RemoveSender(FIREBASE);
  AnalyticsHelper::AddSender(std::make_unique<Failing>());
  // Added after the failing sender, so the event reaches it only if the exception is caught for
  // each sender by itself.
  EventLog behind(FIREBASE);
  EXPECT_TRUE(AnalyticsHelper::LogEvent("event"));
  EXPECT_THAT(behind.Take(), SizeIs(1));
}

TEST_F(AnalyticsHelperTest, NothingLeavesBeforeConsentWhereTheLawAsksForIt) {
  Device().country = "DE";
  EXPECT_FALSE(AnalyticsHelper::LogEvent("early"));
  // Refused for sending but still remembered, so the value is there once consent is given.
  EXPECT_FALSE(AnalyticsHelper::SetUserProperty("VantorId", "u7"));
  EXPECT_EQ(AnalyticsHelper::GetUserProperty("VantorId"), "u7");
  EXPECT_THAT(log.Take(), IsEmpty());

  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
  EXPECT_TRUE(AnalyticsHelper::LogEvent("late"));
  // The consent itself is the first event to leave. The early one was dropped, not put off.
  EXPECT_THAT(log.Take(), ElementsAre(R"(TOS_Agreed {"v1":"1"})", "late {}"));
  EXPECT_EQ(AnalyticsHelper::GetUserProperty("agreed_tos"), "True");
}

TEST_F(AnalyticsHelperTest, EventsOfOtherThreadsWaitForTheNextReturn) {
  std::thread([] { AnalyticsHelper::LogEvent("elsewhere", 1); }).join();
  world.Step(0.1);
  EXPECT_THAT(log.Take(), IsEmpty());
  LifeCycle::Current().SetPaused(true);
  // The pause writes events of its own. They are taken away here so that only those of the return
  // are left to check.
  log.Take();
  LifeCycle::Current().SetPaused(false);
  EXPECT_THAT(log.Take(), ElementsAre(R"(elsewhere {"v1":"1"})"));
}

TEST_F(AnalyticsHelperTest, EachPauseEndsASession) {
  Platform::InitAsync().Forget();
  world.Step(30);
  log.Take();
  LifeCycle::Current().SetPaused(true);
  EXPECT_THAT(log.Take(), testing::Contains(StartsWith(R"(session {"v1":"30","v2":"30",)")));
  // Quitting a paused game must not end the session again: the count stays at 1 and the time at
  // the 30 seconds from before the pause.
  LifeCycle::Current().Quit();
  for (int i = 0; i < 12; ++i) world.Step(0.1);
  EXPECT_EQ(Profile::AccumSessionCount.Get(), 1) << "it had ended with the pause";
  EXPECT_EQ(engine::Preferences::GetFloat("AccumSessionTime"), 30);
}

TEST_F(AnalyticsHelperTest, TellsOfTheFirstLevels) {
  EXPECT_FALSE(AnalyticsHelper::EndStageEvent(true, 3, 0, 1)) << "it never began";
  AnalyticsHelper::StartStageEvent("3", 3);
  // The level was begun but not won, so only its start is told.
  AnalyticsHelper::EndStageEvent(false, 0, 0, 3);
  EXPECT_THAT(log.Take(), ElementsAre(R"(enter_level3 {"v1":"1"})"));
  AnalyticsHelper::StartStageEvent("5", 5);
  // The start of 4 after 5 is refused, yet 4 is now the level whose end counts.
  EXPECT_FALSE(AnalyticsHelper::StartStageEvent("4", 4));
  EXPECT_TRUE(AnalyticsHelper::EndStageEvent(true, 3, 0, 4)) << "the level that came last";
  EXPECT_THAT(log.Take(), ElementsAre(StartsWith("enter_level5"), R"(cleared_level4 {"v1":"1"})"));
  cloud.Take();
  AnalyticsHelper::StartStageEvent("6", 6);
  // An end for level 7 closes the attempt at 6 without an event, so the right end that follows
  // finds nothing begun.
  EXPECT_FALSE(AnalyticsHelper::EndStageEvent(true, 3, 0, 7));
  EXPECT_FALSE(AnalyticsHelper::EndStageEvent(true, 3, 0, 6)) << "the wrong end was one too";
  EXPECT_THAT(cloud.Take(), ElementsAre(R"(level_start {"level_name":"6"})"));
}

TEST_F(AnalyticsHelperTest, CutsWhyAnAccountStayed) {
  // The reason is cut into three parts of 64 characters. Here 3 * 64 = 192 fit and "more" is lost;
  // a short reason leaves the later parts empty.
  const std::string part(64, 'x');
  AnalyticsHelper::LogAccountDeleteFailed(part + part + part + "more");
  AnalyticsHelper::LogAccountDeleteFailed("short");
  EXPECT_THAT(cloud.Take(), ElementsAre(R"(account_deletion {"v1":"fail","v2":")" + part + R"(","v3":")" + part +
                                            R"(","v4":")" + part + R"("})",
                                        R"(account_deletion {"v1":"fail","v2":"short","v3":"","v4":""})"));
}

// A phone whose system may end the program in the middle of sending.
TEST_F(AnalyticsHelperTest, KeepsTheLastEventsWhereTheSystemMayCutThemOff) {
  Device().system = "iOS 17";
  AnalyticsHelper::LogEvent("before", 1);
  LifeCycle::Current().Quit();
  world.Step(0.1);
  // After the quit, events are stored instead of sent, which shows as false. The log has heard
  // only the one from before.
  EXPECT_FALSE(AnalyticsHelper::LogEvent("after", ALL, {{"level", "5"}, {"value", 1.5}}));
  AnalyticsHelper::LogEvent("last", "a", "b");
  EXPECT_THAT(log.Take(), ElementsAre(StartsWith("before")));
  // On another system the stored events may leave. The session's end comes first, then the later
  // ones in order, and 1.5 is still a number while "5" is still a string.
  Device().system = "Linux";
  analytics::BackupHandler::SendBackup();
  EXPECT_THAT(log.Take(), ElementsAre(StartsWith("session"), _, _, _, R"(after {"level":"5","value":1.5})",
                                      R"(last {"v1":"a","v2":"b"})"));
  // Sending clears the store, so nothing goes out twice.
  analytics::BackupHandler::SendBackup();
  EXPECT_THAT(log.Take(), IsEmpty());
}

}  // namespace
