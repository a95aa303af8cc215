#include "ranking/PrizeText.h"

#include <fmt/format.h>

#include "wallet/ItemSpriteName.h"

std::string PrizeText(const Goods& prize) {
  std::string text;
  for (const auto& [id, count] : prize)
    text += fmt::format("{}<sprite={}> {}", text.empty() ? "" : " ", ItemSpriteName::GetItemName(id), count);
  return text;
}
