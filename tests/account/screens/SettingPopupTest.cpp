/*
 * Drives the settings popup as a player would, through clicks, the back key and typed text, and
 * checks the options, the planned reminders, the privacy button and above all the deletion of the
 * player. Deletion leads from the ticks to a typed word and then to a final message; it only
 * leaves the mark ACCOUNT_DELETED, and CheckAccountDeletion erases the data later. Two tests run a
 * Town as the account server, since the outcome also depends on what that server says.
 */
#include "account/screens/SettingPopup.h"

#include <gmock/gmock.h>

#include "account/VantorHelper.h"
#include "account/VantorState.h"
#include "account/screens/AccountDeletionHelper.h"
#include "config/Configuration.h"
#include "engine/controls/Input.h"
#include "engine/controls/TextInput.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "engine/net/Http.h"
#include "engine/services/StandIns.h"
#include "foundation/ScreenLock.h"
#include "net/LogFolder.h"
#include "net/NetworkChecker.h"
#include "tests/SceneTest.h"
#include "tools/town/Town.h"
#include "ui/screens/TSNToggle.h"

namespace {

class SettingPopupTest : public SceneTest {
 protected:
  // The country is fixed because the privacy button depends on it: the US shows none, Germany
  // does.
  SettingPopupTest() : SceneTest("OutgameV2") { engine::Device::Current().facts.country = "US"; }
  ~SettingPopupTest() override { engine::SetReachability({}); }

