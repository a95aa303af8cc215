/*
 * Loads the sprite, material and GUIStyle assets in turn and hands each to its own cache helper
 * before the next is loaded.
 */
#include "config/ResourcesCacheHelper.h"

#include "config/GUIStyleCacheHelper.h"
#include "config/MaterialCacheHelper.h"
#include "config/SpriteCacheHelper.h"

using engine::Resources;

namespace utility {

Task<> ResourcesCacheHelper::InitializeAsync(std::function<void(float)> progress) {
  SpriteCacheHelper::InitializeManually({Resources::Load<SpriteCacheScriptable>("SpriteCacheScriptable")});
  if (progress) {
    progress(0.33f);
    // Lets a frame pass between the report and the next load, so the progress can be shown
    // meanwhile.
    co_await NextFrame();
  }
  MaterialCacheHelper::InitializeManually({Resources::Load<MaterialCacheScriptable>("MaterialCacheScriptable")});
  if (progress) {
    progress(0.66f);
    co_await NextFrame();
  }
  GUIStyleCacheHelper::InitializeManually({Resources::Load<GUIStyleCacheScriptable>("GUIStyleCacheScriptable")});
  if (progress) progress(1);
}

}  // namespace utility
