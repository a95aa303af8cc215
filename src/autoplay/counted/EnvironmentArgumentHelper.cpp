/*
 * Turns name=value words into a map and offers them to the registered handlers. Names are put in
 * small letters both when stored and when looked up, so RunGroup and rungroup are the same; of a
 * repeated name the last value stays.
 */
#include "autoplay/counted/EnvironmentArgumentHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/data/Text.h"
#include "utilities/Collections.h"

EnvironmentArguments::EnvironmentArguments(const std::vector<std::string>& words) {
  for (const std::string& word : words) {
    const std::vector<std::string> parts = utility::Split(word, '=');
    if (!parts.empty()) values_[engine::LowerCase(parts[0])] = parts.size() > 1 ? parts[1] : "";
  }
}

bool EnvironmentArguments::Has(const std::string& name) const { return values_.contains(engine::LowerCase(name)); }

std::string EnvironmentArguments::Get(const std::string& name, const std::string& otherwise) const {
  const auto value = values_.find(engine::LowerCase(name));
  return value == values_.end() ? otherwise : value->second;
}

double EnvironmentArguments::Number(const std::string& name, double otherwise) const {
  constexpr double most = 1'000'000;
  if (!Has(name)) return otherwise;
  const auto number = engine::ParseNumber(Get(name));
  // Written as a negation so that NaN, for which each comparison is false, is refused as well.
  if (!number || !(std::abs(*number) <= most))
    throw std::runtime_error(fmt::format("{}={} makes no sense", name, Get(name)));
  return *number;
}

bool EnvironmentArgumentHelper::HasValidHandler() const {
  return std::ranges::any_of(handlers_, [this](const auto& handler) { return handler->IsValidArgument(arguments_); });
}

void EnvironmentArgumentHelper::ActivateHandler() {
  // Each handler that accepts the arguments acts, in the order they were added; a match does not
  // end the search.
  for (const auto& handler : handlers_)
    if (handler->IsValidArgument(arguments_)) handler->Activate(arguments_);
}
