/*
 * Starts analytics and the platform as the game does and reads, from a town of pretend servers,
 * which requests arrived. Each test arranges the country, stored preferences or a server's
 * trouble, lets frames pass, and looks at the town's lines. Only the test of the advertisement
 * caps needs no start.
 */
#include <gmock/gmock.h>

#include "analytics/AdRevenueCap.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/StartAnalytics.h"
#include "analytics/SwiftrecDispatcher.h"
#include "analytics/SwiftrecLight.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "foundation/TSNLogger.h"
#include "platform/Module.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"
#include "tests/town/TownGame.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

namespace {

// The whole way, from the game to those who count.
struct EventsInTownTest : TownGame {
  EventsInTownTest() {
    engine::Preferences::Open();
    engine::Device::Current().facts.country = "US";
  }
  // The platform's start is a task nobody waits for; the three seconds of frames carry it on.
  void Start() {
    StartAnalytics();
    Module::AddModuleContext(std::make_unique<PlatformContext>());
    Platform::InitAsync().Forget();
    Run(3);
  }
};

TEST_F(EventsInTownTest, EachEventArrives) {
  Start();
  AnalyticsHelper::LogEvent("play", ANALYTICS_TYPE::FLETCHEL, {{"level", 12}, {"mode", "a b"}});
  Run(3);
  EXPECT_THAT(town.Lines(), Contains("events GET / 200 play level=12 mode=a b"));
  // The session line is looked for straight after the pause, with no step between, since a paused
  // game may get no more frames.
  engine::LifeCycle::Current().SetPaused(true);
  EXPECT_THAT(town.Lines(), Contains(StartsWith("events GET / 200 session v1="))) << "without another frame";
}

TEST_F(EventsInTownTest, WhatTheStartFindsIsHeardOnce) {
  engine::Preferences::SetText("VANTOR_LOGIN_INFO", R"({"userId":"guest"})");
  // The light reporter already runs when the critical line is logged, and the full start follows;
  // the line must not arrive through both.
  SwiftrecLight::Start();
  TSNLogger::Critical({"the store was damaged"});
  Start();
  EXPECT_THAT(town.Lines(), Contains(HasSubstr("critical v1=the store was damaged")).Times(1));
}

TEST_F(EventsInTownTest, ASlowServerCostsNoEventThatHadToWait) {
  Start();
  world.Find("EventLog")->Get<analytics::SwiftrecDispatcher>()->timeout = 0.2f;
  // With a silent server two requests run into the short timeout. Those are lost, and the other
  // six of the eight must still arrive once the server answers again.
  town.MakeTrouble("events", town::Trouble("silence"));
  for (int i = 0; i < 8; ++i) AnalyticsHelper::LogEvent("play", i);
  const auto bothWait = testing::Matches(Contains(HasSubstr("no answer")).Times(2));
  // Stops as soon as both have timed out, at the latest after 50 seconds of game time.
  for (int frame = 0; frame < 500 && !bothWait(town.Lines()); ++frame) world.Step(0.1);
  town.MakeTrouble("events", town::Trouble());
  Run(5);
  EXPECT_THAT(town.Lines(), Contains(HasSubstr(" play ")).Times(6));
}

TEST_F(EventsInTownTest, NothingLeavesGermanyBeforeTheTermsAreAgreedTo) {
  engine::Device::Current().facts.country = "DE";
  Start();
  AnalyticsHelper::LogEvent("play");
  Run(3);
  // Pausing would send the session line, so this tries that way out too. The player's id exists
  // all the same; it just stays on the device.
  engine::LifeCycle::Current().SetPaused(true);
  EXPECT_THAT(town.Lines(), Not(Contains(HasSubstr("events"))));
  EXPECT_NE(AnalyticsHelper::GetUserProperty("vid"), "");
}

TEST_F(EventsInTownTest, AdvertisementsHaveTheirOwnPlaces) {
  town.Tell("caps", "banner", "2.5");
  // "BANNER" finds what was told for "banner", so the name is asked for in small letters. Nothing
  // was told for videos, and 5 is the value used then.
  EXPECT_EQ(Finish(analytics::GetECPMCap("BANNER")), 2.5);
  EXPECT_EQ(Finish(analytics::GetECPMCap("VIDEO")), 5);
}

}  // namespace
