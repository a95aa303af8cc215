/*
 * Looks a sprite up by its bare name in two shared lists: scriptables, and atlases added on their
 * own. Adding, removing and initializing go straight to those lists, so Get sees whatever they
 * hold at that moment. Get makes three passes and returns the first hit.
 */
#include "config/SpriteCacheHelper.h"

#include "config/CacheList.h"

namespace utility {

static CacheList<SpriteCacheScriptable>& Scriptables() { return CacheList<SpriteCacheScriptable>::Instance(); }
// Atlases that came alone are looked through last.
static CacheList<SpriteAtlas>& Atlases() { return CacheList<SpriteAtlas>::Instance(); }

void SpriteCacheHelper::InitializeManually(std::vector<Scriptable> scriptables) {
  return Scriptables().Initialize(std::move(scriptables));
}
void SpriteCacheHelper::AddSpriteCacheScriptable(const Scriptable& scriptable) { return Scriptables().Add(scriptable); }
void SpriteCacheHelper::RemoveSpriteCacheScriptable(const Scriptable& scriptable) {
  return Scriptables().Remove(scriptable);
}
void SpriteCacheHelper::AddAtlasDynamically(const engine::Asset<SpriteAtlas>& atlas) { return Atlases().Add(atlas); }
void SpriteCacheHelper::RemoveAtlasDynamically(const engine::Asset<SpriteAtlas>& atlas) {
  return Atlases().Remove(atlas);
}

const engine::Sprite* SpriteCacheHelper::Get(std::string_view spriteName) {
  const auto inAtlas = [&](const SpriteAtlas& atlas) { return atlas.GetSprite(spriteName); };
  // The scriptable only has to list the name; the drawing itself comes from engine::Sprites.
  const auto alone = [&](const SpriteCacheScriptable& scriptable) {
    return std::ranges::find(scriptable.sprites, spriteName) == scriptable.sprites.end()
               ? nullptr
               : engine::Sprites::Find(spriteName);
  };
  const auto inAtlases = [&](const SpriteCacheScriptable& scriptable) -> const engine::Sprite* {
    // An empty atlas entry is skipped, and an atlas without the name passes the search on to the
    // next.
    for (const auto& atlas : scriptable.atlases)
      if (const engine::Sprite* sprite = atlas ? inAtlas(*atlas) : nullptr) return sprite;
    return nullptr;
  };
  // A name listed singly in any scriptable wins over the same name in an atlas, even one of an
  // earlier scriptable.
  if (const engine::Sprite* sprite = Scriptables().FindFirst(alone)) return sprite;
  if (const engine::Sprite* sprite = Scriptables().FindFirst(inAtlases)) return sprite;
  if (const engine::Sprite* sprite = Atlases().FindFirst(inAtlas)) return sprite;
  // Only the scriptables decide whether a miss is logged; lone atlases are not asked.
  if (Scriptables().CheckAny()) engine::Log::Information("CANNOT FIND SPRITE: " + std::string(spriteName));
  return nullptr;
}

}  // namespace utility
