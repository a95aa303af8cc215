/*
 * Values goods through a fixed table of coin prices and sends that value with the economy event.
 * Log takes the value from GetCent, so an item that is not in the table still sends its event,
 * with a value of 0 and a warning in the log.
 */
#include "spare/logs/WalletRecord.h"

#include <algorithm>
#include <array>
#include <string_view>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "wallet/Items.h"

// So many of an item are sold for so many coins.
struct Price {
  std::string_view item;
  int count, coins;
};
static constexpr std::array prices{
    Price{Item::Coins, 1, 1},    Price{Item::Lives, 5, 90},      Price{Item::Hammer, 3, 190},
    Price{Item::Barrel, 3, 380}, Price{Item::CarrotCar, 3, 380}, Price{Item::Cube, 3, 90},
    Price{Item::Rocket, 3, 80},  Price{Item::Bomb, 3, 120},      Price{Item::Windmill, 3, 160}};
static constexpr float oneCoinCent = 0.99f;

float WalletRecord::GetCent(const std::string& itemName, int itemCount) {
  const auto price = std::ranges::find(prices, itemName, &Price::item);
  if (price == prices.end()) return TSNLogger::LogWarning("There is no price in coins for " + itemName), 0.0f;
  // Six of Item::Hammer give 190 / 3 * 6 * 0.99, about 376.2. The conversion comes before the
  // division, since whole numbers would cut 190 / 3 down to 63.
  return static_cast<float>(price->coins) / static_cast<float>(price->count) * static_cast<float>(itemCount) *
         oneCoinCent;
}

void WalletRecord::Log(const std::string& inflow, const std::string& itemName, const std::string& gainOrUse,
                       int itemCount) {
  AnalyticsHelper::LogEvent("Economy", inflow, itemName, gainOrUse,
                            engine::FormatText("{0:#.##}", GetCent(itemName, itemCount)));
}
