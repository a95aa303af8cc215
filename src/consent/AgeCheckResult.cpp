/*
 * Turns restriction flags and check results into text for the log, and finds the law that applies
 * in a country.
 */
#include "consent/AgeCheckResult.h"
#include "engine/data/EnumName.h"
#include "engine/data/Text.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <boost/mp11/algorithm.hpp>
#include <utility>

namespace AgeSignals {

std::string NameOf(Restrictions restrictions) {
  std::string names;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<Restrictions>>([&](auto flag) {
    // None has no bit to share, so the loop passes over it and an empty list becomes "None" below.
    // A value of 5 is 1 + 4 and gives "TargetedAds, Chat".
    if (Share(restrictions, flag.value)) names += (names.empty() ? "" : ", ") + std::string(flag.name);
  });
  return names.empty() ? "None" : names;
}

static constexpr int ofAge = 18;
static constexpr std::array<std::pair<std::string_view, StoreApiLaw>, 2> laws = {
    {{"BR", {RestrictionPresets::BrazilEca, ofAge}}, {"US", {RestrictionPresets::Texas, ofAge}}}};

const StoreApiLaw* RestrictionPresets::LawOf(std::string_view country) {
  const auto found =
      std::ranges::find_if(laws, [&](const auto& law) { return engine::IsSameWord(law.first, country); });
  // The pointer leads into the static table, so it stays valid and the caller does not own it.
  return found == laws.end() ? nullptr : &found->second;
}

std::string AgeCheckResult::ToString() const {
  return fmt::format("AgeCheckResult(IsCompleted={}, IsMinor={}, Restrictions={}, SignificantChange={})", IsCompleted,
                     IsMinor, NameOf(Restrictions), engine::NameOf(SignificantChange));
}

}  // namespace AgeSignals
