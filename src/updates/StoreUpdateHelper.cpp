/*
 * Decides whether a newer version is to be offered, from the remote record and the version the
 * player last skipped. The check waits for the remote values if need be, reads the record, rules
 * out a skipped version and then compares version numbers. Apart from that, a helper splits one
 * text into texts by language.
 */
#include "updates/StoreUpdateHelper.h"

#include <vector>

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "remote/TSBSRemoteConfig.h"
#include "utilities/Collections.h"

namespace remoteconfig {

// A missing number counts less than any: 2.1 comes before 2.1.0.
static std::optional<std::vector<int>> VersionNumbers(const std::string& version) {
  std::vector<int> numbers;
  for (const std::string& part : utility::Split(version, '.')) {
    const auto number = engine::ParseInt(part);
    if (!number || *number < 0) return std::nullopt;
    numbers.push_back(*number);
  }
  if (numbers.size() < 2 || numbers.size() > 4) return std::nullopt;
  return numbers;
}

bool StoreUpdate::IsUpdateNeeded(const std::string& clientVersion) const {
  const auto newest = VersionNumbers(version), client = VersionNumbers(clientVersion);
  // Vectors compare number by number, so 1.10 is newer than 1.9, as 10 is more than 9, though as
  // text it would come first. Equal versions need no update.
  return newest && client && *newest > *client;
}

// A remote value that holds a record. Nothing until the server gave its values in this run.
template <class T>
static Task<std::optional<T>> GetConfigAsync(std::string key) {
  const TSBSRemoteConfig& config = TSBSRemoteConfig::GetInstance();
  if (config.Info().LastFetchStatus == LastFetchStatus::Pending)
    co_await UntilOrTimeout([&] { return config.Info().LastFetchStatus != LastFetchStatus::Pending; },
                            TSBSRemoteConfig::FetchTimeOut());
  const std::string text = config.GetValue(key).StringValue;
  // The status is looked at again because the wait may also have ended by its time limit.
  if (config.Info().LastFetchStatus != LastFetchStatus::Success || text.empty()) co_return std::nullopt;
  co_return engine::FromJsonText<T>(text);
}

Task<StoreUpdateHelper::Answer> StoreUpdateHelper::CheckForStoreUpdateAsync(std::string clientVersion) {
  const auto update = co_await GetConfigAsync<StoreUpdate>("StoreUpdate");
  if (!update) co_return Answer{};
  // The version must match as text, so skipping 1.2 does not silence 1.3. An update that must be
  // ignores what was skipped.
  const bool isSkipped = update->isOptionalUpdate && update->version == LastSkippedVersion.Get();
  co_return Answer{!isSkipped && update->IsUpdateNeeded(clientVersion), update};
}

static std::optional<Language> LanguageOf(std::string_view name) {
  // Counts through the enumeration's values, so they must run from 0 without gaps and end with
  // Unknown.
  for (int i = 0; i <= static_cast<int>(Language::Unknown); ++i)
    if (engine::IsSameWord(NameOf(static_cast<Language>(i)), name)) return static_cast<Language>(i);
  return std::nullopt;
}

std::optional<std::map<Language, std::string>> StoreUpdateHelper::ParseLocalizedText(const std::string& rawText) {
  if (rawText.empty()) return std::nullopt;
  std::map<Language, std::string> texts;
  for (const std::string& part : utility::Split(rawText, '|')) {
    // Only the first colon divides, so the text itself may hold more of them. A part without one
    // is passed over, as is an unknown language. When a language comes twice, the later text
    // stays.
    const std::size_t colon = part.find(':');
    if (colon == part.npos) continue;
    if (const auto language = LanguageOf(engine::Trimmed(part.substr(0, colon))))
      texts[*language] = engine::Replaced(part.substr(colon + 1), "\\n", "\n");
  }
  return texts;
}

}  // namespace remoteconfig
