/*
 * Checks when the red dot for buyable goods is on. Each step stores a new shop state and announces
 * it, then looks the dot up in BadgeManager. It takes goods that are not bought yet, enough bears
 * for them and an open shop, and the dot goes when the account changes.
 */
#include "events/shop/EventShop.h"

#include "account/VantorHelper.h"
#include "events/shop/service/EventShopManager.h"
#include "tests/rewards/PlayerTest.h"
#include "ui/screens/BadgeManager.h"

namespace {

using EventShopTest = PlayerTest;

TEST_F(EventShopTest, ADotPointsToWhatThePlayerCanBuy) {
  LiveEvent::All().push_back(std::make_unique<EventShop>());
  Win(35);
  EventShopManager& shop = EventShopManager::Instance();
  // The shop closes in 1000 milliseconds, which is the one second that passes near the end.
  const std::int64_t now = ServerTime::Now().UnixMilliseconds(), later = now + 1000;
  const auto hasDot = [] { return BadgeManager::Instance().HasBadge(BadgeType::RedDot, "eventShop/buyable"); };
  // The state is stored before the handlers are called, so those that read shop.info and those
  // that use the argument see the same.
  const auto tell = [&](const EventShopInfo& info) { shop.OnShopInfoChanged(shop.info = info); };

  // The goods for 15 could be paid with 19 bears but are bought, and the others cost one bear too
  // many.
  tell({.goods = {{.cost = 15, .isBought = true}, {.cost = 20}}, .eventCoin = 19, .eventEndTime = later});
  EXPECT_FALSE(hasDot());
  tell({.goods = {{.cost = 20, .isBought = true}}, .eventCoin = 20, .eventEndTime = later});
  EXPECT_FALSE(hasDot());
  const EventShopInfo buyable{.goods = {{.cost = 20}}, .eventCoin = 20, .eventEndTime = later};
  tell(buyable);
  EXPECT_TRUE(hasDot());
  VantorHelper::OnAccountChanged()();
  EXPECT_FALSE(hasDot()) << "it was another player's";
  tell(buyable);
  // Now the time equals eventEndTime, which already counts as closed. No new state comes, so
  // changed() is what makes the dot be looked at again.
  world.clock.Pass(1);
  LiveEvent::All().back()->changed();
  EXPECT_FALSE(hasDot()) << "the shop is closed";
}

}  // namespace
