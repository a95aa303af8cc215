#pragma once

#include <exception>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/data/Json.h"
#include "foundation/TSNLogger.h"

// A list in a service's answer whose rows are read each for itself: one that cannot be read is left out, with a
// warning. Where a row's place says something, it is a list of optional ones, and the place stays empty. A list of
// pairs is an object that keeps its order.
template <class T>
struct Rows : std::vector<T> {
  using std::vector<T>::vector;

  void FromJson(const engine::Json& json) {
    this->clear();
    if (json.IsNull()) return;
    if constexpr (isObject) {
      for (const auto& [name, value] : json.AsObject()) {
        T row{name, {}};
        if (Read(value, row.second)) this->push_back(std::move(row));
      }
    } else {
      for (const engine::Json& value : json.AsList())
        if (T row{}; Read(value, row) || keepsPlaces) this->push_back(std::move(row));
    }
  }

 private:
  static constexpr bool keepsPlaces = std::is_constructible_v<T, std::nullopt_t>;
  static constexpr bool isObject = engine::json::IsPair<T>::value;

  // The row is empty if it fails.
  template <class Row>
  static bool Read(const engine::Json& json, Row& row) try {
    if (json.IsNull() && !keepsPlaces) throw engine::JsonMappingError(json.Line(), "", "there is nothing");
    engine::FromJson(json, row);
    return true;
  } catch (const std::exception& error) {
    TSNLogger::LogWarning("A row is no such record: " + engine::KindAndPlaceOf(error));
    row = {};
    return false;
  }
};
