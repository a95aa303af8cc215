#pragma once

#include <compare>
#include <optional>
#include <string>

namespace utility {

// Three numbers out of a text such as "1.12.3" or "ver1.12.3-beta", which it keeps.
class SemanticVersion {
 public:
  // Throws when the text holds no such numbers.
  explicit SemanticVersion(std::string versionString);

  const std::string& VersionString() const { return text_; }
  const std::string& ToString() const { return text_; }

  int major = 0, minor = 0, patch = 0;

  friend bool operator==(const SemanticVersion& a, const SemanticVersion& b) { return (a <=> b) == 0; }
  friend std::strong_ordering operator<=>(const SemanticVersion& a, const SemanticVersion& b);

 private:
  std::string text_;
};

// A version as stores know it: by name, by the number of the build, or by both. Where both sides have a number, it
// decides; a side with only a name and one with only a number do not compare.
class TSNVersion {
 public:
  TSNVersion(std::optional<std::string> versionString, std::optional<int> versionCode);
  explicit TSNVersion(int versionCode) : versionCode(versionCode) {}

  std::optional<SemanticVersion> semanticVersion;
  std::optional<int> versionCode;

  // Negative, 0 or positive. Two that do not compare give Fail and a warning, and so the first counts as less.
  int CompareTo(const TSNVersion& other) const;
  // Alike in both parts, while those that compare as equal may lack a number.
  bool Equals(const TSNVersion& other) const {
    return semanticVersion == other.semanticVersion && versionCode == other.versionCode;
  }
  std::string ToString() const;

  friend bool operator==(const TSNVersion& a, const TSNVersion& b) { return a.CompareTo(b) == 0; }
  friend std::weak_ordering operator<=>(const TSNVersion& a, const TSNVersion& b) { return a.CompareTo(b) <=> 0; }
};

}  // namespace utility
using utility::SemanticVersion;
using utility::TSNVersion;
