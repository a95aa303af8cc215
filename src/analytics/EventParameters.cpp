/*
 * Builds and reshapes what an event carries. Values enter by name or by position, and Build turns
 * both into one dictionary in the way a given sender names them. Names are kept unique by looking
 * before adding, and the order of entry is preserved except where a name has to be rewritten.
 */
#include "analytics/EventParameters.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "analytics/AnalyticsSender.h"
#include "analytics/AnalyticsUtils.h"
#include "foundation/TSNLogger.h"
#include "net/JsonValidator.h"

using engine::Json;

namespace analytics {

EventParameters EventParameters::CreateFromStringDict(const TextPairs& dict) {
  EventParameters parameters;
  for (const auto& [key, value] : dict) parameters.Add(key, value);
  return parameters;
}

// Skips the check in Add, as numbered names in an empty dictionary can't clash.
EventParameters EventParameters::CreateDictFromValues(const std::vector<std::string>& values) {
  EventParameters parameters;
  for (std::size_t i = 0; i < values.size(); ++i)
    parameters.data.dict.emplace_back("v" + std::to_string(i + 1), values[i]);
  return parameters;
}

std::optional<EventParameters> EventParameters::FromJson(std::string_view text) try {
  if (!JsonValidator::Validate(text)) throw std::invalid_argument("parameters that are no JSON");
  const Json json = Json::Parse(text);
  EventParameters parameters;
  // A member "dict" marks the full record; without one the whole object is taken as the
  // dictionary.
  if (json.Find("dict"))
    engine::FromJson(json, parameters.data);
  else
    engine::FromJson(json, parameters.data.dict);
  return parameters;
}
// Whatever is thrown above, by the check or by the conversion, ends here as no value.
FAILS_WITH(std::nullopt)

EventParameters& EventParameters::Add(std::string key, Json value) {
  if (Has(key))
    TSNLogger::LogError(fmt::format("the event has a parameter {} already", key));
  else
    data.dict.emplace_back(std::move(key), std::move(value));
  return *this;
}

EventParameters& EventParameters::AddDict(const Dict& dict) {
  for (const auto& [key, value] : dict) Add(key, value);
  return *this;
}

EventParameters& EventParameters::Remove(std::string_view key) {
  std::erase_if(data.dict, [key](const auto& entry) { return entry.first == key; });
  return *this;
}

EventParameters& EventParameters::AddUserProperties(const TextPairs& properties) {
  // A clash is a mere warning here, not an error as in Add. The message says that the key exists
  // and its old value is kept.
  for (const auto& [key, value] : properties)
    if (Has(key))
      TSNLogger::LogWarning(fmt::format("UserProperty Key {}가 이미 존재합니다. 기존에 값을 유지합니다.", key));
    else
      data.dict.emplace_back(key, value);
  return *this;
}

void EventParameters::SafeDictToAlphaNumericOrUnderscore() {
  const auto isSafe = [](const auto& entry) { return AnalyticsUtils::IsAlphanumericOrUnderscore(entry.first); };
  if (std::ranges::all_of(data.dict, isSafe)) return;
  // Runs over a copy, since Remove and Add change the dictionary. A renamed entry moves to the
  // end: "a-b", "c" becomes "c", "a_b".
  for (const auto& [key, value] : Dict(data.dict)) {
    if (AnalyticsUtils::IsAlphanumericOrUnderscore(key)) continue;
    Remove(key);
    Add(AnalyticsUtils::Convert2AlphanumericOrUnderscore(key), value);
  }
}

EventParameters EventParameters::Build(const IAnalyticsSender& sender) const {
  // Starts from a copy of the named values, so the same event can be built for several senders,
  // each with its own names for the array.
  EventParameters built(Data{data.dict, {}});
  for (auto& [key, value] : sender.MakeParamsFromValues(data.array).data.dict) {
    if (built.Has(key)) throw std::invalid_argument("the event has a parameter " + key + " already");
    built.data.dict.emplace_back(std::move(key), std::move(value));
  }
  return built;
}

std::string EventParameters::GetString(std::string_view key) const {
  const Json* value = Find(key);
  return value ? value->AsText() : std::string();
}

TextPairs EventParameters::ToStringDictionary() const {
  TextPairs texts;
  for (const auto& [key, value] : data.dict) texts.emplace_back(key, value.AsText());
  return texts;
}

// The pointer leads into the dictionary and holds until the next change to it.
const Json* EventParameters::Find(std::string_view key) const {
  const auto found = std::ranges::find(data.dict, key, &Dict::value_type::first);
  return found == data.dict.end() ? nullptr : &found->second;
}

}  // namespace analytics
