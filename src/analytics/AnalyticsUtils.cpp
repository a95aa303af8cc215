/*
 * Helpers for names and addresses, working on text alone with no state of their own. The query
 * functions build on each other: AddEventQueries2Uri makes pairs and hands them to AddDict2Uri,
 * which parses the old query, merges and writes it back. The order of the pairs is kept
 * throughout.
 */
#include "analytics/AnalyticsUtils.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Text.h"

using engine::TextPairs;

namespace analytics {

// Spelled out as ASCII ranges, so the language of the device has no say in what counts as a
// letter.
static bool IsPlain(char c) {
  return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
}

bool AnalyticsUtils::IsAlphanumericOrUnderscore(std::string_view text) { return std::ranges::all_of(text, IsPlain); }

std::string AnalyticsUtils::Convert2AlphanumericOrUnderscore(std::string_view text) {
  std::string plain;
  for (const char c : text) {
    // Bytes of the form 10xxxxxx continue a UTF-8 character. "é" is C3 A9: C3 gives the "_", A9 is
    // skipped.
    const bool goesOn = (c & 0xC0) == 0x80;  // a character of several bytes is one
    if (!goesOn) plain += IsPlain(c) ? c : '_';
  }
  return plain;
}

std::string AnalyticsUtils::TruncateText(std::string_view text, int maxLength, std::string_view suffix) {
  const auto length = static_cast<std::size_t>(maxLength);
  if (engine::Utf16Length(text) <= length) return std::string(text);
  // The suffix counts towards the limit: with 10 units and "..." the first 7 units of the text
  // stay.
  return engine::CutUtf16(text, 0, length - engine::Utf16Length(suffix)).append(suffix);
}

static bool HasKey(const TextPairs& dict, std::string_view key) {
  return std::ranges::find(dict, key, &TextPairs::value_type::first) != dict.end();
}

TextPairs AnalyticsUtils::ConvertUriQuery2Dict(std::string_view query) {
  TextPairs dict;
  while (!query.empty()) {
    // Each round starts on a separator. "?a=1&b=2" loses "?", yields "a=1" and leaves "&b=2" for
    // the next round.
    query.remove_prefix(1);  // "?", then "&"
    const std::string_view pair = query.substr(0, query.find('&'));
    query.remove_prefix(pair.size());
    const std::size_t equals = pair.find('=');
    const std::string_view key = pair.substr(0, equals);
    if (equals == std::string_view::npos || HasKey(dict, key)) return {};
    const std::string_view value = pair.substr(equals + 1);
    // A second "=" ends the value: "a=1=2" gives "1".
    dict.emplace_back(key, value.substr(0, value.find('=')));
  }
  return dict;
}

std::string AnalyticsUtils::ConvertDict2UriQuery(const TextPairs& dict) {
  std::string query;
  for (const auto& [key, value] : dict) query.append(query.empty() ? "?" : "&").append(key).append("=").append(value);
  return query;
}

std::string AnalyticsUtils::AddDict2Uri(std::string_view uri, const TextPairs& dict) {
  // The fragment is set aside here and put back last: "page?a=1#top" with a=2 and b=3 becomes
  // "page?a=2&b=3#top".
  const std::string_view address = uri.substr(0, uri.find('#'));
  const std::string_view base = address.substr(0, address.find('?'));
  TextPairs query = ConvertUriQuery2Dict(address.substr(base.size()));
  for (const auto& [key, value] : dict) {
    const auto known = std::ranges::find(query, key, &TextPairs::value_type::first);
    if (known == query.end())
      query.emplace_back(key, value);
    else
      known->second = value;
  }
  return std::string(base).append(ConvertDict2UriQuery(query)).append(uri.substr(address.size()));
}

std::string AnalyticsUtils::AddEventQueries2Uri(std::string_view uri, const std::string& eventName,
                                                const std::vector<std::string>& values) {
  const std::string_view address = uri.substr(0, uri.find('#'));
  // Without a "?" find gives npos, which substr would throw on; min turns it into an empty query.
  // The check comes first because AddDict2Uri would overwrite an "e" silently.
  if (HasKey(ConvertUriQuery2Dict(address.substr(std::min(address.find('?'), address.size()))), "e"))
    throw std::invalid_argument("the address names an event already");
  TextPairs pairs{{"e", eventName}};
  for (std::size_t i = 0; i < values.size(); ++i) pairs.emplace_back("v" + std::to_string(i + 1), values[i]);
  return AddDict2Uri(uri, pairs);
}

}  // namespace analytics
