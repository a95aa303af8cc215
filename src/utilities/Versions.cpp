/*
 * Reads version numbers out of text and puts versions in order. SemanticVersion tries ReadNumbers
 * at one place of its text after another and keeps the first three numbers that fit. TSNVersion
 * holds such a version, a build number or both, and CompareTo chooses which of them decides.
 */
#include "utilities/Versions.h"

#include <fmt/format.h>

#include <array>
#include <charconv>
#include <optional>
#include <stdexcept>
#include <string_view>
#include <tuple>

#include "foundation/Guard.h"

namespace utility {

static bool IsDigit(char letter) { return letter >= '0' && letter <= '9'; }

// Three numbers with points between them, or nothing when the text goes on with anything else.
static std::optional<std::array<int, 3>> ReadNumbers(std::string_view text) {
  std::array<int, 3> numbers{};
  for (std::size_t i = 0; i < numbers.size(); ++i) {
    if (i > 0) {
      if (!text.starts_with('.')) return {};
      text.remove_prefix(1);
    }
    // std::from_chars would accept a minus sign, so a digit is required first: "1.-2.3" gives
    // nothing.
    if (text.empty() || !IsDigit(text.front())) return {};
    const auto [after, error] = std::from_chars(text.data(), text.data() + text.size(), numbers[i]);
    // A number too large for an int ends here.
    if (error != std::errc()) return {};
    text.remove_prefix(static_cast<std::size_t>(after - text.data()));
  }
  return numbers;
}

SemanticVersion::SemanticVersion(std::string versionString) : text_(std::move(versionString)) {
  // The view must be of text_, since the parameter has been moved from.
  const std::string_view text = text_;
  for (std::size_t at = 0; at < text.size(); ++at) {
    // Only the first digit of a number can start a version, so that no number is cut in two. In
    // "2019 1.4.0" the try at 2019 fails for want of a point, and the next one, at 1, succeeds.
    // What follows the third number is ignored.
    if (!IsDigit(text[at]) || (at > 0 && IsDigit(text[at - 1]))) continue;
    if (const auto numbers = ReadNumbers(text.substr(at))) {
      major = (*numbers)[0], minor = (*numbers)[1], patch = (*numbers)[2];
      return;
    }
  }
  throw std::invalid_argument("Version string is not semVer format! " + text_);
}

std::strong_ordering operator<=>(const SemanticVersion& a, const SemanticVersion& b) {
  // Only the numbers count: "1.2.3-beta" and "1.2.3" are equal.
  return std::tie(a.major, a.minor, a.patch) <=> std::tie(b.major, b.minor, b.patch);
}

TSNVersion::TSNVersion(std::optional<std::string> versionString, std::optional<int> versionCode)
    : versionCode(versionCode) {
  // ToString relies on this: without a name it reads the build number unchecked.
  if (!versionString && !versionCode) throw std::invalid_argument("Both cannot be null!");
  if (versionString) semanticVersion.emplace(std::move(*versionString));
}

static int Sign(std::strong_ordering order) { return order < 0 ? -1 : order > 0 ? 1 : 0; }

int TSNVersion::CompareTo(const TSNVersion& other) const try {
  const bool bothNamed = semanticVersion && other.semanticVersion, bothNumbered = versionCode && other.versionCode;
  // Equal build numbers leave the decision to the names if both sides have one: 1.2.0 with build 7
  // against 1.3.0 with build 7 gives -1.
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
