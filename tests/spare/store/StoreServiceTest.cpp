#include "spare/store/StoreService.h"

#include "engine/data/EnumName.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "spare/store/SubscriptionStore.h"
#include "tests/store/purchase/Runs.h"
#include "wallet/MercanScriptable.h"

namespace {

class StoreServiceTest : public Runs {
 protected:
  // What the callbacks heard.
  std::string Heard() {
    // The step gives waiting callbacks their turn. Emptying the string afterwards lets the next
    // check see just its own words.
    Step(1);
    return std::exchange(heard, {});
  }
  template <class Output>
  auto Hear() {
    // Words are added, not replaced, so a callback that ran twice would show as "okok".
    return [this](const Output& output) { heard += output.ok ? "ok" : engine::NameOf(output.reason); };
  }
  std::string heard;
};

TEST_F(StoreServiceTest, BuysAndTells) {
  const ShopItem& item = *MercanScriptable::Instance().GetShopItemByID("expert");
  const int before = Coins();
  StoreService::ProcessBuyItem(item, Hear<PurchaseOutput>());
  EXPECT_EQ(Heard(), "ok");
  EXPECT_GT(Coins(), before);
  TestStore().manner = Store::Manner::Declines;
  StoreService::ProcessBuyItem(item, Hear<PurchaseOutput>());
  EXPECT_EQ(Heard(), "PaymentDeclined");
  ShopItem video = item;
  // An item of this type is not bought here: the callback stays silent instead of reporting a
  // failure.
  video.type = ItemType::Action2Item;
  StoreService::ProcessBuyItem(video, Hear<PurchaseOutput>());
  EXPECT_EQ(Heard(), "");
}

TEST_F(StoreServiceTest, RestoresOnceThePlayerWantsIt) {
  // No comes first, while the restored mark is still unset; after yes it would be there already.
  for (const bool isWanted : {false, true}) {
    engine::Alerts::Current().answerer = [=](const engine::Alert& alert) {
      EXPECT_EQ(alert.message, "Do you want to restore your earlier purchases?");
      return isWanted;
    };
    StoreService::ProcessRestoreAllPurchases(Hear<RestoreOutput>());
    EXPECT_EQ(Heard(), isWanted ? "ok" : "UserCancelled");
    EXPECT_EQ(engine::Preferences::Has("ZandorPlatform.Mercan.Restored"), isWanted);
  }
}

// Tells of one that runs and one that is over.
struct StoreWithSubscriptions : engine::StoreStandIn {
  // Uses the delivery kept by Start, so Start has to come first. The purchase without an end
  // stands for something that is no subscription.
  void Restore(std::function<void(const engine::StoreResult&)> onRestored) override {
    const engine::Date now = engine::Date::UtcNow();
    deliver({.productId = "season", .isConfirmed = true, .end = now.AddDays(3)});
    deliver({.productId = "spring", .isConfirmed = true, .end = now.AddDays(-3)});
    deliver({.productId = "forever", .isConfirmed = true});
    onRestored({.ok = true});
  }
  void Start(std::vector<engine::StoreProduct> products, Delivery onDelivery,
             std::function<void(const engine::StoreResult&)> onStarted) override {
    // Copied rather than moved, because the base class gets the same delivery on the next line.
    deliver = onDelivery;
    StoreStandIn::Start(std::move(products), onDelivery, std::move(onStarted));
  }
  void Buy(const std::string& id, PurchaseEnd onEnd) override {
    // The purchase goes straight to onEnd and not through deliver, so the new end has to be picked
    // up from there.
    onEnd({.ok = true}, {.productId = id, .end = engine::Date::UtcNow().AddDays(7)});
  }
  Delivery deliver;
};

TEST(SubscriptionStoreTest, RemembersWhenSubscriptionsEnd) {
  World world;
  SubscriptionStore store(std::make_unique<StoreWithSubscriptions>());
  EXPECT_TRUE(store.GetSubscriptionInfoList().empty());
  int delivered = 0;
  store.Start({}, [&](const engine::StorePurchase&) { ++delivered; }, [](const engine::StoreResult&) {});
  store.Restore([](const engine::StoreResult&) {});
  EXPECT_EQ(delivered, 3);
  // All three purchases are passed on, but the one without an end is not listed as a subscription.
  EXPECT_EQ(store.GetSubscriptionInfoList().size(), 2u);
  // The tolerance of 0.01 days, about 14 minutes, covers the time that passes between Restore and
  // this line.
  EXPECT_NEAR(store.GetSubscriptionInfoById("season")->RemainingTime().TotalDays(), 3, 0.01);
  EXPECT_TRUE(store.GetSubscriptionInfoById("spring")->IsExpired());
  EXPECT_FALSE(store.GetSubscriptionInfoById("forever"));
  // Buying replaces the remembered end: spring goes from three days ago to seven days ahead.
  store.Buy("spring", [](const engine::StoreResult& result, const auto&) { EXPECT_TRUE(result.ok); });
  EXPECT_FALSE(store.GetSubscriptionInfoById("spring")->IsExpired());
}

}  // namespace
