/*
 * Turns dates into text and back, with a fallback value in place of an exception.
 */
#include "platform/SafeConvertUtil.h"

#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

namespace platform {

std::string SafeConvertUtil::DateTimeToString(engine::Date date, std::string_view format) try {
  return date.Text(format);
}
FAILS_WITH({})

engine::Date SafeConvertUtil::StringToDateTime(std::string_view text, std::string_view format) try {
  const auto date = engine::Date::Parse(text, format);
  // Parse answers a bad text with an empty optional; throwing sends it down the same way as any
  // other failure, through the handler that ends the function.
  if (!date) throw std::invalid_argument("'" + std::string(text) + "' is no date of the form " + std::string(format));
  return *date;
}
FAILS_WITH({})

std::optional<engine::Date> SafeConvertUtil::TryStringToDateTime(std::string_view text, std::string_view format) {
  const auto date = engine::Date::Parse(text, format);
  if (!date) TSNLogger::LogWarning("SafeConvertUtil.TryStringToDateTime parse Error : " + std::string(text));
  return date;
}

}  // namespace platform
