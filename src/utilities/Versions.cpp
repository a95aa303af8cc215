#include "utilities/Versions.h"

#include <fmt/format.h>

#include <regex>
#include <stdexcept>
#include <tuple>

#include "foundation/Guard.h"

namespace utility {

SemanticVersion::SemanticVersion(std::string versionString) : text_(std::move(versionString)) {
  static const std::regex numbers(R"((\d+)\.(\d+)\.(\d+))");
  std::smatch found;
  if (!std::regex_search(text_, found, numbers))
    throw std::invalid_argument("Version string is not semVer format! " + text_);
  major = std::stoi(found[1]);
  minor = std::stoi(found[2]);
  patch = std::stoi(found[3]);
}

std::strong_ordering operator<=>(const SemanticVersion& a, const SemanticVersion& b) {
  return std::tie(a.major, a.minor, a.patch) <=> std::tie(b.major, b.minor, b.patch);
}

TSNVersion::TSNVersion(std::optional<std::string> versionString, std::optional<int> versionCode)
    : versionCode(versionCode) {
  if (!versionString && !versionCode) throw std::invalid_argument("Both cannot be null!");
  if (versionString) semanticVersion.emplace(std::move(*versionString));
}

static int Sign(std::strong_ordering order) { return order < 0 ? -1 : order > 0 ? 1 : 0; }

int TSNVersion::CompareTo(const TSNVersion& other) const try {
  const bool bothNamed = semanticVersion && other.semanticVersion, bothNumbered = versionCode && other.versionCode;
  if (bothNumbered && (!bothNamed || versionCode != other.versionCode))
    return Sign(*versionCode <=> *other.versionCode);
  if (bothNamed) return Sign(*semanticVersion <=> *other.semanticVersion);
  throw std::logic_error("The SemVer and the Code are not comparable!");
}
FAILS_WITH(Fail)

std::string TSNVersion::ToString() const {
  if (semanticVersion && versionCode)
    return fmt::format("Version: {}, BundleVersionCode: {}", semanticVersion->ToString(), *versionCode);
  return semanticVersion ? semanticVersion->ToString() : std::to_string(*versionCode);
}

}  // namespace utility
