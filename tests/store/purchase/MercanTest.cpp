#include "store/purchase/Mercan.h"

#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "store/purchase/ProductEffects.h"
#include "tests/engine/data/SmallDisk.h"
#include "tests/store/purchase/Runs.h"
#include "time/ServerTime.h"
#include "time/TimerManager.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

using engine::Preferences;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

class MercanTest : public Runs {
 protected:
  // Rounded, because some seconds pass between the purchase and the look: 3.99 hours left count as
  // 4.
  static int HoursOfLives() {
    const auto left = TimerManager::Instance().GetEndTime(TimerTypeImpl::InfiniteHeart) - ServerTime::Now();
    return static_cast<int>(std::lround(left.TotalHours()));
  }
};

// The program dies right behind the save.
struct StoreThatHearsNoThanks : engine::StoreStandIn {
  // The entry stays Paid in the book, so the store of the next run still has it open.
  void Confirm(const std::string&) override {}
};

TEST_F(MercanTest, WhatIsPaidIsThereOnce) {
  EXPECT_FALSE(Mercan::IsRich());
  const PurchaseOutput output = Buy("expert");
  EXPECT_TRUE(output.ok);
  EXPECT_EQ(output.goods, MercanScriptable::Instance().GetShopItemByID("expert")->rewards);
  EXPECT_EQ(Coins(), 2800);
  EXPECT_EQ(HoursOfLives(), 4);
  EXPECT_EQ(Book(), "Confirmed");
  // Kill stands in the loop's step: the first pass looks at the running program, the second at the
  // one started again from disk.
  for (int run = 0; run < 2; ++run, Kill()) {
    EXPECT_EQ(Coins(), 2800);
    EXPECT_EQ(HoursOfLives(), 4);
    EXPECT_TRUE(Mercan::IsRich());
    EXPECT_EQ(Preferences::GetInt("CumulateIapPurchaseCount"), 1);
    EXPECT_EQ(Preferences::GetInt("total_purchase_amount"), 20);
    // The goods were the answer to Buy and must not be announced a second time as a late delivery.
    EXPECT_THAT(late, IsEmpty());
  }
}

TEST_F(MercanTest, ADeathBehindTheSaveCostsNothingAndGivesNothing) {
  Kill(std::make_unique<StoreThatHearsNoThanks>());
  EXPECT_TRUE(Buy("expert").ok);
  EXPECT_EQ(Book(), "Paid");
  // The next store does take the confirmation. The open payment is met again, but the wallet
  // already holds its goods: it stays at 2800 coins, not 5300, and only the entry is closed.
  Kill();
  EXPECT_EQ(Book(), "Confirmed");
  EXPECT_EQ(Coins(), 2800);
  EXPECT_EQ(HoursOfLives(), 4);
  EXPECT_THAT(late, IsEmpty());
}

TEST_F(MercanTest, NoMomentIsBadForADeath) {
  using namespace std::chrono;
  // This purchase runs undisturbed to measure how long one takes. It also puts the first entry
  // into the book, so paid starts at 1 and not at 0.
  const auto begun = steady_clock::now();
  Buy("expert");
  const auto length = duration_cast<microseconds>(steady_clock::now() - begun).count();
  constexpr int deaths = 8;
  for (int death = 0; death < deaths; ++death) {
    // Spreads the kills evenly over that time, from its very beginning to seven eighths. With 4000
    // microseconds, death 3 comes after 1500. Multiplying before dividing keeps the whole numbers
    // from falling to 0.
    KillDuring([&] { Buy("expert"); }, microseconds(length * death / deaths));
    // How many purchases got through depends on the moment of each kill, so the book tells what is
    // due: three entries mean 7800 coins and 12 hours.
    const int paid = static_cast<int>(Store::Book().size());
    EXPECT_EQ(Coins(), 300 + 2500 * paid);
    EXPECT_EQ(HoursOfLives(), 4 * paid);
    EXPECT_THAT(Book(), Not(HasSubstr("Paid")));
  }
}

