#include <gmock/gmock.h>

#include "consent/Controllers.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "tests/analytics/EventLog.h"

using namespace AgeSignals;
using engine::AgeSignal;
using engine::Services;

namespace {

struct AgeCheckTest : testing::Test {
  AgeCheckTest() {
    engine::Preferences::Open();
    Services::Reset();
  }
  ~AgeCheckTest() override { Services::Reset(); }

  engine::AgeStandIn& GiveStore() {
    Services::Current().ageSignals = std::make_unique<engine::AgeStandIn>();
    return static_cast<engine::AgeStandIn&>(*Services::Current().ageSignals);
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) world->Step(0.1);
  }

  // Optional, so that a test can replace the world in the middle; in_place builds the first one at
  // once.
  std::optional<World> world{std::in_place};
};

TEST_F(AgeCheckTest, TheLawOfTheCountryDecidesWhatAMinorIsKeptFrom) {
  using enum AgeSignal::Kind;
  struct Case {
    const char* country;
    AgeSignal signal;
    const char* outcome;
  };
  // The cases keep pointers into this string, so it must outlive them.
  const std::string adult = "IsCompleted=true, IsMinor=false, Restrictions=None, SignificantChange=Ok";
  const auto supervised = [](const char* status) { return AgeSignal{.kind = Supervised, .status = status, .id = "7"}; };
  // The same supervised child is a minor in Brazil, whose code may be in lower case, but not in
  // France. In the US a refused approval adds the consent popup and counts as a denied change. An
  // unknown age or an error makes an adult without restrictions.
  const std::vector<Case> cases = {
      {"US", supervised("SUPERVISED_APPROVAL_DENIED"),
       "IsCompleted=true, IsMinor=true, Restrictions=ConsentPopup, AttPrompt, SignificantChange=Denied"},
      {"br", supervised("SUPERVISED"),
       "IsCompleted=true, IsMinor=true, Restrictions=TargetedAds, Chat, Purchases, DynamicMerchandising, AttPrompt, "
       "SignificantChange=Ok"},
      {"FR", supervised("SUPERVISED"), adult.c_str()},
      {"US", {.kind = Verified}, adult.c_str()},
      {"US", {.kind = Unknown, .text = "NOT_SHARED"}, adult.c_str()},
      {"US", {.kind = Error}, adult.c_str()}};
  for (const Case& one : cases) {
    // Each case gets a new world and a new store, so that no answer is left over from the case
    // before.
    world.emplace();
    engine::Device::Current().facts.country = one.country;
    GiveStore().answer = one.signal;
    Controllers::CheckAgeAsync().Forget();
    Run(0.3);
    ASSERT_TRUE(Controllers::LastResult());
    EXPECT_EQ(Controllers::LastResult()->ToString(), "AgeCheckResult(" + std::string(one.outcome) + ")");
  }
}

TEST_F(AgeCheckTest, ADeviceThatCannotTellGetsAdvertisementsForChildren) {
  // Before a check has ended the player counts as a minor, yet nothing is restricted.
  EXPECT_TRUE(Controllers::IsMinor());
  EXPECT_FALSE(Controllers::IsRestricted(Restrictions::TargetedAds));
  int told = 0;
  Controllers::OnAgeChecked().Add([&](const AgeCheckResult&) { ++told; });
  // Without a store the check ends within the call, so no frame is needed, and the second check
  // tells nobody again.
  for (int i = 0; i < 2; ++i) Controllers::CheckAgeAsync().Forget();
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(Controllers::IsRestricted(Restrictions::TargetedAds));
  EXPECT_FALSE(Controllers::IsRestricted(Restrictions::Chat | Restrictions::ConsentPopup));
}

// Five seconds without an answer make an adult, but not while the store itself has a question on the screen.
TEST_F(AgeCheckTest, WaitsLongerWhileTheStoreAsksTheUserSomething) {
  engine::AgeStandIn& store = GiveStore();
  Controllers::CheckAgeAsync().Forget();
  Run(4);
  store.listener.onRequestOpened();
  Run(40);
  // Closing the question starts the five seconds anew. Had the 4 seconds before it counted, the 4
  // after it would make 8 and there would be a result; as it is, only the next 1.5 pass the limit.
  store.listener.onRequestClosed();
  Run(4);
  EXPECT_FALSE(Controllers::LastResult());
  Run(1.5);
  ASSERT_TRUE(Controllers::LastResult());
  EXPECT_FALSE(Controllers::IsMinor());
  // An answer that comes after the limit no longer changes the result.
  store.listener.onAnswer({.kind = AgeSignal::Kind::Supervised});
  EXPECT_FALSE(Controllers::IsMinor());
}

TEST_F(AgeCheckTest, TellsNobodyWhoTheChildIsOrHowOld) {
  EventLog events;
  engine::Device::Current().facts.country = "US";
  GiveStore().answer = {.kind = AgeSignal::Kind::Supervised,
                        .ageLower = 11,
                        .ageUpper = 12,
                        .status = "SUPERVISED",
                        .approvalDate = "2026-01-07"};
  Controllers::CheckAgeAsync().Forget();
  Run(0.3);
  // The ages and the approval date of the signal must not turn up here; of the id, only that there
  // is none.
  EXPECT_THAT(events.Take(), testing::ElementsAre(R"(AgeSignals {"v1":"test","v2":"no id"})",
                                                  R"(AgeSignals {"v1":"OnSupervised","v2":"BothTarget","v3":"US"})"));
}

TEST_F(AgeCheckTest, TellsOncePerRunThatTheParentsMustApproveOfAChange) {
  std::vector<std::string> told;
  // The comma operator records the title and then answers the alert with true.
  engine::Alerts::Current().answerer = [&](const engine::Alert& alert) { return told.push_back(alert.title), true; };
  Controllers::OnSignificantChangeConsentChanged().Add(
      [&](bool isRequired) { told.push_back(isRequired ? "yes" : "no"); });
  Controllers::ReportChange();
  engine::Device::Current().facts.country = "US";
  GiveStore().answer = {.kind = AgeSignal::Kind::Supervised, .status = "SUPERVISED_APPROVAL_PENDING", .id = "7"};
  Controllers::CheckAgeAsync().Forget();
  Run(0.3);
  // Two reports, but only one alert may follow, and it comes after the listeners have heard that
  // consent is required.
  for (int i = 0; i < 2; ++i) Controllers::ReportChange();
  Run(0.3);
  EXPECT_THAT(told, testing::ElementsAre("no", "yes", "Notice"));
}

}  // namespace
