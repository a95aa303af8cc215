#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "foundation/Singleton.h"
#include "spare/updates/VersionSuggestion.h"

// Those whom the StoreUpdateChecker asks. An answer that takes longer than it may is none.

class IStoreVersionGetter {
 public:
  using LivesLong = void;
  virtual ~IStoreVersionGetter() = default;
  // What the store has to offer; nothing if it does not say.
  virtual Task<std::optional<TSNVersion>> Get(float timeoutSeconds) = 0;
};

class IVersionSuggestionsGetter {
 public:
  using LivesLong = void;
  virtual ~IVersionSuggestionsGetter() = default;
  virtual Task<VersionSuggestions> Get(float timeoutSeconds) = 0;
};

// The store's own way to offer an update.
class ISystemUpdatePopupHandler {
 public:
  using LivesLong = void;
  virtual ~ISystemUpdatePopupHandler() = default;
  virtual bool IsAvailable() = 0;
  virtual Task<> Show() = 0;
};

// Decides whether the player should be asked to update the game: of what the studio suggests, the most urgent that the
// store has and the player has not.
class StoreUpdateChecker : public Singleton<StoreUpdateChecker> {
 public:
  using LivesLong = void;
  using Suggestion = std::optional<VersionSuggestion>;

  std::unique_ptr<IStoreVersionGetter> StoreVersionGetter;
  std::unique_ptr<IVersionSuggestionsGetter> VersionSuggestionsGetter;
  std::unique_ptr<ISystemUpdatePopupHandler> SystemUpdatePopupHandler;

  // The check. Without network it waits.
  Task<> InitializeAsync();

  bool IsNeedUpdate() const { return !isProgressing_ && suggestion_ && !isDisabled_; }
  // True once at most, for whoever asks the player: nobody else shall.
  bool IsNeedUpdateOnce();
  // Waits for a check that runs, but no longer than that.
  Task<bool> IsNeedUpdateAsync(float timeOutSeconds);
  Task<bool> IsStoreUpdated() { return IsNeedUpdateAsync(5); }
  const Suggestion& GetVersionSuggestion() const { return suggestion_; }
  void DisableStoreUpdate() { isDisabled_ = true; }

  // At the end of each check, with what it found.
  Event<const Suggestion&> OnCheckCompleted;
  // The same for somebody who may come late: then he hears at once.
  void AddCallback(std::function<void(const Suggestion&)> onCheckCompleted);

  bool IsAvailableSystemUpdatePopup() const {
    return SystemUpdatePopupHandler && SystemUpdatePopupHandler->IsAvailable();
  }
  void ShowSystemUpdatePopup() const {
    if (SystemUpdatePopupHandler) SystemUpdatePopupHandler->Show().Forget();
  }

 private:
  void SendLog(const TSNVersion& localVersion, const TSNVersion& storeVersion) const;

  bool isProgressing_ = true, isDisabled_ = false;
  Suggestion suggestion_;
};
