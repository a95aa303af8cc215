#pragma once

#include <string>
#include <string_view>

// A count as players read it: "12,345".
std::string CountText(int count);
// "1h 30m"
std::string DurationText(int minutes);
// How much there is of an item: its count, or how long it stays unlimited.
std::string AmountText(std::string_view itemId, int count);
