/*
 * Writes an amount as a grouped count or as days, hours and minutes, depending on the item's id.
 */
#include "wallet/AmountText.h"

#include <fmt/format.h>

#include <utility>

#include "engine/data/Text.h"
#include "wallet/Items.h"

std::string CountText(int count) { return engine::NumberText(std::int64_t{count}, "#,##0"); }

std::string DurationText(int minutes) {
  std::string text;
  // 1530 minutes give "1D 1h 30m". Parts that are 0 are left out, so 0 minutes give an empty text.
  for (const auto& [count, unit] : {std::pair(minutes / 1440, 'D'), {minutes / 60 % 24, 'h'}, {minutes % 60, 'm'}})
    if (count >= 1) text += fmt::format("{}{}{}", text.empty() ? "" : " ", count, unit);
  return text;
}

std::string AmountText(std::string_view itemId, int count) {
  return Item::IsUnlimited(itemId) ? DurationText(count) : CountText(count);
}
