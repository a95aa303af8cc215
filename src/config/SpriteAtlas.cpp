/*
 * Searches the folders in their order, so the earliest wins a shared name.
 */
#include "config/SpriteAtlas.h"

const engine::Sprite* SpriteAtlas::GetSprite(std::string_view name) const {
  for (const std::string& folder : folders)
    if (const engine::Sprite* sprite = engine::Sprites::Find(folder, name)) return sprite;
  return nullptr;
}
