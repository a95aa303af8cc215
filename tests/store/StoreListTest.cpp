/*
 * Drives the store screens by clicks, touches and questions: the store page of the lobby, the
 * popup that StoreQuestion opens, and the popup that pays for watched videos. The fixture brings
 * up the lobby first, and the tests let the world run after an action, so that pages and popups
 * are in place before they are looked at. Rows are judged by the text on their buttons, popups by
 * the name on top of the stack.
 */
#include <gmock/gmock.h>

#include "ads/RewardAd.h"
#include "outgame/StoreQuestions.h"
#include "store/OfferQuestions.h"
#include "store/StoreItem.h"
#include "tests/Ads.h"
#include "tests/LobbyTest.h"
#include "ui/widgets/TableView.h"
#include "wallet/Items.h"

namespace {

class StoreListTest : public LobbyTest {
 protected:
  StoreListTest() {
    OpenAfter(20);
    Run(1);
  }
  // All rows that are in view, by what they cost.
  std::string Prices() {
    // front() is taken twice without a check, so each StoreItem in view needs a button below it,
    // and that button a text.
    std::string prices;
    for (const Ref<StoreItem>& item : world.FindAll<StoreItem>())
      prices +=
          item->Object().GetBelow<engine::Button>().front()->Object().GetBelow<engine::Text>().front()->GetText() +
          "; ";
    return prices;
  }
};

TEST_F(StoreListTest, ThePageScrollsAndHidesTheWayToItself) {
  EXPECT_TRUE(TextIn("Coin", "Count")->Object().Parent()->Find("More")->IsActive());
  Shell().GoTo(OutgamePageType::Store, true);
  Run(1);
  EXPECT_FALSE(TextIn("Coin", "Count")->Object().Parent()->Find("More")->IsActive());
  EXPECT_THAT(Prices(), testing::HasSubstr("$ 1.99"));

  engine::Input& input = engine::Input::Current();
  Vec2 finger{300, 300};
  input.TouchDown(finger);
  // Twenty moves of 40 make a drag of 800, from y 300 to 1100 in 0.4 seconds. The world steps
  // between the moves, so the list sees a drag and not one jump.
  for (int i = 0; i < 20; ++i) {
    world.Step(0.02);
    input.TouchMove(finger = finger + Vec2{0, 40});
  }
  input.TouchUp(finger);
  Run(1);
  // FindAll must no longer meet the row, so this also fails if rows outside the view stay alive.
  EXPECT_EQ(Prices().find("$ 1.99"), std::string::npos) << "the beginner's bundle is out of view";

  Shell().GoTo(OutgamePageType::Lobby, true);
  Run(1);
  EXPECT_TRUE(TextIn("Coin", "Count")->Object().Parent()->Find("More")->IsActive());
}

TEST_F(StoreListTest, ThePopupUnfolds) {
  Ask(StoreQuestion{});
  Run(1);
  ASSERT_EQ(Top(), "StorePopup");
  // Counted before the click, as the measure for the unfolded list and for the popup's second
  // opening, which must start folded again.
  const int few = world.FindFirst<TableView>()->OnGetTotalCellItemCount();
  Click("BtnMoreOffer");
  EXPECT_GT(world.FindFirst<TableView>()->OnGetTotalCellItemCount(), few + 5);
  Stack().OnEventBackKey();
  Run(1);
  EXPECT_EQ(Top(), "StorePopup") << "only the cross closes it";
  Click("Cross");
  Run(1);
  Ask(StoreQuestion{});
  Run(1);
  EXPECT_EQ(world.FindFirst<TableView>()->OnGetTotalCellItemCount(), few);
}

TEST_F(StoreListTest, ThreeVideosADayBringCoinsAndAGiftEach) {
  StartAds();
  Run(2);
  // Sets the coins to exactly 100, which makes the sums below absolute: 115 after the first video,
  // 145 after the third. Cubes and hammers are compared with what was there before.
  Own(Item::Coins, 100);
  const int cubes = Wallet::GetItemCount(Item::Cube), hammers = Wallet::GetItemCount(Item::Hammer);
  Ask(FreeCoinQuestion{});
  Run(1);
  for (int video = 1; video <= 3; ++video) {
    SCOPED_TRACE(video);
    ASSERT_EQ(Top(), "FreeCoinPopup");
    Click("BtnWatchAD");
    // Going back during the video must not cost the reward; its popup still has to come within 100
    // waits of 0.1 seconds.
    Stack().OnEventBackKey();
    for (int i = 0; i < 100 && Top() != "FreeCoinRewardGetPopup"; ++i) Run(0.1);
    ASSERT_EQ(Top(), "FreeCoinRewardGetPopup");
    Run(1);
    // The video has been seen but not yet counted: the count rises with the claim.
    EXPECT_EQ(RewardAd::GetDailyFreeCoinCount(), video - 1);
    Click("BtnClaim");
    // No time passes between the claim and the checks, so count and coins must be booked by the
    // click itself and not by an animation that follows.
    Stack().OnEventBackKey();
    EXPECT_EQ(RewardAd::GetDailyFreeCoinCount(), video) << "all is paid at once";
    EXPECT_EQ(Wallet::GetItemCount(Item::Coins), 100 + 15 * video);
    // Time for the reward to leave the screen. After the first two rounds FreeCoinPopup must be on
    // top again, after the third the main page.
    Run(6);
  }
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Wallet::GetItemCount(Item::Cube), cubes + 1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), hammers + 1);
}

}  // namespace
