/*
 * Reads and rewrites the version in the project's settings, treating the file as plain lines and
 * not as a parsed document. Both directions split the file with LinesOf, look up a line by its key
 * with Find, and then take or replace what follows the key. Anything thrown on the way, such as by
 * a file that cannot be read, ends in the result given to FAILS_WITH.
 */
#include "editor/pages/ProjectVersion.h"

#include <algorithm>
#include <cctype>
#include <sstream>
#include <vector>

#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/data/Text.h"
#include "foundation/Guard.h"

namespace {

constexpr std::string_view bundleKey = "bundleVersion:", codeKey = "AndroidBundleVersionCode:",
                           buildKey = "buildNumber:", phoneKey = "iOS:";

// value() throws when there is no text to read; the callers turn that into their failure result.
std::vector<std::string> LinesOf(const std::string& file) {
  std::istringstream text(engine::Files::Read(file).value());
  std::vector<std::string> lines;
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

// The first line that has the key, or nothing.
std::string* Find(std::vector<std::string>& lines, std::string_view key) {
  // The pointer leads into the vector, so no line may be added or removed while it is in use.
  for (std::string& line : lines)
    if (line.find(key) != std::string::npos) return &line;
  return nullptr;
}

// The line must contain the key. "  bundleVersion: 1.2" gives "1.2".
std::string Value(const std::string& line, std::string_view key) {
  return engine::Trimmed(std::string_view(line).substr(line.find(key) + key.size()));
}
void SetValue(std::string& line, std::string_view key, const std::string& value) {
  // Cuts just behind the key, so the indentation before it survives.
  line.erase(line.find(key) + key.size());
  line += " " + value;
}

}  // namespace

std::string ProjectVersion::File() { return engine::Resources::Folder() + "/../ProjectSettings.asset"; }

std::optional<ProjectVersion> ProjectVersion::Read(const std::string& file) try {
  std::vector<std::string> lines = LinesOf(file);
  const std::string *bundle = Find(lines, bundleKey), *code = Find(lines, codeKey);
  if (!bundle || !code) return {};
  return ProjectVersion{Value(*bundle, bundleKey), engine::ParseInt(Value(*code, codeKey)).value_or(0)};
}
FAILS_WITH({})

bool ProjectVersion::Write(const std::string& file) const try {
  // all_of is true for an empty name, which is why emptiness is asked separately. The letters are
  // taken as unsigned because isalnum must not get negative values.
  const bool isOfLetters = std::ranges::all_of(bundleVersion, [](unsigned char letter) {
    return std::isalnum(letter) || letter == '.' || letter == '-' || letter == '+';
  });
  if (bundleVersion.empty() || !isOfLetters) return false;  // the build could not read it
  std::vector<std::string> lines = LinesOf(file);
  std::string *bundle = Find(lines, bundleKey), *code = Find(lines, codeKey), *phone = Find(lines, buildKey);
  // The phone's number stands on the line after "buildNumber:". phone++ compares the found line
  // with the last one and then steps on, so the next line is looked at just when there is one, and
  // it must hold "iOS:".
  if (!bundle || !code || !phone || phone++ == &lines.back() || phone->find(phoneKey) == std::string::npos)
    return false;
  // All checks are behind us here, so the three values change together or not at all.
  SetValue(*bundle, bundleKey, bundleVersion);
  SetValue(*code, codeKey, std::to_string(versionCode));
  SetValue(*phone, phoneKey, bundleVersion);
  std::string text;
  // getline took the line ends away; each line gets one back, the last one too.
  for (const std::string& line : lines) text += line + "\n";
  engine::Files::Write(file, text);
  return true;
}
FAILS_WITH(false)
