/*
 * Plays the shop's purchases against a simulated server and counts the coins that reach the
 * wallet. The usual path is to ask through EventShopLedger, lose the answer, then request the
 * shop's state again, which fills shop.info and lets the ledger pay what the server had granted.
 * Doing so twice shows that a debt is paid once. Later tests move the time on by days to see that
 * purchases stay with the event they belong to.
 */
#include "events/shop/EventShopLedger.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "events/shop/EventShop.h"
#include "rewards/Claims.h"
#include "store/purchase/ProductEffects.h"
#include "tests/events/EventsGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

using testing::Pair;

class EventShopLedgerTest : public EventsGame {
 protected:
  // The ledger starts before the first state is requested, so it is there when that answer comes.
  // The 155 bears are enough for all six goods.
  EventShopLedgerTest() {
    town.Tell("shop", "bears", "155");
    EventShopLedger::Start();
    EXPECT_TRUE(Finish(shop.RequestGetEventShopState()));
  }

  int Coins() const { return Wallet::GetItemCount(Item::Coins) - before_; }
  // Each question is heard, and each answer lost.
  void LoseAnswers(bool lose) { town.MakeTrouble("shop", lose ? town::Trouble("half") : town::Trouble()); }

 private:
  // Read before the constructor's body runs, so Coins() also counts whatever Start() or the first
  // answer might pay.
  const int before_ = Wallet::GetItemCount(Item::Coins);
};

TEST_F(EventShopLedgerTest, GivesOnceWhatBearsHaveBought) {
  ASSERT_TRUE(Finish(EventShopLedger::Exchange(0)));
  EXPECT_EQ(Coins(), 100);

  // The server sells place 5, but the game can't know it: the exchange reports failure and the
  // wallet stays at 100.
  LoseAnswers(true);
  EXPECT_FALSE(Finish(EventShopLedger::Exchange(5)));
  EXPECT_EQ(Coins(), 100);
  LoseAnswers(false);
  // The first state shows place 5 as bought, which pays its 250 coins, 100 + 250 = 350. The second
  // one shows the same and must add nothing.
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
    EXPECT_EQ(Coins(), 350);
  }
  // 155 - 100 = 55 bears have paid for both goods, so the lost answer did not cost anything twice.
  EXPECT_EQ(shop.info.eventCoin, 100);

  ASSERT_TRUE(Finish(EventShopLedger::Exchange(5)));  // refused: it is bought
  EXPECT_EQ(Coins(), 350);
  // Both payments are handed over as one sum per item, 100 + 250.
  EXPECT_THAT(EventShopLedger::TakeUnseen(), testing::ElementsAre(Pair(Item::Coins, 350)));
}

TEST_F(EventShopLedgerTest, GivesTheGiftWhoseAnswerWasLost) {
  // The gift is for whoever has bought all six places.
  for (int place = 0; place < 6; ++place) ASSERT_TRUE(Finish(EventShopLedger::Exchange(place)));
  LoseAnswers(true);
  EXPECT_TRUE(Finish(EventShopLedger::TakeGift()).empty());
  LoseAnswers(false);
  // Taken after the goods are paid, so that the difference below is the gift's 500 alone.
  const int before = Coins();
  for (int i = 0; i < 2; ++i) {
    ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
    // The state's answer alone may not bring the gift: the time lets requests that follow it
    // finish.
    Run(5);
    EXPECT_EQ(Coins(), before + 500);
  }
}

TEST_F(EventShopLedgerTest, GivesNothingThatAnotherDeviceHasBought) {
  // Buys past the ledger, which therefore has no note of having asked. To the ledger this looks
  // like a purchase made elsewhere, and the exchange succeeds without paying.
  ASSERT_TRUE(Finish(shop.RequestBuyGoods(0)).isSuccess);
  ASSERT_TRUE(Finish(EventShopLedger::Exchange(0)));
  EXPECT_EQ(Coins(), 0);
}

TEST_F(EventShopLedgerTest, GivesWhatAnEarlierVersionHasAskedFor) {
  for (int place = 0; place < 6; ++place) ASSERT_TRUE(Finish(shop.RequestBuyGoods(place)).isSuccess);
  ASSERT_TRUE(Finish(shop.RequestGetReward()).isSuccess);
  // A record names its event by the end of its claim time. Here only place 5 and the gift are
  // noted as asked, so of the six bought goods only the 250 coins of place 5 are owed, and the
  // gift's 500. The doubled braces are fmt's way to write single ones.
  engine::Preferences::SetText(
      "EventShop_Ledger",
      fmt::format(R"({{"event":{},"asked":[5],"isGiftAsked":true,"isAllPaid":false}})", shop.info.eventClaimEndTime));
  // Started again because the record was written behind the ledger's back.
  EventShopLedger::Start();
  ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
  Run(5);
  EXPECT_EQ(Coins(), 250 + 500);
}

