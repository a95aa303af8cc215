#pragma once

#include <string>

#include "foundation/Host.h"

// Hears how a change of scene goes on.
class IChangeScene {
 public:
  using LivesLong = void;  // until the change is complete
  virtual void OnChangeSceneUpdate(float progress) = 0;
  virtual void OnChangeSceneComplete() = 0;

 protected:
  virtual ~IChangeScene() = default;
};

// Changes scenes for those who draw the progress themselves. What they are told climbs evenly for two seconds at least.
class EngineSceneManager {
 public:
  static Task<> Change(std::string sceneName, IChangeScene* listener);
};
