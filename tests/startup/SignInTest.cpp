/*
 * Plays signing in and out, catching up with the cloud copy and choosing between two copies, all
 * against a town server run by the test. The fixture points the game's settings to that town, then
 * starts the cloud copy and the account. The tests make the server silent or take the network
 * away, and check that the screen is not locked for good, that no look at the cloud hangs, and
 * that the player's choice is respected.
 */
#include <gmock/gmock.h>

#include "account/NetworkRecoveryHelper.h"
#include "account/SaveYourProgressQuestion.h"
#include "account/VantorState.h"
#include "cloudcopy/DataConflictResolver.h"
#include "cloudcopy/DuplaneHelper.h"
#include "cloudcopy/UserGameData.h"
#include "config/Configuration.h"
#include "engine/net/Http.h"
#include "engine/services/Services.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "player/RestoredProgress.h"
#include "session/SettingsQuestion.h"
#include "startup/CloudCopyStart.h"
#include "tests/SceneTest.h"
#include "tools/town/Town.h"
#include "ui/screens/BadgeManager.h"
#include "ui/screens/Question.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

using Choice = ResolveDataConflictResult;

// A player in the lobby, in a town that keeps games.
class SignInTest : public SceneTest {
 protected:
  SignInTest() : SceneTest("OutgameV2") {
    // The order counts: the town writes its settings, the resources are opened on that folder, and
    // only then is the configuration loaded.
    town.WriteSettings(settings.Path());
    engine::Resources::Open("assets", settings.Path());
    Configuration::LoadOrCreate();
    engine::Services::Reset();
    engine::SetReachability(engine::Reachability::Local);
    StartCloudCopy();
    VantorHelper::Init();
    Run(1);
  }
  // Reachability and resources are shared by the whole process and would reach into the next test.
  ~SignInTest() override {
    engine::SetReachability({});
    engine::Resources::Open("assets");
  }
  void Press(const std::string& name) {
    Click(name);
    Run(1);
  }

  const TemporaryFolder settings;
  town::Town town;
};

TEST_F(SignInTest, SignsInAndOutInTheSettings) {
  Ask(SettingsQuestion{});
  Run(1);
  Press("SignIn");
  Click("BtnFacebook");
  // The sign-in gets 200 frames of 0.05 s, ten seconds, to show its result.
  for (int frame = 0; frame < 200 && Top() != "DataSyncResultPopup"; ++frame) {
    Stack().OnEventBackKey();  // it does nothing behind the curtain
    Run(0.05);
  }
  Run(1);
  EXPECT_FALSE(ScreenLock::IsLock());
  EXPECT_EQ(Words("Title"), "Success!");
  Press("Ok");
  ASSERT_EQ(Top(), "SettingPopup");
  EXPECT_TRUE(VantorHelper::IsSocialLoggedIn());

  Press("SignOut");
  // The first question is declined and must change nothing; only the second sign-out goes through.
  Press("Stay");
  EXPECT_TRUE(VantorHelper::IsSocialLoggedIn());
  Press("SignOut");
  Press("BtnDisconnect");
  EXPECT_FALSE(VantorHelper::IsSocialLoggedIn());
  EXPECT_TRUE(SaveYourProgressQuestion::IsDue());
}

TEST_F(SignInTest, ASilentServerLocksTheScreenForNoLongerThanAnAnswer) {
  vantor::VantorState::Current().SetCurrentState(LoginState::Disconnected);
  town.MakeTrouble("accounts", town::Trouble("silence"));
  NetworkRecoveryHelper::EnsureVantorReadyAsync().Forget();  // others wait, too
  Ask(SaveYourProgressQuestion{});
  Run(1);
  Press("BtnFacebook");
  EXPECT_TRUE(ScreenLock::IsLock());
  // The lock was still there after a second; within the next 15 it has to be gone, although the
  // server never answers.
  Run(15);
  EXPECT_FALSE(ScreenLock::IsLock());
  EXPECT_EQ(Words("Title"), "Try Again");
}

// Today's present may be taken there. The lobby, which greets him in the same moment, waits for the answer.
TEST_F(SignInTest, WhoeverComesBackHearsWhatHeHasDoneOnAnotherDevice) {
  engine::Preferences::SetInt("DUPLANE_USE_ALWAYS_SYNC", 1);
  DuplaneHelper::CatchUp().Forget();
  Run(3);
  // The first look must be over, or the check below would pass without a new one.
  ASSERT_FALSE(DuplaneHelper::IsUnderWay());
  Platform::OnEnterFromApplicationPause()();
  // No time has passed since the event, so the look must begin within the event itself.
  EXPECT_TRUE(DuplaneHelper::IsUnderWay());
  Run(3);
  EXPECT_FALSE(DuplaneHelper::IsUnderWay());
}

