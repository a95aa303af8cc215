/*
 * Reads a data set from text files in a project folder through JsonFileSystem, while saved records
 * still go to the preferences. A temporary folder stands in for the project and is filled only
 * after the first attempt to load, which must find nothing.
 */
#include "spare/puzzle/StandaloneJsonFileSystem.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "player/Root.h"
#include "tests/engine/data/TemporaryFolder.h"

// The player's records stay where they are.
TEST(StandaloneJsonFileSystemTest, ADataSetIsReadAsItStandsInTheProject) {
  engine::World world;
  engine::Preferences::Open();
  const TemporaryFolder project;
  JsonFileSystem::SetFileSystem(std::make_unique<StandaloneJsonFileSystem>(project.Path(), "MASTER"));
  EXPECT_FALSE(Root::Load()) << "there is none yet";

  // The root file holds no data itself but names the files that do, one for each field.
  project.Write("assets/text/MASTER/Data.Root.txt", R"({"levelData":"levelData","itemUnlockLevel":"itemUnlockLevel"})");
  project.Write("assets/text/MASTER/levelData.txt", R"([{"stage":0,"key":"levelData.0"},{"stage":1}])");
  project.Write("assets/text/MASTER/itemUnlockLevel.txt", R"({"drill":7})");
  const auto root = Root::Load();
  ASSERT_TRUE(root);
  EXPECT_EQ(root->levelData.size(), 2u);
  EXPECT_EQ(root->itemUnlockLevel->drill, 7);

  JsonFileSystem::SaveContext("options", "{}");
  EXPECT_EQ(engine::Preferences::GetText("options"), "{}");
  // The file system is set statically and would otherwise outlast the temporary folder it points
  // to.
  JsonFileSystem::SetFileSystem(nullptr);
}