// The server hears of the payment as soon as it can, and gives its gift for it.
TEST_F(EventShopLedgerTest, SellsEverythingForMoney) {
  // Has to come before the product runs: it ties the coming payment to the event that is on now.
  EventShopLedger::NoteOffer();
  LoseAnswers(true);
  // Run only tells what the product contains. The 350 coins are those of places 0 and 5, and they
  // are not in the wallet afterwards.
  EXPECT_THAT(ProductEffects::Current().Run("reziduderuv"),
              testing::UnorderedElementsAre(Pair(Item::Coins, 350), Pair(Item::UnlimitedLives, 60),
                                            Pair(Item::UnlimitedBombs, 30), Pair(Item::UnlimitedRockets, 30),
                                            Pair(Item::UnlimitedWindmills, 90)));
  EXPECT_TRUE(Finish(EventShopLedger::TakeGift()).empty());
  LoseAnswers(false);
  EXPECT_THAT(Finish(EventShopLedger::TakeGift()), testing::ElementsAre(Pair(Item::Coins, 500)));
  EXPECT_EQ(Coins(), 500);  // whoever sells pays the rest
  EXPECT_TRUE(shop.info.isRewarded);
}

// Until it knows, his other device offers the same again.
TEST_F(EventShopLedgerTest, TheServerHearsOfThePaymentByItself) {
  // OnVisit is the only call made here after the payment, so the event itself must see to telling
  // the server.
  LiveEvent::All().push_back(std::make_unique<EventShop>());
  EventShopLedger::NoteOffer();
  ProductEffects::Current().Run("reziduderuv");  // which may be much later, without a shop in sight
  for (int visit = 0; visit < 2; ++visit) {
    LiveEvent::All().back()->OnVisit();
    Run(5);
    EXPECT_EQ(Coins(), 500);
  }
}

// The answer to some bears is the first that it hears in the new week.
TEST_F(EventShopLedgerTest, APaymentThatWasNeverToldLeavesTheNextEventAlone) {
  EventShopLedger::NoteOffer();
  ProductEffects::Current().Run("reziduderuv");
  // The device's clock and the town's time are separate, and both have to reach the next week.
  world.clock.Pass(7 * 86400);
  town.SetTime(noon.AddDays(7));
  ASSERT_TRUE(Finish(shop.RequestGetEventCoin(1)));
  Run(5);
  ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
  // A payment for last week's event would otherwise buy out the new shop.
  EXPECT_FALSE(shop.info.goods.at(0).isBought);
}

TEST_F(EventShopLedgerTest, APaymentThatTookUntilTheNextEventLeavesThatAlone) {
  EventShopLedger::NoteOffer();
  // The offer was noted in the old event, and the new one is known before the payment arrives. The
  // buyer still gets all five things he paid for.
  town.SetTime(noon.AddDays(7));
  ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
  EXPECT_EQ(ProductEffects::Current().Run("reziduderuv").size(), 5u);
  EXPECT_EQ(shop.GetRemainCoins(), 0);
}

TEST_F(EventShopLedgerTest, TheNextEventComesToAGameThatRunsOn) {
  LiveEvent::All().push_back(std::make_unique<EventShop>());
  LiveEvent& event = *LiveEvent::All().back();
  world.clock.Pass(2 * 86400);
  town.SetTime(noon.AddDays(2));
  // The game has run on for two days without asking the server, so it can't show the new event
  // yet. The visit makes it ask.
  EXPECT_FALSE(event.HasRow());
  event.OnVisit();
  WaitFor([&] { return event.HasRow(); });
}

// A start's answers come in any order: the shop's may be there while the player's other devices are still asked.
TEST_F(EventShopLedgerTest, GivesWhatWasLostOnceTheNewsOfOtherDevicesAreThere) {
  LiveEvent::All().push_back(std::make_unique<EventShop>());
  LiveEvent& event = *LiveEvent::All().back();
  LoseAnswers(true);
  EXPECT_FALSE(Finish(EventShopLedger::Exchange(5)));
  LoseAnswers(false);

  // Forgets the shop's state as a new start would, while the ledger's note about place 5 stays.
  shop.info = {};  // the next start
  bool isSyncing = true;
  // While this says true, the shop's answer is in but must not use up the debt: the goods already
  // show as bought, and nothing later would point to the missing coins.
  Claims::IsNewsComing() = [&isSyncing] { return isSyncing; };
  event.OnVisit();
  WaitFor([&] { return event.HasRow(); });
  isSyncing = false;
  // Several visits, since any of them may pay, and together they must pay 250 once.
  for (int visit = 0; visit < 5; ++visit) {
    event.OnVisit();
    Run(5);
  }
  EXPECT_TRUE(shop.info.goods.at(5).isBought);
  EXPECT_EQ(Coins(), 250) << "the goods show as bought";

  world.clock.Pass(7 * 86400);
  town.SetTime(noon.AddDays(7));
  event.OnVisit();
  Run(5);
  EXPECT_EQ(Coins(), 250) << "with the next event they are gone for good";
}

}  // namespace
