#pragma once

#include "engine/data/Date.h"

// The patterns of dates and time spans, letter by letter; the rest of the house uses the methods of Date and TimeSpan.
namespace engine {

std::string DateText(Date date, std::string_view pattern);
// A text that names its zone ("K") gives UTC.
std::optional<Date> ParseDate(std::string_view text, std::string_view pattern);

std::string SpanText(TimeSpan span, std::string_view pattern);

}  // namespace engine
