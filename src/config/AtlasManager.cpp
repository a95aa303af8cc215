/*
 * Keeps the loaded atlases by kind, matching the name of the asset with the name of the kind.
 * ResetAtlases fills the dictionary that GetAtlas reads, so until it has run once there is nothing
 * to find.
 */
#include "config/AtlasManager.h"

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>

#include "foundation/Guard.h"
#include "foundation/ResourcesWrapper.h"

// Must stand in the order of AtlasType: TypeOf casts a position here to the enum, so "Mission" at
// position 2 becomes AtlasType::Mission, and GetAtlas goes the other way.
static constexpr std::array<std::string_view, 7> typeNames = {"Banners",   "Ingame", "Mission", "Loading",
                                                              "TeamBadge", "Coins",  "Editor"};

static std::optional<AtlasType> TypeOf(const std::string& name) {
  const auto found = std::ranges::find(typeNames, name);
  if (found == typeNames.end()) return std::nullopt;
  return static_cast<AtlasType>(found - typeNames.begin());
}

Task<> AtlasManager::ResetAtlases() {
  const auto pref = co_await ResourcesWrapper::LoadAsync<AtlasManagerPref>("AtlasManagerPref");
  atlasDict_.clear();
  for (const auto& atlas : pref->atlases) {
    // Empty entries and atlases whose name is no kind are passed over.
    const auto type = atlas ? TypeOf(atlas.Name()) : std::nullopt;
    if (type && !atlasDict_.emplace(*type, atlas).second)
      throw std::invalid_argument("there are two atlases named " + atlas.Name());
  }
}

engine::Asset<SpriteAtlas> AtlasManager::GetAtlas(AtlasType type) try {
  const auto& atlases = Instance()->atlasDict_;
  const auto found = atlases.find(type);
  if (found == atlases.end())
    throw std::out_of_range("there is no atlas " + std::string(typeNames.at(static_cast<std::size_t>(type))));
  return found->second;
}
FAILS_WITH({})
