#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Date.h"

namespace platform {

// Dates to text and back, for callers that cannot be failed. The clock's figures are taken as they are, in any zone.
class SafeConvertUtil {
 public:
  static constexpr std::string_view DATETIME_FORMAT = "yyyy-MM-dd HH:mm:ss";

  static std::string DateTimeToString(engine::Date date, std::string_view format = DATETIME_FORMAT);
  // The first day of all for a text that is no such date; that is logged as an error.
  static engine::Date StringToDateTime(std::string_view text, std::string_view format = DATETIME_FORMAT);
  // Nothing for a text that is no such date; that is logged as a warning.
  static std::optional<engine::Date> TryStringToDateTime(std::string_view text,
                                                         std::string_view format = DATETIME_FORMAT);
};

}  // namespace platform
using platform::SafeConvertUtil;
