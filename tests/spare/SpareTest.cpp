/*
 * Checks helpers that hand out presents, build tutorial steps, open links and read the link that
 * started the game. Presents are put into the played town and must end up in the wallet or the
 * piggy bank. Links go to a recorder instead of the device, so a test can compare the whole
 * address.
 */
#include <gmock/gmock.h>

#include "account/AccountStart.h"
#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "play/popups/TutorialInfo.h"
#include "player/Root.h"
#include "rewards/PiggyBankEventSystem.h"
#include "spare/AdReport.h"
#include "spare/DeepLinkCaller.h"
#include "spare/DeepLinkLevel.h"
#include "spare/ReceivedItems.h"
#include "spare/TutorialStep.h"
#include "tests/town/TownGame.h"
#include "wallet/Wallet.h"

namespace {

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

class SpareTest : public TownGame {
 protected:
  SpareTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    // The comma keeps the address first and then returns true, so the caller believes that the
    // link was opened.
    engine::Device::Current().openLink = [this](const std::string& address) { return opened = address, true; };
  }
  // The recorder holds a pointer to this fixture, so it must not stay in the shared device.
  ~SpareTest() override { engine::Device::Current().openLink = {}; }

  std::string opened;
};

TEST_F(SpareTest, OneAlertTakesAllPresents) {
  std::string shown;
  engine::Alerts::Current().answerer = [&](const engine::Alert& alert) { return shown = alert.message, true; };
  VantorHelper::Init();
  Run(2);
  AccountStart::End();
  // Two presents wait, but the alert below lists only the first.
  town.Tell("gifts", "item_drill", "2");
  town.Tell("gifts", "moonstone", "5");
  const int hammers = Wallet::GetItemCount("item_drill");
  using enum DefaultReceiveItemsResult;
  // The first call takes everything that waits, so the second finds nothing. The message checked
  // below is still that of the first.
  for (const auto result : {Success, Empty}) EXPECT_EQ(Finish(ShowDefaultReceiveItemsPopup()), result);
  EXPECT_EQ(shown, "- [inventory] item_drill : 2\n");
  EXPECT_EQ(Wallet::GetItemCount("item_drill"), hammers + 2);

  Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(20)));
  town.Tell("gifts", "piggybank", "30");
  // The platform is not running in this part, so the handler waits for it. At least 15 seconds of
  // game time pass before it goes on and still pays out the coins.
  const double begun = world.clock.GameSeconds();
  Finish(HandleFrosteleRewards());
  EXPECT_GE(world.clock.GameSeconds() - begun, 15) << "the platform never started";
  EXPECT_EQ(PiggyBankEventSystem::GetCurrentPiggyBankCoin(), 30);
}

TEST_F(SpareTest, AStepThatCodeMakesIsShownAsOthersAre) {
  TutorialStep step;
  step.turn = 3;
  step.message = "Look there!";
  step.SetTutorialPostfix({{"UXA"}});
  // An empty list must leave the entry that is already there.
  step.SetTutorialPostfix({});
  EXPECT_THAT(step.postfixList, testing::ElementsAre("UXA"));
  Data::LevelGameData level{.tutorial = {step}};
  // The step belongs to turn 3, so it must not appear at turn 0.
  EXPECT_TRUE(TutorialInfo::GetTutorials(level, 0).empty());
  EXPECT_EQ(TutorialInfo::GetTutorials(level, 3).at(0).message, "Look there!");
}

TEST_F(SpareTest, LinksAndMailsTellWhatTheyAreAbout) {
  engine::Preferences::SetText("promotion.lastViewed.adType", "REWARD");
  SendAdReport(AdReportReason::Reward);
  // Percent-encoded, the subject reads "[AD Report-NO Reward] | ". No ad source was stored, so its
  // two parts are written as none.
  EXPECT_THAT(opened, AllOf(StartsWith("mailto:"), HasSubstr("%5BAD%20Report-NO%20Reward%5D%20%7C%20"),
                            HasSubstr("adType%3A%20REWARD"), HasSubstr("adSource%3A%20none-none")));

  OpenApp("meadow", {{"level", "1 2"}, {"from", "garden"}});
  // The blank in a value is encoded, and the parameters keep the order in which they were given.
  EXPECT_EQ(opened, "meadow-deeplink://?level=1%202&from=garden");

  std::string& link = engine::Device::Current().facts.activatingLink;
  link = "garden-deeplink://level?level=12&version=spring";
  const auto asked = DeepLinkLevel::Asked();
  EXPECT_EQ(asked->level, 12);
  // A level for another version is still read, and it is up to the caller to ask about the
  // version.
  EXPECT_FALSE(asked->IsCurrentVersion());
  link = "garden-deeplink://level?version=spring";
  EXPECT_FALSE(DeepLinkLevel::Asked());
  // The device's facts are shared, so a link left here would be found by later tests.
  link.clear();
}

}  // namespace
