/*
 * Answers questions about ranges with standard algorithms and leaves the given range unchanged.
 * Larger questions are put together from smaller ones: Union from Concat and Distinct, Intersect
 * and Except from Where and Contains, Last from First on the reversed range. Where a function ends
 * in FAILS_WITH, its argument is what the caller gets after an exception. Comparing for equality
 * is by ==, one element after the other, so the set-like questions slow down with the product of
 * both lengths.
 */
#pragma once

#include <algorithm>
#include <concepts>
#include <functional>
#include <limits>
#include <numeric>
#include <ranges>
#include <vector>

#include "foundation/Guard.h"
#include "foundation/Host.h"

// Questions to lists in one line. Any range will do; lists come back as new ones, elements by value. A question that
// has no answer (the greatest of nothing, a test that throws) writes a warning and gives the empty value.
namespace OptLinq {

enum class ORDER : int { ASC, DESC };

template <class List>
using ElementOf = std::ranges::range_value_t<List>;
template <class List>
using ListOf = std::vector<ElementOf<List>>;
// Decayed, so that a function that returns a reference still gives values that a vector can hold.
template <class List, class Function>
using ResultOf = std::decay_t<std::invoke_result_t<Function, std::ranges::range_reference_t<const List>>>;
// Keeps Max and Min without a function to types for which numeric_limits has a meaningful starting
// value.
template <class T>
concept Number = std::is_arithmetic_v<T>;

// ---- lists ----

template <std::ranges::range List>
ListOf<List> ToList(const List& list) {
  return {std::ranges::begin(list), std::ranges::end(list)};
}

template <std::ranges::range List, std::ranges::range Other>
ListOf<List> Concat(const List& list, const Other& list2) {
  // The first list decides the element type; elements of the second are converted to it.
  ListOf<List> result = ToList(list);
  result.insert(result.end(), std::ranges::begin(list2), std::ranges::end(list2));
  return result;
}

template <std::ranges::range List, class Test>
ListOf<List> Where(const List& list, Test func) try {
  ListOf<List> result;
  // If the test throws halfway, the elements found so far are dropped and the answer is an empty
  // list.
  std::ranges::copy_if(list, std::back_inserter(result), func);
  return result;
}
FAILS_WITH({})

template <std::ranges::range List, class Function>
std::vector<ResultOf<List, Function>> Select(const List& list, Function func) try {
  std::vector<ResultOf<List, Function>> result;
  std::ranges::transform(list, std::back_inserter(result), func);
  return result;
}
FAILS_WITH({})

template <std::ranges::range List, class Function = std::identity>
std::vector<ResultOf<ElementOf<List>, Function>> SelectMany(const List& list, Function func = {}) try {
  std::vector<ResultOf<ElementOf<List>, Function>> result;
  // Takes away one level of nesting: {{1, 2}, {3}} becomes {1, 2, 3}. Inner lists that are empty
  // leave no trace.
  for (const auto& inner : list) std::ranges::transform(inner, std::back_inserter(result), func);
  return result;
}
FAILS_WITH({})

template <std::ranges::range List>
bool Contains(const List& list, const ElementOf<List>& item) {
  return std::ranges::find(list, item) != std::ranges::end(list);
}

// Each value once, where it first stood.
template <std::ranges::range List>
ListOf<List> Distinct(const List& list) {
  ListOf<List> result;
  // Searches the result rather than a set, so elements need neither an order nor a hash. {3, 1, 3}
  // gives {3, 1}.
  for (const auto& element : list)
    if (!Contains(result, element)) result.push_back(element);
  return result;
}

template <std::ranges::range List, std::ranges::range Other>
ListOf<List> Union(const List& list, const Other& list2) {
  return Distinct(Concat(list, list2));
}

// What the second list holds as well, or does not; repeats stay.
template <std::ranges::range List, std::ranges::range Other>
ListOf<List> Intersect(const List& list, const Other& list2) {
  // {1, 1, 2} with {1} gives {1, 1}; Except gives {2}.
  return Where(list, [&](const auto& element) { return Contains(list2, element); });
}
template <std::ranges::range List, std::ranges::range Other>
ListOf<List> Except(const List& list, const Other& list2) {
  return Where(list, [&](const auto& element) { return !Contains(list2, element); });
}

template <std::ranges::range List>
ListOf<List> Reverse(const List& list) {
  return {std::ranges::rbegin(list), std::ranges::rend(list)};
}

// The first `index` elements, or those after them.
template <std::ranges::range List>
ListOf<List> Take(const List& list, int index) {
  ListOf<List> result;
  // A negative count is raised to 0, because the view requires one that is not negative. A count
  // beyond the end gives the whole list.
  std::ranges::copy(list | std::views::take(std::max(index, 0)), std::back_inserter(result));
  return result;
}
template <std::ranges::range List>
ListOf<List> Skip(const List& list, int index) {
  ListOf<List> result;
  // Complements Take: for {5, 6, 7} and 2, Take gives {5, 6} and this gives {7}. Past the end
  // nothing is left.
  std::ranges::copy(list | std::views::drop(std::max(index, 0)), std::back_inserter(result));
  return result;
}

// By value or by what `func` makes of it; equals stay in their order.
template <std::ranges::range List, class Function = std::identity>
ListOf<List> OrderBy(const List& list, Function func = {}, ORDER order = ORDER::ASC) try {
  ListOf<List> result = ToList(list);
  // Descending sorts with the opposite comparison instead of reversing an ascending result, which
  // would turn equals round as well.
  if (order == ORDER::ASC)
    std::ranges::stable_sort(result, std::less(), func);
  else
    std::ranges::stable_sort(result, std::greater(), func);
  return result;
}
FAILS_WITH({})

// ---- one of them ----

template <std::ranges::range List, class Test>
ElementOf<List> First(const List& list, Test func) try {
  const auto found = std::ranges::find_if(list, func);
  // No match gives the empty value without a warning. A caller cannot tell it from a found element
  // that equals the empty value.
  return found == std::ranges::end(list) ? ElementOf<List>{} : *found;
}
FAILS_WITH({})
template <std::ranges::range List>
ElementOf<List> First(const List& list) {
  return First(list, [](const auto&) { return true; });
}

template <std::ranges::range List, class Test>
ElementOf<List> Last(const List& list, Test func) {
  // Walks from the back and stops at the first match, so the range must allow walking backwards.
  return First(std::views::reverse(list), func);
}
template <std::ranges::range List>
ElementOf<List> Last(const List& list) {
  return First(std::views::reverse(list));
}

template <std::ranges::range List>
int GetIndex(const List& list, const ElementOf<List>& item) {
  const auto found = std::ranges::find(list, item);
  // The distance is a subtraction of iterators, so the list needs random access. Of equal elements
  // the first one's place is given.
  return found == std::ranges::end(list) ? -1 : static_cast<int>(found - std::ranges::begin(list));
}

// The neighbours of an element. Nothing follows the last; an element that is not there is followed by the first.
template <class T>
T NextOf(const std::vector<T>& list, const T& t) {
  // The -1 of a missing element becomes 0, the first place. The last element gives the size, which
  // the next line turns into the empty value.
  const std::size_t next = GetIndex(list, t) + 1;
  return next < list.size() ? list[next] : T{};
}
template <class T>
T PrevOf(const std::vector<T>& list, const T& t) try {
  const int index = GetIndex(list, t);
  // The first element has no predecessor and gives the empty value unsaid. A missing one asks for
  // place -2, which as an unsigned number lies far past the end, so `at` throws and FAILS_WITH
  // answers.
  return index == 0 ? T{} : list.at(index - 1);
}
FAILS_WITH({})

template <class T>
T PickRandom(const std::vector<T>& list) try {
  // `at` checks the place, so an empty list throws whatever number comes out, and the empty value
  // is returned.
  return list.at(World::Current().random.Range(0, static_cast<int>(list.size())));
}
FAILS_WITH({})

// The element for which `func` gives most or least, the earliest of equals.
template <std::ranges::range List, class Function>
ElementOf<List> Max(const List& list, Function func) try {
  // For an empty list max_element would give the end, which must not be dereferenced.
  if (std::ranges::empty(list)) throw std::out_of_range("the greatest of an empty list");
  return *std::ranges::max_element(list, {}, func);
}
FAILS_WITH({})
template <std::ranges::range List, class Function>
ElementOf<List> Min(const List& list, Function func) try {
  if (std::ranges::empty(list)) throw std::out_of_range("the least of an empty list");
  return *std::ranges::min_element(list, {}, func);
}
FAILS_WITH({})

template <std::ranges::range List, class Function>
ElementOf<List> Aggregate(const List& list, Function func) try {
  if (std::ranges::empty(list)) throw std::out_of_range("the aggregate of an empty list");
  // The first element is the starting value and `func` joins in from the second: subtracting over
  // {1, 2, 3} gives (1 - 2) - 3 = -4. A single element comes back without a call.
  return std::accumulate(std::next(std::ranges::begin(list)), std::ranges::end(list), First(list), func);
}
FAILS_WITH({})

// ---- tests and numbers ----

template <std::ranges::range List, class Test>
bool All(const List& list, Test func) try {
  // True for an empty list, where Any is false. A test that throws makes both false, so false here
  // need not mean that an element failed the test.
  return std::ranges::all_of(list, func);
}
FAILS_WITH(false)
template <std::ranges::range List, class Test>
bool Any(const List& list, Test func) try {
  return std::ranges::any_of(list, func);
}
FAILS_WITH(false)

// The same values, whatever their order and number.
template <std::ranges::range List, std::ranges::range Other>
bool IsSame(const List& list1, const Other& list2) {
  // Both directions are needed: {1} has nothing that {1, 2} lacks, but not the reverse. {1, 1, 2}
  // and {2, 1} are the same.
  return Except(list1, list2).empty() && Except(list2, list1).empty();
}
// Of lists, at each place.
template <class T>
bool IsSame(const std::vector<std::vector<T>>& list1, const std::vector<std::vector<T>>& list2) {
  // The outer order and length count, the inner ones do not: {{1, 2}, {3}} matches {{2, 1}, {3}}
  // but not {{3}, {1, 2}}.
  return std::ranges::equal(list1, list2, [](const auto& a, const auto& b) { return IsSame(a, b); });
}

template <std::ranges::range List, class Function>
int ForEach(const List& list, Function func) try {
  // The first exception ends the walk and gives Fail; what was done to earlier elements stays
  // done.
  for (auto&& element : list) func(element);
  return Success;
}
FAILS_WITH(Fail)

template <std::ranges::range List, class Function = std::identity>
auto Sum(const List& list, Function func = {}) {
  // Adds up in the type that `func` gives, so a sum of int values must fit into an int.
  ResultOf<List, Function> sum{};
  for (const auto& element : list) sum += std::invoke(func, element);
  return sum;
}
template <std::ranges::range List, class Function = std::identity>
float Average(const List& list, Function func = {}) {
  // Both sides become float before the division, so {1, 2} gives 1.5 and not 1. An empty list
  // gives 0 and is never divided by.
  return std::ranges::empty(list) ? 0
                                  : static_cast<float>(Sum(list, func)) / static_cast<float>(std::ranges::size(list));
}

// The greatest number; the least there is when the list is empty.
template <std::ranges::range List>
  requires Number<ElementOf<List>>
ElementOf<List> Max(const List& list) {
  // Starts from lowest() because min() of a floating type is its smallest positive number, which
  // would beat all negative ones. A NaN loses each comparison and is passed over.
  return std::accumulate(std::ranges::begin(list), std::ranges::end(list),
                         std::numeric_limits<ElementOf<List>>::lowest(),
                         [](auto best, auto value) { return value > best ? value : best; });
}
template <std::ranges::range List>
  requires Number<ElementOf<List>>
ElementOf<List> Min(const List& list) {
  // Starts from the type's greatest value, which is therefore the answer for an empty list.
  return std::accumulate(std::ranges::begin(list), std::ranges::end(list), std::numeric_limits<ElementOf<List>>::max(),
                         [](auto best, auto value) { return value < best ? value : best; });
}

}  // namespace OptLinq
