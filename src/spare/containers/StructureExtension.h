#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <vector>

#include "foundation/Guard.h"
#include "spare/containers/MobileInspectorExtension.h"

// Chores with lists and tables, for services that name them so. A table is a list of its rows.
class StructureExtension {
 public:
  template <class T>
  static void AddItemIfNotContains(std::vector<T>& list, const T& item) {
    if (std::ranges::find(list, item) == list.end()) list.push_back(item);
  }
  template <class T>
  static void AddRangeIfNotContains(std::vector<T>& list, const std::vector<T>& sublist) {
    for (const T& item : std::vector(sublist)) AddItemIfNotContains(list, item);
  }

  template <class T>
  static std::vector<T> Clone(const std::vector<T>& list) {
    return list;
  }
  template <class T>
  static std::vector<T> ConvertQueueToList(const std::deque<T>& queue) {
    return {queue.begin(), queue.end()};
  }
  // The same elements in the same order.
  template <class T>
  static bool IsSameList(const std::vector<T>& list, const std::vector<T>& target) {
    return list == target;
  }

  template <class T>
  static std::vector<std::vector<T>> Copy(const std::vector<std::vector<T>>& table) {
    return table;
  }
  // Row by row, without the places where nothing is; an action that throws ends it.
  template <class T, class Action>
  static void ForEach2D(const std::vector<std::vector<T>>& table, Action action) try {
    for (const std::vector<T>& row : table)
      for (const T& element : row)
        if (MobileInspectorExtension::IsNotNull(element)) action(element);
  }
  FAILS_WITH()
  // The last that passes, or the empty value.
  template <class T, class Test>
  static T Find2D(const std::vector<std::vector<T>>& table, Test test) {
    T found{};
    ForEach2D(table, [&](const T& element) {
      if (test(element)) found = element;
    });
    return found;
  }
};
