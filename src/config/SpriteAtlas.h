#pragma once

#include <boost/describe.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"

// Drawings that belong together, found by name. An asset of the game says which folders of drawings it takes.
struct SpriteAtlas {
  std::vector<std::string> folders;

  // Nothing when none of them has such a drawing.
  const engine::Sprite* GetSprite(std::string_view name) const;
};
BOOST_DESCRIBE_STRUCT(SpriteAtlas, (), (folders))
