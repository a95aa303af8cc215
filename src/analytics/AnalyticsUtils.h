#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/services/CloudService.h"

namespace analytics {

// The names and addresses that events travel by.
class AnalyticsUtils {
 public:
  // ASCII letters, digits and "_".
  static bool IsAlphanumericOrUnderscore(std::string_view text);
  // Each other character becomes one "_".
  static std::string Convert2AlphanumericOrUnderscore(std::string_view text);
  // At most `maxLength` UTF-16 units, with the suffix at the end of what was longer.
  static std::string TruncateText(std::string_view text, int maxLength, std::string_view suffix);

  // "?a=1&b=2". Neither way escapes anything. A query with a pair that is none, or twice the same key, gives none.
  static engine::TextPairs ConvertUriQuery2Dict(std::string_view query);
  static std::string ConvertDict2UriQuery(const engine::TextPairs& dict);
  // The address with these pairs in its query; a key that is there takes the new value.
  static std::string AddDict2Uri(std::string_view uri, const engine::TextPairs& dict);
  // The same with "e" for the event's name, and "v1", "v2" ... Throws when the address has an "e" already.
  static std::string AddEventQueries2Uri(std::string_view uri, const std::string& eventName,
                                         const std::vector<std::string>& values);
};

}  // namespace analytics
