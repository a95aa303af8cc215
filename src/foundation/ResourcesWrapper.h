#pragma once

#include <functional>
#include <string>

#include "engine/data/Resources.h"
#include "foundation/TSNUpdater.h"

// Loads an asset in a later frame, or at once when it is in memory. Nothing comes for a name that no asset of the type
// has.
class ResourcesWrapper {
 public:
  template <class T>
  static Task<engine::Asset<T>> LoadAsync(std::string resourceName) {
    return engine::Resources::LoadAsync<T>(std::move(resourceName));
  }

  // The same with callbacks: progress from 0 to 1, once a frame, then the asset. Stopped early, it never calls `done`.
  template <class T>
  static MicroRoutine LoadAsync(std::string resourceName, std::function<void(engine::Asset<T>)> done,
                                std::function<void(float)> progress = {}) {
    return TSNUpdater::Instance()->StartMicroRoutine(
        CoLoad<T>(LoadAsync<T>(std::move(resourceName)), std::move(done), std::move(progress)));
  }

 private:
  template <class T>
  static MicroSteps CoLoad(Task<engine::Asset<T>> load, std::function<void(engine::Asset<T>)> done,
                           std::function<void(float)> progress) {
    if (!load.IsDone()) {
      while (!load.IsDone()) {
        if (progress) progress(0);
        co_yield 0;
      }
      if (progress) progress(1);
    }
    if (done) done(load.await_resume());
  }
};

// As the game's own services call it.
using ResourcesLoadHelper = ResourcesWrapper;