// A phone that wakes is often without network for a moment.
TEST_F(SignInTest, ALookInVainStopsNoUploadAndIsMadeUpFor) {
  engine::Preferences::SetInt("DUPLANE_USE_ALWAYS_SYNC", 1);
  DuplaneHelper::CatchUp().Forget();
  Run(3);
  // The network is gone before the game wakes, so the look that the event starts has to fail.
  engine::SetReachability(engine::Reachability::None);
  Platform::OnEnterFromApplicationPause()();
  Run(1);
  engine::SetReachability(engine::Reachability::Local);
  Wallet::Gain(Item::Coins, 5);
  Run(1);
  // Gaining coins must still lead to an upload although the last look failed.
  EXPECT_THAT(town.Lines(), testing::Contains(testing::HasSubstr("/UpdateData")));
  // Since the last look failed, this call has to begin another one.
  DuplaneHelper::CatchUp().Forget();
  EXPECT_TRUE(DuplaneHelper::IsUnderWay());
}

// The lobby would not wait for its end.
TEST_F(SignInTest, ALookThatHungWhenTheGameFellAsleepBeginsAnew) {
  engine::Preferences::SetInt("DUPLANE_USE_ALWAYS_SYNC", 1);
  town.MakeTrouble("cloud", town::Trouble("silence"));
  DuplaneHelper::CatchUp().Forget();
  Run(3);
  EXPECT_TRUE(DuplaneHelper::IsUnderWay());
  // The server answers again, but the look that is already waiting got no answer. That all is done
  // three seconds later shows that waking up started a new one.
  town.MakeTrouble("cloud", town::Trouble());
  Platform::OnEnterFromApplicationPause()();
  Run(3);
  EXPECT_FALSE(DuplaneHelper::IsUnderWay());
}

TEST_F(SignInTest, AJoinedGameTellsWhetherAChestStillWaits) {
  // 20 cleared levels complete the first episode. Its entry is 0 while the chest waits and 1 once
  // it has been taken.
  for (const auto& [chests, waits] : {std::pair("0|0", true), std::pair("1|0", false)}) {
    // The game is written straight into the client's data, so the badge can only follow from the
    // event raised next.
    UserGameDataConverter().SaveToClient(UserGameData{.levelClearCount = 20, .episodeRewardInfo = chests}.Text());
    DuplaneHelper::OnGameChanged()();
    EXPECT_EQ(BadgeManager::Instance().HasBadge(BadgeType::RedDot, "level/episode/0"), waits);
  }
}

TEST_F(SignInTest, AsksUntilThePlayerIsSure) {
  const auto copy = [](int levels, int coins) {
    return CopyRecords{{UserGameData::key, UserGameData{.levelClearCount = levels, .coinCount = coins}.Text()}};
  };
  DataConflictResolver resolver([] { return true; });
  // The test holds the lock as a caller would. The resolver has to lift it while it asks and put
  // it back afterwards.
  const ScreenLock lock(true);
  Task<Choice> asked = resolver.Execute(copy(3, 9'999'999), copy(52, 0));
  Run(1);
  EXPECT_EQ(Words("Level"), "Level 3");
  EXPECT_FALSE(ScreenLock::IsLock()) << "he must be able to answer";
  Press("BtnServer");
  EXPECT_EQ(Words("Level"), "Level 52");
  // Declining the confirmation leads back to the choice instead of ending it.
  Press("Cross");
  EXPECT_EQ(Top(), "ChooseDataPopup");
  Press("BtnLocal");
  Press("BtnConfirm");
  ASSERT_TRUE(asked.IsDone());
  EXPECT_EQ(asked.await_resume(), Choice::SelectClient);
  EXPECT_TRUE(ScreenLock::IsLock());

  // These two need no question and are done at once, as the results are read without any time
  // passing: a copy without levels loses to one with 52, and equal copies count as both.
  EXPECT_EQ(resolver.Execute(copy(0, 300), copy(52, 0)).await_resume(), Choice::SelectServer);
  EXPECT_EQ(resolver.Execute(copy(7, 300), copy(7, 300)).await_resume(), Choice::Both);
  asked = resolver.Execute(copy(3, 0), copy(7, 300));
  Run(1);
  Press("Cross");
  // Closing the choice itself picks neither copy.
  EXPECT_EQ(asked.await_resume(), Choice::None);
  EXPECT_EQ(Stack().CurrentUICount(), 0);
}

}  // namespace
