/*
 * Passes achievement progress and play events to the game service of the Google store. An event is
 * checked first and then recorded or, while the player is not signed in, kept in a list of the
 * current World. That list goes out when the sign-in succeeds, or just ahead of the next event
 * recorded after it, so events keep their order. Achievements never wait: the key is turned into
 * the store's id and the progress is reported or refused at once.
 */
#include "platform/GameCenterClient.h"

#include <algorithm>

#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/SettingsAsset.h"
#include "foundation/TSNLogger.h"
#include "platform/ApplicationUtil.h"

using engine::GameEvent;

namespace {

struct Achievement {
  std::string key, googlePlayId, appleGameCenterId;
};
BOOST_DESCRIBE_STRUCT(Achievement, (), (key, googlePlayId, appleGameCenterId))

// By which names the stores know the achievements.
struct GameCenterSettings : SingletonScriptableBase<GameCenterSettings> {
  static constexpr std::string_view assetPath = "GameCenterSettings";
  std::vector<Achievement> achievements;
  BOOST_DESCRIBE_CLASS(GameCenterSettings, (), (achievements), (), ())
};

}  // namespace

namespace GameCenter {

static engine::GameService& Service() { return *engine::Services::Current().games; }

// ---- events: what the service takes ----

static bool IsName(std::string_view name) {
  constexpr std::size_t longest = 50;
  // The length counts UTF-16 units, so a character that takes two of them uses up the limit twice
  // as fast: 25 such characters fill the 50.
  return !name.empty() && engine::Utf16Length(name) <= longest;
}

static bool IsValid(const std::string& property, const auto& value) {
  static constexpr std::string_view reserved[]{"id",   "count", "key", "value", "where",
                                               "from", "and",   "or",  "true",  "false"};
  constexpr std::size_t longest = 1024;
  // Null for a value that is no text; such a value has no length to check and passes on the name
  // of its property alone.
  const auto* text = std::get_if<std::string>(&value);
  return IsName(property) && std::ranges::find(reserved, property) == std::end(reserved) &&
         (!text || engine::Utf16Length(*text) <= longest);
}

static bool IsValid(const GameEvent& event) {
  constexpr std::size_t most = 20;
  // One bad property makes the whole event invalid; 20 good ones pass, 21 do not.
  return IsName(event.name) && event.properties.size() <= most &&
         std::ranges::all_of(event.properties, [](const auto& one) { return IsValid(one.first, one.second); });
}

// ---- before the player is signed in ----

// At most as many as the service takes at once.
static constexpr std::size_t mostWaiting = 30;
static std::vector<GameEvent>& Waiting() {
  struct Events {
    std::vector<GameEvent> events;
  };
  return World::Current().Own<Events>().events;
}

static void SendWaiting() {
  // The list is emptied before the service gets its content, so that no event can be handed over
  // twice.
  if (!Waiting().empty()) Service().Record(std::exchange(Waiting(), {}));
}

void Client::Authenticate() {
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return;
  Service().SignIn([](bool isSignedIn) {
    if (isSignedIn) return SendWaiting();
    TSNLogger::LogWarning("The player is not signed in to the store's game service");
  });
}

// ---- what is told ----

// As the store knows it, whatever its capitals. Empty for what it does not.
static std::string IdOf(const std::string& key) {
  const auto& achievements = GameCenterSettings::Instance().achievements;
  const auto found = std::ranges::find_if(
      achievements, [&](const Achievement& achievement) { return engine::IsSameWord(achievement.key, key); });
  // An entry without an id for this store gives an empty text too, and the caller treats it like
  // an unknown key.
  if (found != achievements.end()) return found->googlePlayId;
  TSNLogger::LogWarning("The store's game service knows no achievement " + key);
  return {};
}

void Client::ReportAchievementProgress(const std::string& achievementKey, double progress,
                                       std::function<void(bool)> callback) {
  // A progress that is not a number fails both comparisons and is refused like -1 or 101.
  const bool isShare = progress >= 0 && progress <= 100;
  // The key is looked up only when the report could be made, so elsewhere no warning about unknown
  // achievements is written.
  const std::string id = isShare && ApplicationUtil::IsRuntimeGoogleStore() ? IdOf(achievementKey) : "";
  if (!id.empty())
    Service().ReportProgress(id, progress, std::move(callback));
  else if (callback)
    callback(false);
}

GameStatsRecordResult Client::RecordGameStatsEvent(const GameEvent& event) {
  using enum GameStatsRecordResult;
  // Checked ahead of the store, so an invalid event gets the same answer on every platform.
  if (!IsValid(event)) return InvalidEvent;
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return UnsupportedPlatform;
  if (!Service().IsSignedIn()) {
    // With 30 waiting the next one is refused, and those already there stay.
    if (Waiting().size() >= mostWaiting) return QueueFull;
    Waiting().push_back(event);
    return QueuedUntilAuthenticated;
  }
  SendWaiting();
  Service().Record({event});
  return RecordedToSdk;
}

GameStatsRecordResult Client::RecordGameStatsProgress(std::int64_t currentProgress) {
  // Both names and the single number pass the checks, so InvalidEvent cannot come back from here.
  return RecordGameStatsEvent({"progressUpdate", {{"currentProgress", currentProgress}}});
}

}  // namespace GameCenter