TEST_F(MercanTest, APaymentThatTakesItsTimeComesByItself) {
  for (const bool isAtNextStart : {false, true}) {
    const int before = Coins();
    TestStore().manner = Store::Manner::PaysLater;
    EXPECT_EQ(Buy("lumi").reason, Reason::ExistingPurchasePending);
    // The payment is still on its way after 18 seconds. It then arrives either in the running
    // program within 3 more seconds or in the next start.
    Step(18);
    EXPECT_EQ(Coins(), before);
    isAtNextStart ? Kill() : Step(3);
    EXPECT_EQ(Coins(), before + 500);
    // One line in both passes, because a start empties late.
    EXPECT_THAT(late, ElementsAre("lumi lumicoin=500 booster_colrow=2 booster_bomb=2 booster_pop=2 infinity_heart=60"));
  }
  EXPECT_EQ(Book(), "Confirmed Confirmed");
}

TEST_F(MercanTest, TwoOfTheSameAtOnceAreTwo) {
  TestStore().manner = Store::Manner::PaysLater;
  Buy("lumicoin650");
  TestStore().manner = Store::Manner::Pays;
  // Brings the first payment close to its arrival, so that the second purchase of the same product
  // runs at nearly the same time.
  Step(19.6);
  EXPECT_TRUE(Buy("lumicoin650").ok);
  Step(1);
  EXPECT_EQ(Coins(), 1600);
  EXPECT_EQ(Book(), "Confirmed Confirmed");
  // The first purchase comes by itself, the second answers its own Buy. Both count, 300 + 650 +
  // 650, but only one is late.
  EXPECT_THAT(late, ElementsAre("lumicoin650 lumicoin=650"));
}

TEST_F(MercanTest, WhatTheDiskRefusesStaysOpen) {
  {
    const SmallDisk disk;
    // Two mebibytes of text in the same preferences, more than the small disk takes, so the
    // purchase cannot be saved either. Buy still hands out the goods, but the payment must not be
    // confirmed.
    Preferences::SetText("much", std::string(2 << 20, 'x'));
    EXPECT_FALSE(Buy("lumicoin650").goods.empty()) << "or its screen offers it again";
    EXPECT_EQ(Book(), "Paid");
  }
  // The small disk is gone by now. The unsaved coins died with the run, and the open payment
  // brings them again: 300 + 650.
  Kill();
  EXPECT_EQ(Coins(), 950);
  EXPECT_EQ(Book(), "Confirmed");
}

TEST_F(MercanTest, WhoeverDoesNotBuyLosesNothingAndMayTryAgain) {
  const auto buyAs = [&](Store::Manner manner) {
    TestStore().manner = manner;
    return Buy("lumicoin100").reason;
  };
  EXPECT_EQ(buyAs(Store::Manner::Declines), Reason::PaymentDeclined);
  // An empty CardEnd is a card closed without a choice, which counts as the player's cancelling.
  engine::Cards::Current().chooser = [](const engine::Card&) { return engine::CardEnd{}; };
  EXPECT_EQ(buyAs(Store::Manner::Pays), Reason::UserCancelled);
  EXPECT_EQ(Buy("moon").reason, Reason::InvalidProductId);
  // A reference into the shared catalogue: the rewards are emptied for one purchase and must be
  // put back, or later purchases of it would be refused too.
  Goods& goods = MercanScriptable::Instance().GetShopItemByID("lumi")->rewards;
  const Goods known = std::exchange(goods, {});
  EXPECT_EQ(Buy("lumi").reason, Reason::NullProduct) << "nobody here knows what it brings";
  goods = known;
  engine::SetReachability(engine::Reachability::None);
  EXPECT_EQ(buyAs(Store::Manner::Pays), Reason::NetworkNotReachable);
  engine::SetReachability(engine::Reachability::Local);

  // Without a chooser the card stays open, so the first purchase is still under way when the
  // second is tried. Close(0) then lets the first end well.
  engine::Cards::Current().chooser = nullptr;
  auto first = Mercan::Purchase("garden.lumicoin100");
  EXPECT_EQ(Buy("lumicoin650").reason, Reason::AlreadyOnProcess);
  Step(0.2);
  engine::Cards::Current().Close(0);
  EXPECT_TRUE(Finish(std::move(first)).ok);
  // Of all the attempts in this test a single one was paid: 300 + 100.
  EXPECT_EQ(Coins(), 400);
  EXPECT_EQ(Book(), "Confirmed");
}

