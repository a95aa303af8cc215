/*
 * Cuts the text at each bar and adds up the parts that have a name, a colon and a number above 0.
 */
#include "events/team/ReadGoods.h"

#include <algorithm>

#include "engine/data/Text.h"

Goods ReadGoods(const std::string& text) {
  Goods goods;
  std::string_view rest = text;
  while (!rest.empty()) {
    const std::string_view part = rest.substr(0, rest.find('|'));
    // The last part has no bar behind it, so one character more than is left would be taken.
    rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    const std::size_t colon = part.find(':');
    const auto count = colon == part.npos ? std::nullopt : engine::ParseInt(part.substr(colon + 1));
    if (count && *count > 0) AddGoods(goods, {{std::string(part.substr(0, colon)), *count}});
  }
  return goods;
}
