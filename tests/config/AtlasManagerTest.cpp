/*
 * Checks which sprite atlas the manager hands out for a kind, first with the game's own assets and
 * then with lists the test writes itself. The path is the same each time: the resources are opened
 * on a folder, Reset loads the atlases, and GetAtlas answers by kind, or with nothing.
 */
#include "config/AtlasManager.h"

#include <gmock/gmock.h>

#include "tests/engine/data/TemporaryFolder.h"

namespace {

struct AtlasManagerTest : testing::Test {
  void Reset() {
    // The reset is a task that moves on with the world's frames, so it must be stepped until it is
    // done.
    const auto reset = AtlasManager::Instance()->ResetAtlases();
    while (!reset.IsDone()) world.Step(0.1);
  }
  World world;
};

TEST_F(AtlasManagerTest, TheGameHasAnAtlasOfEachKind) {
  EXPECT_FALSE(AtlasManager::GetAtlas(AtlasType::Ingame)) << "nothing before they are loaded";
  Reset();
  for (int type = 0; type <= static_cast<int>(AtlasType::Editor); ++type)
    EXPECT_TRUE(AtlasManager::GetAtlas(static_cast<AtlasType>(type))) << type;
}

TEST_F(AtlasManagerTest, TakesWhatServesAKind) {
  const TemporaryFolder folder;
  for (const char* name : {"Ingame", "Mission", "Shop", "more/Ingame"})
    folder.Write(std::string(name) + ".asset", R"({"is":"SpriteAtlas"})");
  const auto reset = [&](const std::string& atlases) {
    folder.Write("AtlasManagerPref.asset", R"({"is":"AtlasManagerPref","atlases":)" + atlases + "}");
    engine::Resources::Open(folder.Path());
    Reset();
  };
  // The null entry is passed over and the kinds need not come in order; no atlas here serves
  // Coins.
  reset(R"(["Shop", null, "Ingame", "Mission"])");
  EXPECT_EQ(AtlasManager::GetAtlas(AtlasType::Ingame).Name(), "Ingame");
  EXPECT_TRUE(AtlasManager::GetAtlas(AtlasType::Mission));
  EXPECT_FALSE(AtlasManager::GetAtlas(AtlasType::Coins));

  // Both atlases are named Ingame, and the first in the list wins, so the path is not more/Ingame.
  reset(R"(["Ingame", "more/Ingame", "Mission"])");
  EXPECT_EQ(AtlasManager::GetAtlas(AtlasType::Ingame).Path(), "Ingame");
  EXPECT_FALSE(AtlasManager::GetAtlas(AtlasType::Mission));

  // Without the list a reset still finishes and clears what the last one had loaded.
  std::filesystem::remove(folder / "AtlasManagerPref.asset");
  engine::Resources::Open(folder.Path());
  Reset();
  EXPECT_FALSE(AtlasManager::GetAtlas(AtlasType::Ingame));
  engine::Resources::Open("assets");
}

}  // namespace