TEST_F(MercanTest, AStoreThatStaysClosedSellsNothing) {
  auto closed = std::make_unique<Store>();
  closed->manner = Store::Manner::IsClosed;
  // The store is closed before the program starts. Buy has to answer with a reason, as Finish
  // gives a task only ten seconds.
  Kill(std::move(closed));
  EXPECT_EQ(Buy("lumicoin100").reason, Reason::Uninitialized);
}

TEST_F(MercanTest, ADamagedBookIsSetAsideAndTheStoreGoesOn) {
  Buy("lumicoin100");
  // A list that breaks off in the middle cannot be read. The entry of the first purchase is lost
  // with it, its coins are not: the wallet ends at 300 + 100 + 100, the new book with one entry.
  engine::Files::Write("test-store.json", R"([{"transactionId":"8eac)");
  Kill();
  EXPECT_TRUE(Buy("lumicoin100").ok);
  EXPECT_EQ(Coins(), 500);
  EXPECT_EQ(Book(), "Confirmed");
  const auto files = engine::Files::List("");
  EXPECT_EQ(
      std::ranges::count_if(files, [](const auto& file) { return file.name.find("damaged") != std::string::npos; }), 1);
}

TEST_F(MercanTest, AnEffectThatFailsLeavesThePaymentOpen) {
  bool isReady = false;
  const auto empty = [&]() -> Goods {
    // The payment is already made when the effect throws. Buy fails, and the entry stays Paid for
    // another try.
    if (!isReady) throw std::runtime_error("no bank");
    return {{Item::Coins, 800}};
  };
  ProductEffects::Current().Add("piggybank", empty);
  EXPECT_FALSE(Buy("piggybank").ok);
  EXPECT_EQ(Book(), "Paid");
  isReady = true;
  // Two calls of Buy, but 800 coins once: 300 + 800.
  EXPECT_TRUE(Buy("piggybank").ok);
  EXPECT_EQ(Coins(), 1100);
}

TEST_F(MercanTest, AnOldCustomerHasWhatLastsOnceOnEachDevice) {
  for (int run = 0; run < 2; ++run) {
    auto store = std::make_unique<Store>();
    store->isOldCustomer = true;
    // The second pass starts from the files of the first, so restoring again must leave one NoAds
    // and not make two.
    Kill(std::move(store));
    EXPECT_TRUE(Finish(Mercan::Restore()).ok);
    EXPECT_EQ(Count(Item::NoAds), 1);
    EXPECT_TRUE(Mercan::IsRich());
    // Restoring makes the player a buyer but is not counted as a purchase.
    EXPECT_EQ(Preferences::GetInt("CumulateIapPurchaseCount"), 0);
    EXPECT_THAT(late, IsEmpty());
  }
}

TEST_F(MercanTest, WhatLastsComesBackWhenTheWalletIsLost) {
  EXPECT_TRUE(Buy("newadfree").ok);
  // The copy goes too, so the next start finds no wallet at all. The step after it lets the
  // deletion reach the disk, since Kill saves nothing.
  for (const char* key : {"wallet_inventory", "wallet_inventory.copy"}) Preferences::Delete(key);
  Step(0.1);
  Kill();
  // The start alone does not bring it back; the player has to ask for it.
  EXPECT_EQ(Count(Item::NoAds), 0);
  EXPECT_TRUE(Finish(Mercan::Restore()).ok);
  EXPECT_EQ(Count(Item::NoAds), 1);
}

TEST_F(MercanTest, PricesAreThoseOfThePlayersCountry) {
  const auto price = [&](const char* country) {
    // The order counts: first the country, then a new start of the store, which sets its prices,
    // then their way into the catalogue. Where the currency has no sign of its own here, its code
    // stands before the number.
    engine::Device::Current().facts.country = country;
    TestStore().Start({{.id = "lumi", .storeId = "garden.lumi"}}, {}, [](const engine::StoreResult&) {});
    Mercan::UpdateServerPrices();
    return MercanScriptable::Instance().GetShopItemByID("lumi")->GetPriceString();
  };
  EXPECT_EQ(price("US"), "$4.99");
  EXPECT_EQ(price("DE"), "€4.99");
  EXPECT_EQ(price("SE"), "SEK 4.99");
}

}  // namespace
