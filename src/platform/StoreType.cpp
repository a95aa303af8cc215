/*
 * Translates between store types and their two names through one table, in which the number of a
 * store type is the index of its row. Both searches share Find, which gets the column as a pointer
 * to member.
 */
#include "platform/StoreType.h"

#include <strings.h>

#include <array>
#include <string>

#include "foundation/Assertion.h"

namespace platform {

namespace {

struct Names {
  std::string_view label, abbr;
};
// The rows must stand in the order of the enum: AmazonStore is 3, so row 3 holds its names.
constexpr std::array<Names, 8> names{{{"none", "none"},
                                      {"ios", "ap"},
                                      {"android", "go"},
                                      {"amazon", "am"},
                                      {"macosx", "ma"},
                                      {"windows", "ms"},
                                      {"windowsstandalone", "windowsstandalone"},
                                      {"linux", "linux"}}};

Names NamesOf(StoreType storeType) {
  const auto place = static_cast<std::size_t>(storeType);
  // A negative number becomes a huge index and so gets the two empty names as well.
  return place < names.size() ? names[place] : Names{};
}

StoreType Find(std::string_view name, std::string_view Names::* kind, const char* kindName) {
  // The lengths must agree first, or "mac" would pass for "macosx". An empty text matches no row,
  // while "none" is found without an error.
  for (std::size_t i = 0; i < names.size(); ++i)
    if ((names[i].*kind).size() == name.size() && strncasecmp((names[i].*kind).data(), name.data(), name.size()) == 0)
      return static_cast<StoreType>(i);
  Assertion::Check(false, std::string("Unknown ") + kindName + ": " + std::string(name) +
                              ". It may perform actions that are not appropriate for the current store");
  return StoreType::None;
}

}  // namespace

std::string_view StoreTypeExtensions::ToLabel(StoreType storeType) { return NamesOf(storeType).label; }
std::string_view StoreTypeExtensions::ToAbbr(StoreType storeType) { return NamesOf(storeType).abbr; }
StoreType StoreTypeExtensions::FromLabel(std::string_view label) { return Find(label, &Names::label, "StoreLabel"); }
StoreType StoreTypeExtensions::FromAbbr(std::string_view abbr) { return Find(abbr, &Names::abbr, "StoreAbbr"); }

}  // namespace platform
