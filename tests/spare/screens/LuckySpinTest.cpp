/*
 * Checks the wheel's fields, the rising price of a turn, and the popup with turns paid by coins,
 * by a video or by nothing. The first tests call LuckySpin directly, the others click through the
 * popup and let time run while the wheel turns.
 */
#include "spare/screens/LuckySpin.h"

#include "spare/screens/LuckySpinQuestions.h"
#include "tests/Ads.h"
#include "tests/LobbyTest.h"
#include "wallet/Items.h"

using Cost = LuckySpin::Cost;

namespace {

class LuckySpinTest : public LobbyTest {
 protected:
  static int Coins() { return Wallet::GetItemCount(Item::Coins); }
};

TEST(LuckySpinFields, FillTheWheel) {
  for (const bool isFree : {true, false}) {
    int sum = 0;
    // Starting below zero lets the first field lie at angle 0.
    float angle = -1;
    for (const LuckySpin::Field& field : LuckySpin::Fields(isFree)) {
      sum += field.weight;
      EXPECT_GT(field.angle, angle);
      angle = field.angle;
    }
    EXPECT_EQ(sum, 100);
  }
}

TEST_F(LuckySpinTest, EachTurnOfADayCostsMoreUpToALimitAndPaysAtOnce) {
  Own(Item::Coins, 180);
  const LuckySpin::Field& jackpot = LuckySpin::Fields(false)[3];
  // The price goes 50, 60, 70: 180 coins become 130, 70 and 0. The prize holds no coins, or these
  // sums would not fit.
  for (const int left : {130, 70, 0}) {
    EXPECT_EQ(LuckySpin::Turn(jackpot, Cost::Coins).size(), 3u);
    EXPECT_EQ(Coins(), left);
  }
  EXPECT_TRUE(LuckySpin::Turn(jackpot, Cost::Coins).empty());
  // Three turns are made and the price is still 70, so that is the limit.
  EXPECT_EQ(LuckySpin::Price(), 70);
  // The count belongs to its date: nine turns of another day leave the price at 50.
  Root::Data().userdata.record().dailyBonusSpinCountInfo = "2020-01-01|9";
  EXPECT_EQ(LuckySpin::Price(), 50);
}

TEST_F(LuckySpinTest, AVideoPaysForATurnThatCountsLikeTheOthers) {
  StartAds();
  OpenAfter(30);
  // Without coins, nothing but the video can pay for the turn.
  Own(Item::Coins, 0);
  Ask(LuckySpinQuestion{.isFree = false});
  Run(1);
  Stack().GetUIBase(Top())->Object().Find("Fair/VideoBtn")->SetActive(true);
  Click("VideoBtn");
  Run(2);
  // The turn counts before its prize is claimed.
  EXPECT_EQ(LuckySpin::Price(), 60);
  Run(9);
  Click("ClaimBtn");
  Run(4);
  EXPECT_EQ(Words("Label"), "60");
}

TEST_F(LuckySpinTest, TheFreeTurnComesOnceADayAndLeadsToThoseForCoins) {
  OpenAfter(30);
  Own(Item::Coins, 40);
  Ask(LuckySpinQuestion{.isFree = true});
  Run(1);
  ASSERT_EQ(Top(), "LuckySpinPopup");
  Click("SpinBtn");
  // The free turn is used up by the click already, while the wheel still turns, so a second one
  // yields nothing.
  EXPECT_TRUE(LuckySpin::Turn(LuckySpin::Fields(true)[0], Cost::Nothing).empty());
  Stack().OnEventBackKey();
  Run(9);
  ASSERT_EQ(Top(), "LuckySpinPopup") << "the wheel still turned";
  Click("ClaimBtn");
  Run(4);
  ASSERT_EQ(Top(), "LuckySpinPopup");
  EXPECT_EQ(Words("Title"), "Coin spin time!");
  Stack().OnEventBackKey();
  Run(1);
  EXPECT_EQ(Top(), "OutgameMain");
}

}  // namespace