  void Open(engine::Reachability network = engine::Reachability::Local) {
    engine::SetReachability(network);
    GlobalNetworkChecker::SetCheckerWithEngineDefault({1, 1, 1});
    Ask(SettingsQuestion{});
    Run(1);
  }
  // The topmost of that name, in the windows above the screens too.
  template <class T>
  Ref<T> Seen(const std::string& name) {
    // Later matches replace earlier ones, and the result is empty if there is none. Tests rely on
    // that to check that a window is gone.
    Ref<T> seen;
    for (const Ref<T>& control : world.FindAll<T>())
      if (control->Object().name == name) seen = control;
    return seen;
  }
  void Press(const std::string& name) {
    ASSERT_TRUE(Seen<engine::Button>(name)) << name;
    // A disabled button is left alone, as a player's tap would be, so pressing Continue without
    // ticks simply changes nothing.
    if (Seen<engine::Button>(name)->IsInteractable()) Seen<engine::Button>(name)->TakeClick();
    Run(1);
  }
  void PressBack() {
    engine::Input::Current().KeyDown(engine::Key::Back);
    engine::Input::Current().KeyUp(engine::Key::Back);
    Run(1);
  }
  // Up to the last question.
  void TickBoth() {
    Press("Delete");
    // The toggles of the settings below are found as well, so the name decides which ones are
    // clicked.
    for (const Ref<TSNToggle>& tick : world.FindAll<TSNToggle>())
      if (tick->Object().name == "Tick") tick->TakeClick();
    Press("Continue");
  }
};

TEST_F(SettingPopupTest, KeepsWhatThePlayerSwitches) {
  Open();
  const Ref<TSNToggle> music = Stack().GetUIBase(Top())->Object().GetBelow<TSNToggle>().at(0);
  EXPECT_TRUE(music->IsOn());
  music->TakeClick();
  EXPECT_FALSE(Root::Data().options.record().bgm);
  Click("Cross");
  Run(1);
  // Changed in the record and not by a click, to show that a newly opened popup reads the record.
  // The toggles stand in the order music, sounds, notices.
  Root::Data().options.record().sfx = false;
  Open();
  std::vector<bool> shown;
  for (const Ref<TSNToggle>& toggle : Stack().GetUIBase(Top())->Object().GetBelow<TSNToggle>())
    shown.push_back(toggle->IsOn());
  EXPECT_THAT(shown, testing::ElementsAre(false, false, true));
}

TEST_F(SettingPopupTest, PlansRemindersWithTheNoticesSwitch) {
  engine::Services::Reset();
  // Reset replaces the services, so this reference may be taken only after it.
  const auto& planned = dynamic_cast<engine::ReminderStandIn&>(*engine::Services::Current().reminders).planned;
  Open();
  const Ref<TSNToggle> notices = Stack().GetUIBase(Top())->Object().GetBelow<TSNToggle>().at(2);
  // The switch begins turned on, so the first click turns it off. Reminders are planned when the
  // game is paused, hence the look at the list before the game resumes.
  for (const bool isOn : {false, true}) {
    notices->TakeClick();
    EXPECT_EQ(Root::Data().options.record().notice, isOn);
    engine::LifeCycle::Current().SetPaused(true);
    EXPECT_EQ(planned.empty(), !isOn) << "while the player is away";
    engine::LifeCycle::Current().SetPaused(false);
  }
}

TEST_F(SettingPopupTest, OffersThePrivacyChoiceWhereThereIsOne) {
  for (const char* country : {"US", "DE"}) {
    engine::Device::Current().facts.country = country;
    Open();
    EXPECT_EQ(bool(Seen<engine::Button>("Privacy")), std::string(country) == "DE");
    Click("Cross");
    Run(1);
  }
}

TEST_F(SettingPopupTest, DeletesThePlayerOnceTicksAndWordAreThere) {
  engine::Preferences::SetText("stars", "5");
  LogFolder::Write("garden", "somebody", {"what the player did"});
  Open();
  Press("Delete");
  EXPECT_TRUE(ScreenLock::IsLock());
  // The button does nothing yet, so the field for the word must not appear.
  Press("Continue");  // without ticks
  EXPECT_FALSE(Seen<engine::TextInput>("Word"));
  Press("Keep");
  EXPECT_FALSE(ScreenLock::IsLock());
  EXPECT_FALSE(engine::Preferences::Has("ACCOUNT_DELETED"));

  TickBoth();
  // If the ticks were lost on the way back, Continue would be disabled and the next line would
  // find no field to write to.
  PressBack();  // from the word to the ticks, which stay
  Press("Continue");
  // Case matters: "delete" leaves the field open, whereas "DELETE 1" is accepted below.
  Seen<engine::TextInput>("Word")->SetText("delete");
  Press("Delete");
  EXPECT_TRUE(Seen<engine::TextInput>("Word"));
  Seen<engine::TextInput>("Word")->SetText("DELETE 1");
  Press("Delete");
  EXPECT_FALSE(Seen<engine::TextInput>("Word"));
  // The game quits only when the player has confirmed the final message.
  EXPECT_FALSE(engine::LifeCycle::Current().IsQuitting());
  Press("Ok");
  EXPECT_TRUE(engine::LifeCycle::Current().IsQuitting());
  // Stands for the next start of the program, at which the preferences and the waiting log files
  // are erased.
  VantorHelper::CheckAccountDeletion();
  EXPECT_FALSE(engine::Preferences::Has("stars"));
  EXPECT_TRUE(LogFolder::Waiting().empty());
}

TEST_F(SettingPopupTest, DeletesNothingWithoutANetwork) {
  Open(engine::Reachability::None);
  Press("Delete");
  // Without a network the first press already ends in a notice, before any ticks are offered.
  EXPECT_EQ(Top(), "RewardAdFailPopup");
  EXPECT_FALSE(engine::Preferences::Has("ACCOUNT_DELETED"));
  Press("Ok");
  PressBack();
  EXPECT_EQ(Stack().CurrentUICount(), 0);
}

// The server that made the account deletes it first. As long as that fails, the player keeps everything.
TEST_F(SettingPopupTest, DeletesTheAccountOnItsServerToo) {
  const TemporaryFolder settings;
  town::Town town;
  town.WriteSettings(settings.Path());
  // The second folder adds the town's settings to the game's own assets, so the configuration
  // loaded next points at the town.
  engine::Resources::Open("assets", settings.Path());
  Configuration::LoadOrCreate();
  SessionExpiredHelper::Watch();
  VantorHelper::Init();
  Open();
  while (!VantorHelper::IsInitFinished()) Run(0.05);
  // Read now, because the town's last line is compared with it after the deletion.
  const std::string account = VantorHelper::UserId().value_or("none");

  const auto askFor = [&](const char* outcome) {
    TickBoth();
    Seen<engine::TextInput>("Word")->SetText("DELETE");
    Press("Delete");
    // Waits up to 600 steps of 0.05, which is 30 seconds, for the server's answer to become a
    // message on the screen.
    for (int frame = 0; frame < 600 && !Seen<engine::Text>(outcome); ++frame) Run(0.05);
    EXPECT_TRUE(Seen<engine::Text>(outcome));
    Press("Ok");
  };
  town.MakeTrouble("accounts", town::Trouble("refusal"));
  askFor("AccountDeletionFailText");
  // After a refusal nothing is marked and the screen is free again, so the player can go the same
  // way once more.
  EXPECT_FALSE(engine::Preferences::Has("ACCOUNT_DELETED"));
  EXPECT_FALSE(ScreenLock::IsLock());

  town.MakeTrouble("accounts", town::Trouble());
  askFor("AccountDeletionCompleteText");
  EXPECT_TRUE(engine::Preferences::Has("ACCOUNT_DELETED"));
  EXPECT_THAT(town.Lines().back(), testing::StartsWith("accounts POST /DeleteId 200 " + account));
  EXPECT_TRUE(engine::LifeCycle::Current().IsQuitting());
  // Goes back to the plain assets before the temporary folder is removed at the end of the test.
  engine::Resources::Open("assets");
}

// No login will ever lead to what the server may still have.
TEST_F(SettingPopupTest, WhomTheServerRefusesCanDeleteWhatIsHere) {
  const TemporaryFolder settings;
  town::Town town;
  town.WriteSettings(settings.Path());
  engine::Resources::Open("assets", settings.Path());
  Configuration::LoadOrCreate();
  // An account the town does not know, so its login is refused, not merely failed.
  vantor::VantorState::Current().SetInfo({"somebody", "with an old password"});
  VantorHelper::Init();
  Open();
  while (!VantorHelper::IsInitFinished()) Run(0.05);
  EXPECT_TRUE(VantorHelper::IsRefused());
  TickBoth();
  Seen<engine::TextInput>("Word")->SetText("DELETE");
  Press("Delete");
  // No request to the server could succeed for this player, so the deletion has to complete on the
  // device alone.
  for (int frame = 0; frame < 600 && !Seen<engine::Text>("AccountDeletionCompleteText"); ++frame) Run(0.05);
  EXPECT_TRUE(engine::Preferences::Has("ACCOUNT_DELETED"));
  engine::Resources::Open("assets");
}

TEST_F(SettingPopupTest, AnExpiredSessionEndsTheGame) {
  SessionExpiredHelper::Watch();
  // No login has succeeded yet, so there is no session to lose and no message may lock the screen.
  VantorHelper::SetSessionExpire();  // while the login runs
  EXPECT_FALSE(ScreenLock::IsLock());
  VantorHelper::Init();
  Run(1);
  VantorHelper::SetSessionExpire();
  // The message must still be there to answer after a change of scene; the game quits on Ok and
  // not before.
  world.LoadScene("IngameV2");
  Run(1);
  EXPECT_FALSE(engine::LifeCycle::Current().IsQuitting());
  Press("Ok");
  EXPECT_TRUE(engine::LifeCycle::Current().IsQuitting());
}

}  // namespace
