#pragma once

#include <concepts>
#include <functional>
#include <type_traits>
#include <vector>

#include "foundation/Guard.h"

// Questions to whatever tools and services are given: whether it is there, and what is the most or least of it.
class MobileInspectorExtension {
 public:
  // A plain value is always there, a reference or callback only when it leads somewhere.
  template <class T>
  static bool IsNotNull(const T& target) {
    if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || !std::constructible_from<bool, const T&>)
      return true;
    else
      return bool(target);
  }
  template <class T>
  static bool IsNull(const T& target) {
    return !IsNotNull(target);
  }
  template <class T>
  static bool IsNullOrEmpty(const std::vector<T>& list) {
    return list.empty();
  }

  // The earliest of equals; the empty value for an empty list.
  template <class T>
  static T ChooseMax(const std::vector<T>& list) {
    return ChooseMaxByFunc(list, std::identity());
  }
  template <class T>
  static T ChooseMin(const std::vector<T>& list) {
    return ChooseMinByFunc(list, std::identity());
  }
  // What the function makes of the elements.
  template <class T, class Function>
  static auto ChooseMaxByFunc(const std::vector<T>& list, Function func) {
    return Choose(list, func, [](const auto& value, const auto& best) { return best < value; });
  }
  template <class T, class Function>
  static auto ChooseMinByFunc(const std::vector<T>& list, Function func) {
    return Choose(list, func, [](const auto& value, const auto& best) { return value < best; });
  }

 private:
  template <class T, class Function, class IsBetter>
  static std::decay_t<std::invoke_result_t<Function, const T&>> Choose(const std::vector<T>& list, Function func,
                                                                       IsBetter isBetter) try {
    if (list.empty()) return {};
    auto best = std::invoke(func, list.front());
    for (const T& element : list)
      if (auto value = std::invoke(func, element); isBetter(value, best)) best = std::move(value);
    return best;
  }
  FAILS_WITH({})
};
