#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/SpriteAtlas.h"
#include "engine/data/Resources.h"

namespace utility {

// Atlases and single drawings to be found by name.
struct SpriteCacheScriptable {
  std::vector<engine::Asset<SpriteAtlas>> atlases;
  std::vector<std::string> sprites;
};
BOOST_DESCRIBE_STRUCT(SpriteCacheScriptable, (), (atlases, sprites))

// Drawings by name alone, for screens that know no atlas: team badges, icons of rewards and members.
class SpriteCacheHelper {
 public:
  using Scriptable = engine::Asset<SpriteCacheScriptable>;

  // Replaces the main assets. What was added by others stays.
  static void InitializeManually(std::vector<Scriptable> scriptables);
  static void AddSpriteCacheScriptable(const Scriptable& scriptable);
  static void RemoveSpriteCacheScriptable(const Scriptable& scriptable);
  static void AddAtlasDynamically(const engine::Asset<SpriteAtlas>& atlas);
  static void RemoveAtlasDynamically(const engine::Asset<SpriteAtlas>& atlas);

  // Nothing, with a line in the log, when none has it.
  static const engine::Sprite* Get(std::string_view spriteName);
};

}  // namespace utility
using utility::SpriteCacheHelper;
using utility::SpriteCacheScriptable;
