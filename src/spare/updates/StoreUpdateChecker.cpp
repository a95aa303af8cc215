/*
 * Finds out whether the store has an update worth offering, and tells those who asked.
 * InitializeAsync needs both getters set beforehand; it gathers the versions, lets Choose pick a
 * suggestion, and then informs the callbacks and the analytics. Others ask through isProgressing_
 * and suggestion_, which hold the state of the check.
 */
#include "spare/updates/StoreUpdateChecker.h"

#include <fmt/format.h>

#include <utility>

#include "analytics/AnalyticsHelper.h"
#include "config/Configuration.h"
#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/Profile.h"

static const StringPlayerPrefs lastVersion("storeupdate_lastversion");

// Cheats reach what the store does not have yet.
static std::optional<VersionSuggestion> Choose(const VersionSuggestions& suggestions, const TSNVersion& local,
                                               const TSNVersion& store) {
  std::optional<VersionSuggestion> best;
  for (const VersionSuggestion& suggestion : suggestions) {
    const std::optional<TSNVersion> target = suggestion.TargetVersion();
    // A target must be newer than the local version and, without cheats, already in the store.
    // With local 10 and store 12, targets 10 and 13 both drop out.
    if (!target || *target <= local || (!Profile::IsEnableCheat() && *target > store)) continue;
    // Urgency decides before the version, so a more urgent 11 beats a less urgent 12. Of equals
    // the first stays.
    if (!best || std::pair(suggestion.Urgency(), *target) > std::pair(best->Urgency(), *best->TargetVersion()))
      best = suggestion;
  }
  return best;
}

Task<> StoreUpdateChecker::InitializeAsync() {
  isProgressing_ = true;
  if (!StoreVersionGetter || !VersionSuggestionsGetter) {
    TSNLogger::LogWarning("nobody tells of newer versions");
    isProgressing_ = false;
    co_return;
  }
  // Waits for a network as long as it takes; the time limit below counts only for the getters.
  co_await Until([] { return engine::CurrentReachability() != engine::Reachability::None; });
  const float limit = co_await Configuration::GetAsync<float>("StoreupdateTimeoutSeconds", -1);
  // A missing, zero or negative setting falls back to 3 seconds.
  const float seconds = limit > 0 ? limit : 3;
  Task<std::optional<TSNVersion>> store = StoreVersionGetter->Get(seconds);
  const VersionSuggestions suggestions = co_await VersionSuggestionsGetter->Get(seconds);
  const TSNVersion localVersion(NativeInterface::GetBundleVersion(), NativeInterface::GetBundleVersionCode());
  // A silent store counts as having just the local version. Then, without cheats, no target can be
  // both newer than the one and within the other, and nothing is suggested.
  const TSNVersion storeVersion = (co_await store).value_or(localVersion);
  suggestion_ = Choose(suggestions, localVersion, storeVersion);
  // The result is stored and the check marked as over before the callbacks run, so that one of
  // them asking again finds the final state.
  isProgressing_ = false;
  OnCheckCompleted(suggestion_);
  SendLog(localVersion, storeVersion);
}

// An update that had to be is followed up: did the player get it?
void StoreUpdateChecker::SendLog(const TSNVersion& localVersion, const TSNVersion& storeVersion) const {
  const VersionSuggestion said = suggestion_.value_or(VersionSuggestion());
  const std::string urgency = engine::NameOf(said.Urgency()), version = NativeInterface::GetBundleVersion();
  AnalyticsHelper::LogEvent("storeupdate_custom", fmt::format("isNeeded : {}", IsNeedUpdate() ? "True" : "False"),
                            "isTimeOut : False", "localVer : " + localVersion.ToString(),
                            "storeVer : " + storeVersion.ToString(), "suggestVer : " + said.TargetVersion()->ToString(),
                            "suggestPriority : " + (urgency.empty() ? std::to_string(int(said.Urgency())) : urgency),
                            "suggestMsg : " + said.message);
  // The stored version is that of an earlier run which was told to update at once. With "1.4"
  // stored and "1.5" running, the event says true. It has to be read before it is overwritten
  // below.
  if (const std::string before = lastVersion.Get(); !before.empty())
    AnalyticsHelper::LogEvent("storeupdate_didupdated", version != before, version);
  // Any lesser urgency clears the note, so that the next run has nothing to follow up.
  lastVersion.Set(said.Urgency() == UpdatePriority::MustImmediately ? version : "");
}

bool StoreUpdateChecker::IsNeedUpdateOnce() {
  // Taken before the update is disabled, so that this one call can still say yes.
  const bool isNeeded = IsNeedUpdate();
  DisableStoreUpdate();
  return isNeeded;
}

Task<bool> StoreUpdateChecker::IsNeedUpdateAsync(float timeOutSeconds) {
  // If the time runs out first, the answer rests on what suggestion_ holds by then, which is
  // nothing before a first check has ended.
  co_await UntilOrTimeout([this] { return !isProgressing_; }, timeOutSeconds);
  co_return suggestion_ && !isDisabled_;
}

void StoreUpdateChecker::AddCallback(std::function<void(const Suggestion&)> onCheckCompleted) {
  // During a check the callback waits for its result; otherwise it is called at once, before this
  // returns, with what is known.
  isProgressing_ ? void(OnCheckCompleted.Add(std::move(onCheckCompleted))) : onCheckCompleted(suggestion_);
}
