/*
 * Follows rewards from the question that asks for them to the moment its callback runs, watching
 * the flying objects and the counters in the lobby. The wallet already holds the coins before they
 * fly, so the counter has to show less than the wallet and catch up as they land. The tests step
 * in frames of 0.01 s where the exact moment matters and use Run for longer waits. Late deliveries
 * and popups check that the same coins are never counted twice.
 */
#include "rewards/RewardAnimation.h"
#include "wallet/ShopItem.h"

#include "outgame/RewardAnimationItemHandler.h"
#include "store/OfferQuestions.h"
#include "store/purchase/Mercan.h"
#include "tests/LobbyTest.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "wallet/Items.h"

namespace {

class RewardAnimationTest : public LobbyTest {
 protected:
  void Show(std::vector<RewardAnimationData> rewards) {
    Ask(RewardAnimationQuestion{.rewards = std::move(rewards)}, [this] { ++answers; });
    // The screen may need a few frames to open. With no rewards it may never be seen on top, so
    // the wait ends after ten.
    for (int frame = 0; frame < 10 && Top() != "RewardAnimation"; ++frame) world.Step(0.01);
    world.Step(0.01);
  }
  int Flying(const std::string& name) {
    int count = 0;
    for (const Ref<SceneObject>& one : Below(Stack().GetUIBase("RewardAnimation")->Object()))
      count += one->name == name;
    return count;
  }
  // Goes below inactive children too, but lists only objects that are themselves active.
  static std::vector<Ref<SceneObject>> Below(const SceneObject& object) {
    std::vector<Ref<SceneObject>> all;
    for (SceneObject* child : object.Children()) {
      if (child->IsActive()) all.push_back(child);
      for (const Ref<SceneObject>& deeper : Below(*child)) all.push_back(deeper);
    }
    return all;
  }
  void RunFine(double seconds) {
    // The small margin keeps rounding in the sum of 0.01 steps from adding a frame.
    for (double time = 0; time < seconds - 1e-6; time += 0.01) world.Step(0.01);
  }
  int answers = 0;
};

TEST_F(RewardAnimationTest, CoinsRunUpInTheirCounterAndThenTheRestFollows) {
  OpenAfter(12);
  Own(Item::Coins, 570);
  Show({{.itemId = Item::Bomb, .itemCount = 2},
        {.itemId = Item::Coins, .itemCount = 70},
        {.itemId = Item::Lives, .itemCount = 1}});
  // The wallet has 570 with the reward in it, so the counter starts at 570 - 70 = 500.
  EXPECT_EQ(Counter("Coin"), "500");
  RunFine(0.29);
  EXPECT_EQ(Flying("SpinCoin"), 6);
  EXPECT_EQ(TextIn("SlideText", "Text")->GetText(), "+70");
  // The waits add up: 0.93 s here, then 1.93 s, 3.33 s with no answer yet, and 3.63 s with it.
  RunFine(0.64);
  EXPECT_EQ(Counter("Coin"), "570");
  EXPECT_EQ(Flying("RewardAnimationItem"), 0) << "coins come first";
  RunFine(1.0);
  EXPECT_EQ(Flying("SpinCoin"), 0);
  // The bomb and the life, which waited for the coins.
  EXPECT_EQ(Flying("RewardAnimationItem"), 2);
  RunFine(1.4);
  EXPECT_EQ(answers, 0);
  RunFine(0.3);
  EXPECT_EQ(answers, 1);
  EXPECT_FALSE(Stack().GetUIBase("RewardAnimation"));
}

// Whoever gives coins does it before they are seen to move, and another screen may come in between.
TEST_F(RewardAnimationTest, TheCounterWaitsForItsCoins) {
  OpenAfter(12);
  Own(Item::Coins, 500);
  Run(0.6);
  EXPECT_EQ(Counter("Coin"), "500") << "some coins do not fly";
  Ask(TwoButtonQuestion{.title = "Thank you!"}, [this](TwoButtonAnswer) {
    Show({{.itemId = Item::Coins, .itemCount = 70}});
    EXPECT_EQ(Counter("Coin"), "500");
  });
  Run(0.5);
  Own(Item::Coins, 570);
  Run(2);
  // The wallet has grown under a popup, and the counter holds still even after two seconds,
  // because the coins fly only once the popup is answered.
  EXPECT_EQ(Counter("Coin"), "500");
  Click("Cross");
  Run(3);
  EXPECT_EQ(Counter("Coin"), "570");
  Own(Item::Coins, 10);
  Run(0.4);
  EXPECT_EQ(Counter("Coin"), "10");
}

// They are paid for at last, while the lobby or the store is open.
TEST_F(RewardAnimationTest, CoinsThatArriveLateAreCountedOnce) {
  OpenAfter(12);
  Own(Item::Coins, 500);
  for (const auto& [page, isCovered] :
       {std::pair(OutgamePageType::Lobby, false), std::pair(OutgamePageType::Store, false),
        std::pair(OutgamePageType::Store, true)}) {
    Shell().GoTo(page, false);
    if (isCovered) Ask(StoreCompleteQuestion{.output = {.reason = Reason::ExistingPurchasePending}});
    Run(1);
    // stoi would stop at the comma of "1,000", so the sums must stay below that; three rounds take
    // them from 500 to 800.
    int shown = std::stoi(Counter("Coin"));
    const int before = shown;
    Wallet::Gain(Item::Coins, 100);
    Mercan::OnLateDelivery()(ShopItem{}, Goods{{Item::Coins, 100}});
    for (int frame = 0; frame < 400; ++frame) {
      // The covering popup goes at 0.4 s, and by frame 100, at 2 s, the one for the late delivery
      // must be on top with the counter unmoved.
      if (isCovered && frame == 20) Click("Ok");
      if (frame == 100) {
        ASSERT_EQ(Top(), "StoreCompletePopup");
        EXPECT_EQ(shown, before);
        Click("Ok");
      }
      world.Step(0.02);
      const int now = std::stoi(Counter("Coin"));
      // A counter that took the coins back to fly them again would fall here.
      EXPECT_GE(now, shown);
      shown = now;
    }
    EXPECT_EQ(shown, before + 100);
  }
}

TEST_F(RewardAnimationTest, WhatFliesToAHiddenPlaceLeavesItHidden) {
  OpenAfter(52);
  Shell().GoTo(OutgamePageType::Events, false);
  Run(1);
  Show({{.itemId = "collectionPiece_0", .itemCount = 3}});
  Run(3);
  EXPECT_EQ(Shell().CollectionBtn()->Scale().x, 0) << "the album's button stands in the lobby only";
}

TEST_F(RewardAnimationTest, UnlimitedLivesShowOnceTheyHaveHadTimeToFly) {
  OpenAfter(12);
  Wallet::Gain(Item::UnlimitedLives, 30);
  Run(0.2);
  EXPECT_EQ(Counter("Heart"), "Full") << "the screen from which they fly may only just open";
  Run(0.6);
  // The 30 gained are minutes, and less than one second of them has been used.
  EXPECT_EQ(Counter("Heart"), "00:29:59");
}

TEST_F(RewardAnimationTest, KeepsNobodyFromPlaying) {
  OpenAfter(12);
  Show({{.itemId = Item::Coins, .itemCount = 70}});
  // The coins are still in the air, and the tap must reach the button beneath them.
  Tap("PlayButton");
  RunFine(0.2);
  EXPECT_EQ(Top(), "ReadyPopup");
}

TEST_F(RewardAnimationTest, EndsWithNothingToShowAndWithTheBackKey) {
  OpenAfter(12);
  Show({});
  RunFine(0.1);
  EXPECT_EQ(answers, 1);
  Show({{.itemId = Item::Coins, .itemCount = 70}});
  RunFine(0.2);
  // Ends the show early, and the question still gets its answer.
  Stack().OnEventBackKey();
  RunFine(0.1);
  EXPECT_EQ(answers, 2);
  EXPECT_EQ(Top(), "OutgameMain");
  Show({{.itemId = Item::Coins, .itemCount = 70}});
  EXPECT_EQ(Flying("SpinCoin"), 1) << "nothing is left of the last time";
}

}  // namespace
