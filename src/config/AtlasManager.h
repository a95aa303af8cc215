#pragma once

#include <map>
#include <vector>

#include "config/SpriteAtlas.h"
#include "engine/data/Resources.h"
#include "foundation/SingletonBehaviour.h"

enum class AtlasType : int { Banners, Ingame, Mission, Loading, TeamBadge, Coins, Editor };

// The atlases of the game. Each serves the kind whose name it bears.
struct AtlasManagerPref {
  std::vector<engine::Asset<SpriteAtlas>> atlases;
};
BOOST_DESCRIBE_STRUCT(AtlasManagerPref, (), (atlases))

// Gives a view its atlas by kind. The start-up screen fills it before the game begins.
class AtlasManager : public SingletonBehaviour<AtlasManager> {
 public:
  // Anew from the assets. Until they are there, everybody goes on with the old ones.
  Task<> ResetAtlases();

  // Nothing, with a line in the log, when there is none of that kind.
  static engine::Asset<SpriteAtlas> GetAtlas(AtlasType type);

 private:
  std::map<AtlasType, engine::Asset<SpriteAtlas>> atlasDict_;
};
