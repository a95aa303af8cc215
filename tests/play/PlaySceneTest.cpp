/*
 * Checks the move counts read from levels/moves.json: 67 is listed, 6 is not and gives -1.
 */
#include "play/PlayScene.h"

#include <gtest/gtest.h>

#include "engine/data/Resources.h"
#include "tests/engine/data/TemporaryFolder.h"

TEST(PlayScene, KnowsTheLevelsThatHaveOtherMovesThanTheirFilesSay) {
  const std::string assets = engine::Resources::Folder();
  TemporaryFolder folder;
  folder.Write("levels/moves.json", R"({ "66": 35, "67": 38 })");
  engine::Resources::Open(folder.Path());
  EXPECT_EQ(AdjustedMoves(67), 38);
  EXPECT_EQ(AdjustedMoves(6), -1);
  // The resource folder is shared, so the first one is opened again.
  engine::Resources::Open(assets);
  EXPECT_EQ(AdjustedMoves(0), -1);
}
