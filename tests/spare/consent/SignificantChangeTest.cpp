/*
 * Plays the phone's part in two talks: the age range of its user, and the parents' consent to
 * significant changes. The fixture installs an AgeiOSListener that only counts questions, and the
 * tests hand it the phone's answers as JSON. Then they step the world so that waiting tasks go on,
 * and look at the result, the number of notices and what was asked.
 */
#include <gmock/gmock.h>

#include "consent/Controllers.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "engine/services/Services.h"
#include "spare/consent/AgeiOSListener.h"
#include "spare/consent/SignificantChangeConsent.h"

using namespace AgeSignals;

namespace {

// The other phone system, in a country whose law speaks of such players.
class SignificantChangeTest : public testing::Test {
 protected:
  SignificantChangeTest() {
    engine::Preferences::Open();
    // The comma counts the notice and then answers true.
    engine::Alerts::Current().answerer = [this](const engine::Alert&) { return ++notices, true; };
    auto made = std::make_unique<AgeiOSListener>([this] { ++questions; });
    // The services take ownership below, so this pointer is good until Reset in the destructor.
    // Reset also removes the listener, whose callback points to this fixture.
    phone = made.get();
    engine::Services::Current().ageSignals = std::move(made);
  }
  ~SignificantChangeTest() override { engine::Services::Reset(); }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) world->Step(0.1);
  }
  SignificantChangeConsent& Consent() { return SignificantChangeConsent::Instance(); }

  // Optional, so that emplace can end one world and begin the next, as a restart of the game
  // would, while the preferences stay.
  std::optional<World> world{std::in_place};
  AgeiOSListener* phone;
  int questions = 0, notices = 0;
};

TEST_F(SignificantChangeTest, ThePhoneTellsTheAgeOfItsUser) {
  // An answer that nobody waits for must do no harm.
  phone->ResponseAgeRange(R"({"lowerBound":"18"})");  // before anybody has asked
  // Both ranges with an upper bound make a minor, even 18 to 20, while the open range from 18 does
  // not. A refusal, an error and an empty answer leave the player an adult.
  for (const auto& [message, isMinor] : std::vector<std::pair<const char*, bool>>{
           {R"({"lowerBound":"18"})", false},
           {R"({"lowerBound":"13","upperBound":"15","ageRangeDeclaration":"guardian"})", true},
           {R"({"lowerBound":"18","upperBound":"20"})", true},
           {R"({"invalid":"DeclinedSharing"})", false},
           {R"({"error":"no account"})", false},
           {"", false}}) {
    world.emplace();
    const Task<> check = Controllers::CheckAgeAsync();
    phone->ResponseAgeRange(message);
    Run(0.2);
    EXPECT_TRUE(check.IsDone());
    EXPECT_EQ(Controllers::IsMinor(), isMinor) << message;
  }
  world.emplace();
  // The checks above have counted questions too.
  questions = 0;
  const Task<> check = Controllers::CheckAgeAsync();
  for (int times = 0; times < 4; ++times) {
    EXPECT_FALSE(check.IsDone());
    // This error means asking again: one question and three repeats make four, and the fourth
    // failure ends the check. Running 1.2 seconds each time leaves room for the repeat.
    phone->ResponseAgeRange(R"({"error":"ViewControllerNotReady"})");
    Run(1.2);
  }
  EXPECT_TRUE(check.IsDone()) << "it gives up";
  EXPECT_EQ(questions, 4);
}

TEST_F(SignificantChangeTest, ParentsAreAskedForEachChangeUntilTheyApprove) {
  std::vector<std::string> asked;
  std::vector<bool> told;
  Consent().ask = [&](const std::string& change, const std::string&) { asked.push_back(change); };
  Consent().OnRequiresChanged.Add([&](bool isRequired) { told.push_back(isRequired); });
  Consent().Request("chat", "Players can talk now");
  phone->ResponseSignificantChange(R"({"status":"declined"})");
  Run(0.2);
  EXPECT_EQ(notices, 0) << "the phone itself has just told";
  EXPECT_EQ(Consent().Current(), SignificantChangeStatus::Denied);
  Consent().Request("chat", "Players can talk now");
  // An error decides nothing, so the request stays pending and can still be declined or approved.
  phone->ResponseSignificantChange(R"({"error":"no network"})");
  EXPECT_EQ(Consent().Current(), SignificantChangeStatus::Pending);
  phone->ResponseSignificantChange(R"({"status":"declined"})");
  Run(0.2);
  EXPECT_EQ(notices, 1);
  // Approval counts even after a refusal, without a new request.
  phone->ResponseSignificantChange(R"({"status":"approval"})");
  Consent().Request("chat", "Players can talk now");
  EXPECT_FALSE(Consent().RequiresConsent());
  EXPECT_THAT(asked, testing::ElementsAre("chat", "chat"));
  // Listeners hear only of a change: true at the first request, nothing at the second or at the
  // refusals, and false at the approval.
  EXPECT_THAT(told, testing::ElementsAre(true, false));

  Consent().Request("trade", "");
  world.emplace();
  EXPECT_TRUE(Consent().RequiresConsent()) << "it is kept";
  // The new value counts at once, so the decision is read from the preferences each time and not
  // from a copy.
  engine::Preferences::SetInt("AgeSignals.SignificantChange.Decision", 7);
  EXPECT_FALSE(Consent().RequiresConsent());
  engine::Alerts::Current().answerer = [this](const engine::Alert&) { return ++notices, true; };
  Consent().Report(false);
  Run(0.2);
  EXPECT_EQ(notices, 2) << "they take their word back, and nobody has asked";
}

}  // namespace
