#pragma once

#include "spare/updates/StoreUpdateChecker.h"

// The store of Android phones, through the host layer's engine::UpdateService.

class GooglePlayStoreVersionGetter : public IStoreVersionGetter {
 public:
  // A version once heard is good for the whole run.
  Task<std::optional<TSNVersion>> Get(float timeoutSeconds) override;

 private:
  std::optional<TSNVersion> cache_;
};

class GoogleSystemUpdatePopupHandler : public ISystemUpdatePopupHandler {
 public:
  // On Android 5 and later. With cheats the suggestion's message can name another level: "AndroidAPILevel:25".
  bool IsAvailable() override;
  Task<> Show() override;
  // An update that must be covers the game, any other runs beside it.
  Task<> ShowManually(UpdatePriority priority);
};
