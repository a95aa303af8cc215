#pragma once

#include <array>
#include <boost/describe.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Coroutine.h"
#include "spare/containers/OptLinq.h"
#include "utilities/Collections.h"

// More questions to lists. Like those of OptLinq they give a warning and the empty value when there is no answer,
// unless their comment says otherwise.
namespace utility {

using OptLinq::ElementOf;
using OptLinq::ListOf;

// Some elements in random order, or all when there are no more. An empty list throws.
template <std::ranges::range List>
ListOf<List> PickRandom(const List& list, int count) {
  if (std::ranges::empty(list)) throw std::invalid_argument("리스트가 null이거나 인자가 없습니다.");
  return OptLinq::Take(Shuffle(OptLinq::ToList(list)), count);
}
// An empty list gives the empty value, unsaid.
template <class T>
T PickRandomOrDefault(const std::vector<T>& list) {
  return list.empty() ? T{} : OptLinq::PickRandom(list);
}

// Whether each element of the second list is in the first, or the other way round.
template <std::ranges::range List, std::ranges::range Other>
bool ContainsRange(const List& list, const Other& other) {
  return OptLinq::Except(other, list).empty();
}
template <std::ranges::range List, std::ranges::range Other>
bool IsSubsetOf(const List& list, const Other& other) {
  return ContainsRange(other, list);
}

// ---- the neighbours of an element ----

enum class AtTheEnd { Nothing, GoRound };

template <class T>
T Neighbour(const std::vector<T>& list, const T& item, int step, AtTheEnd atTheEnd) try {
  const int index = OptLinq::GetIndex(list, item), count = static_cast<int>(list.size());
  if (index < 0) throw std::invalid_argument("포함된 아이템이 아닙니다.");
  const int next = index + step;
  if (next >= 0 && next < count) return list[next];
  return atTheEnd == AtTheEnd::GoRound ? list[(next + count) % count] : T{};
}
FAILS_WITH({})

template <class T>
T NextOrDefault(const std::vector<T>& list, const T& item) {
  return Neighbour(list, item, 1, AtTheEnd::Nothing);
}
template <class T>
T NextOrFirst(const std::vector<T>& list, const T& item) {
  return Neighbour(list, item, 1, AtTheEnd::GoRound);
}
template <class T>
T PrevOrDefault(const std::vector<T>& list, const T& item) {
  return Neighbour(list, item, -1, AtTheEnd::Nothing);
}
template <class T>
T PrevOrLast(const std::vector<T>& list, const T& item) {
  return Neighbour(list, item, -1, AtTheEnd::GoRound);
}

// The same among the values of a described enumeration. What is none of them is followed by the first.
template <class Enum>
std::vector<Enum> ValuesOf() {
  std::vector<Enum> values;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
      [&](auto declared) { values.push_back(declared.value); });
  return values;
}
template <class Enum>
  requires std::is_enum_v<Enum>
Enum NextOrFirst(Enum value) {
  const std::vector<Enum> values = ValuesOf<Enum>();
  return values[(OptLinq::GetIndex(values, value) + 1) % values.size()];
}
template <class Enum>
  requires std::is_enum_v<Enum>
Enum PrevOrLast(Enum value) {
  return PrevOrLast(ValuesOf<Enum>(), value);
}

// ---- sequences that are made while they are walked ----

// Pass after pass, until the test answers true before an element comes out. An empty list ends at once.
template <class T>
engine::Steps<T> RepeatUntil(std::vector<T> list, std::function<bool()> test) {
  while (!list.empty())
    for (const T& element : list) {
      if (test()) co_return;
      co_yield element;
    }
}
template <class T>
engine::Steps<T> RepeatWhile(std::vector<T> list, std::function<bool()> test) {
  return RepeatUntil(std::move(list), [test = std::move(test)] { return !test(); });
}
template <class T>
engine::Steps<T> RepeatInfinitely(std::vector<T> list) {
  return RepeatUntil(std::move(list), [] { return false; });
}

// Every order of the elements: those that change least at the front come first. Equal elements give equal orders.
template <class T>
engine::Steps<std::vector<T>> GetPermutations(std::vector<T> list, std::size_t start = 0) {
  if (list.size() == start + 1) co_yield list;
  for (std::size_t i = start; i < list.size() && start + 1 < list.size(); ++i) {
    std::swap(list[start], list[i]);
    for (auto inner = GetPermutations(list, start + 1); inner.Next();) co_yield inner.Value();
    std::swap(list[start], list[i]);
  }
}

}  // namespace utility
