/*
 * Builds lines of pictures and amounts from goods and medal counts; PrizeText picks one item of a
 * prize and hands it to GoodsText.
 */
#include "ranking/PrizeText.h"

#include <fmt/format.h>

#include <algorithm>

#include "wallet/AmountText.h"
#include "wallet/ItemSpriteName.h"
#include "wallet/Items.h"

std::string GoodsText(const Goods& goods) {
  std::string text;
  for (const auto& [id, count] : goods)
    text += fmt::format("{}<sprite={}> {}", text.empty() ? "" : " ", ItemSpriteName::GetItemName(id),
                        AmountText(id, count));
  return text;
}

std::string MedalText(const MedalCounts& medals) {
  std::string text;
  for (const auto& [picture, count] :
       {std::pair("medal_gold", medals.goldMedal), std::pair("medal_silver", medals.silverMedal),
        std::pair("medal_bronze", medals.bronzeMedal)})
    if (count > 0) text += fmt::format("<sprite={}>{} ", picture, count);
  return text;
}

std::string PrizeText(const Goods& prize) {
  // An empty prize must leave here, as it has no front() to fall back on below.
  if (prize.size() <= 1) return GoodsText(prize);
  // Three items with coins among them give the coins and "+2".
  const auto coins = std::ranges::find(prize, Item::Coins, &Goods::value_type::first);
  return fmt::format("{} +{}", GoodsText({coins == prize.end() ? prize.front() : *coins}), prize.size() - 1);
}
