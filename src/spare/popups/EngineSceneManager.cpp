/*
 * Loads a scene on hold and reports a timed ramp, scaled by the real progress until that reaches
 * 0.9; the scene is released once the ramp is full.
 */
#include "spare/popups/EngineSceneManager.h"

#include <algorithm>

Task<> EngineSceneManager::Change(std::string sceneName, IChangeScene* listener) {
  constexpr float readyProgress = 0.9f, perSecond = 0.5f;
  const engine::SceneLoad load = World::Current().LoadScene(std::move(sceneName));
  load.Hold();
  for (float timer = 0; !load.IsDone();) {
    co_await NextFrame();
    timer += World::Current().clock.Delta();
    const bool isReady = load.Progress() >= readyProgress;
    // After one second at progress 0.6 this shows 0.5 * 0.6 = 0.3.
    const float shown = std::clamp(timer * perSecond, 0.0f, 1.0f) * (isReady ? 1 : load.Progress());
    listener->OnChangeSceneUpdate(shown);
    if (isReady && shown >= 1) load.Release();
    if (!isReady && shown >= load.Progress()) timer = 0;
  }
  listener->OnChangeSceneComplete();
}
