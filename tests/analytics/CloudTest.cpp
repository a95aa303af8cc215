#include <gmock/gmock.h>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsFirebaseSender.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/FirebaseActionEventConfigHelper.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "platform/FirebaseInitializer.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "tests/analytics/EventLog.h"

using engine::Preferences;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct CloudTest : testing::Test {
  CloudTest() {
    Preferences::Open();
    engine::Device::Current().facts.country = "US";
    cloud.isAvailable = true;
    FirebaseInitializer::Init();
    AnalyticsHelper::AddSender(std::make_unique<analytics::AnalyticsFirebaseSender>());
  }
  // Runs as a member initialiser, so the services are already replaced when the constructor's body
  // starts Firebase. The reference stays good only as long as nobody resets the services again.
  static engine::CloudStandIn& NewCloud() {
    engine::Services::Reset();
    return static_cast<engine::CloudStandIn&>(*engine::Services::Current().cloud);
  }
  // InitBAAS hands back a callable, hence the second pair of brackets; ten steps of 0.1 give what
  // it sets going one second to finish.
  void Start() {
    Platform::InitBAAS()();
    for (int frame = 0; frame < 10; ++frame) world.Step(0.1);
  }
  // What the first day's counter of levels told, when so many are won.
  bool TellsAt(int levels) {
    EventLog log;
    // Both stored values go first, so that each question starts from nothing and an earlier,
    // higher count cannot hide the answer.
    Preferences::Delete("AEO_LEVEL_Value");
    Preferences::Delete("AEO_LEVEL_CV30_Value");
    ActionEventManager::SetValue("AEO_LEVEL", levels);
    return std::ranges::any_of(log.Take(), [](const auto& line) { return line.starts_with("AEO_LEVEL_CV30"); });
  }

  World world;
  engine::CloudStandIn& cloud = NewCloud();
};

TEST_F(CloudTest, TakesAChoiceOfEventsOnceItHasStarted) {
  // All three calls come before Start and must wait. The text of 101 characters arrives as 97 and
  // three underscores, 100 in all, and AEO_LEVEL_20 is not passed on.
  AnalyticsHelper::LogEvent("level_end", ANALYTICS_TYPE::FIREBASE,
                            {{"value", 0.5}, {"count", 5}, {"long", std::string(100, 'x') + "y"}});
  AnalyticsHelper::LogEvent("AEO_LEVEL_20", 1);
  AnalyticsHelper::SetUserProperty("vid", "device");
  EXPECT_THAT(cloud.calls, IsEmpty());
  Start();
  EXPECT_THAT(cloud.calls, ElementsAre("user " + Profile::VID(), "property vid=device",
                                       "event level_end value=0.5 count=5 long=" + std::string(97, 'x') + "___"));
}

TEST_F(CloudTest, HearsNothingWhereThereIsNone) {
  cloud.isAvailable = false;
  AnalyticsHelper::LogEvent("login");
  Start();
  // Availability that comes after the start changes nothing: neither the event from before nor the
  // next one arrives.
  cloud.isAvailable = true;
  AnalyticsHelper::LogEvent("login");
  EXPECT_THAT(cloud.calls, IsEmpty());
}

TEST_F(CloudTest, CollectsWhatWasAgreedTo) {
  const auto mayStart = [] { return Preferences::GetInt("firebase_early_init_allowed"); };
  engine::Device::Current().facts.country = "DE";
  Start();
  EXPECT_EQ(cloud.calls.back(), "collect nothing");
  EXPECT_FALSE(mayStart());
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
  EXPECT_EQ(cloud.calls.back(), "collect");
  EXPECT_TRUE(mayStart());
}

TEST_F(CloudTest, SetsTheFirstDaysBoundaries) {
  const auto fetch = [&](engine::FetchEnd end, const std::string& text) {
    // Clears the boundary in memory, so whatever holds afterwards was set by this fetch and is not
    // left over from the one before.
    ActionEventManager::GetActionEvent("AEO_LEVEL_CV30")->cv30BoundaryValue.reset();
    cloud.fetchEnd = end;
    cloud.values["ActionEventConfigDataSet"] = text;
    analytics::FirebaseActionEventConfigHelper::Init();
    world.Step(0.1);
  };
  Start();
  fetch(engine::FetchEnd::Failed, "");
  EXPECT_TRUE(TellsAt(1));
  fetch(engine::FetchEnd::Fresh, R"([{"key":"AEO_LEVEL_CV30","cv30BoundaryValue":4}])");
  EXPECT_FALSE(TellsAt(3));
  EXPECT_TRUE(TellsAt(4));
  fetch(engine::FetchEnd::Fresh, R"([{"key":"AEO_LEVEL_CV30","cv30Boun)");
  EXPECT_TRUE(TellsAt(1)) << "a damaged list is none";
  // The damaged text in between did not replace the stored list: the boundary is 4 again, so 3
  // levels tell nothing.
  fetch(engine::FetchEnd::Failed, "");
  EXPECT_FALSE(TellsAt(3)) << "the last good one";
}

}  // namespace
