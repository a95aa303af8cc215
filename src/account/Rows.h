#pragma once

#include <exception>
#include <optional>
#include <vector>

#include "engine/data/Json.h"
#include "foundation/TSNLogger.h"

// A list in a service's answer whose rows are read each for itself: one that cannot be read is left out, with a
// warning. Where a row's place says something, it is a list of optional ones, and the place stays empty.
template <class T>
struct Rows : std::vector<T> {
  using std::vector<T>::vector;

  void FromJson(const engine::Json& json) {
    this->clear();
    if (json.IsNull()) return;
    this->reserve(json.AsList().size());
    for (const engine::Json& element : json.AsList()) try {
        if constexpr (!keepsPlaces)
          if (element.IsNull()) throw engine::JsonMappingError(element.Line(), "", "there is nothing");
        T row{};
        engine::FromJson(element, row);
        this->push_back(std::move(row));
      } catch (const std::exception& error) {
        TSNLogger::LogWarning("A row is no such record: " + engine::KindAndPlaceOf(error));
        if constexpr (keepsPlaces) this->push_back(std::nullopt);
      }
  }

 private:
  static constexpr bool keepsPlaces = std::is_constructible_v<T, std::nullopt_t>;
};
