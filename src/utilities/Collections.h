/*
 * Joins lists into text, splits text into parts and shuffles a copy of a list.
 */
#pragma once

#include <algorithm>
#include <ranges>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "foundation/Host.h"

namespace utility {

// "3|10|7"
template <std::ranges::range List, class Separator>
std::string Join(const List& list, Separator separator) {
  std::string joined;
  bool isFirst = true;
  for (const auto& element : list) {
    if (!std::exchange(isFirst, false)) joined += separator;
    // Numbers must become text first: adding the int 65 to a string would append the letter A.
    if constexpr (std::is_arithmetic_v<std::ranges::range_value_t<List>>)
      joined += std::to_string(element);
    else
      joined += element;
  }
  return joined;
}

// The other way; an empty text has no parts.
inline std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (bool goesOn = !text.empty(); goesOn;) {
    const std::size_t end = std::min(text.find(separator), text.size());
    parts.emplace_back(text.substr(0, end));
    // A separator at the very end still leaves one empty part to come, so "a|" gives "a" and "",
    // and "3||7" gives "3", "" and "7".
    goesOn = end < text.size();
    text.remove_prefix(goesOn ? end + 1 : end);
  }
  return parts;
}

template <class T>
std::vector<T> Shuffle(std::vector<T> list, engine::Random& random = World::Current().random) {
  // The list came by value, so the caller's own keeps its order.
  std::ranges::shuffle(list, random);
  return list;
}

}  // namespace utility
