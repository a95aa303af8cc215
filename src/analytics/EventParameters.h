#pragma once

#include <boost/describe.hpp>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/EnumName.h"
#include "engine/data/Json.h"
#include "engine/services/CloudService.h"
#include "foundation/Guard.h"

namespace analytics {

using platform::LogCaught;  // what fails here is an error

class IAnalyticsSender;
using engine::TextPairs;

// What an event tells: named values in their order, and values by position, which each sender names.
class EventParameters {
 public:
  using Dict = std::vector<std::pair<std::string, engine::Json>>;
  struct Data {
    Dict dict;
    std::vector<std::string> array;
    BOOST_DESCRIBE_CLASS(Data, (), (dict, array), (), ())
  };
  Data data;

  EventParameters() = default;
  // {{"level_name", "12"}, {"value", 3.5}}
  EventParameters(std::initializer_list<Dict::value_type> dict) { data.dict = dict; }
  explicit EventParameters(Data data) : data(std::move(data)) {}

  // Values by position. Numbers have a point in every language, truths are "True" and "False".
  template <class... T>
  static EventParameters CreateFromValues(const T&... values) {
    EventParameters parameters;
    parameters.data.array = {TextOf(values)...};
    return parameters;
  }
  static EventParameters CreateFromStringDict(const TextPairs& dict);
  // The values named "v1", "v2" ...
  static EventParameters CreateDictFromValues(const std::vector<std::string>& values);
  // The dictionary alone, or a record with members "dict" and "array". Nothing for a text that is neither.
  static std::optional<EventParameters> FromJson(std::string_view json);
  template <engine::Described Record>
  static EventParameters FromRecord(const Record& record) {
    EventParameters parameters;
    engine::FromJson(engine::ToJson(record), parameters.data.dict);
    return parameters;
  }

  // A name that is taken keeps its value, and the log tells.
  EventParameters& Add(std::string key, engine::Json value);
  EventParameters& AddDict(const Dict& dict);
  EventParameters& Remove(std::string_view key);
  // The event's own values win over them.
  EventParameters& AddUserProperties(const TextPairs& properties);
  // Names have letters, digits and "_" only. A name that this makes equal to another is lost, and the log tells.
  void SafeDictToAlphaNumericOrUnderscore();

  // All that one sender gets: the values by position too have names now. Throws when such a name is taken.
  EventParameters Build(const IAnalyticsSender& sender) const;

  bool Has(std::string_view key) const { return Find(key) != nullptr; }
  // Empty when there is none.
  std::string GetString(std::string_view key) const;
  TextPairs ToStringDictionary() const;
  // The dictionary.
  std::string ToJson() const { return engine::ToJsonText(data.dict); }
  // The dictionary as a record, or nothing when it holds none.
  template <engine::Described Record>
  std::optional<Record> DeserializeFromDict() const try {
    Record record;
    engine::FromJson(engine::ToJson(data.dict), record);
    return record;
  }
  FAILS_WITH(std::nullopt)

 private:
  template <class T>
  static std::string TextOf(const T& value) {
    if constexpr (std::is_convertible_v<T, std::string_view>)
      return std::string(std::string_view(value));
    else if constexpr (std::is_enum_v<T>)
      return engine::NameOf(value);
    else
      return engine::Json(value).AsText();
  }
  const engine::Json* Find(std::string_view key) const;
};

}  // namespace analytics
using analytics::EventParameters;
