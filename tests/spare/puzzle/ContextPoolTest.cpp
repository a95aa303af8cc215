/*
 * Saves the player's records all at once through ContextPool and reads them back into the same
 * root.
 */
#include "spare/puzzle/ContextPool.h"

#include "tests/rewards/PlayerTest.h"

using ContextPoolTest = PlayerTest;

TEST_F(ContextPoolTest, KeepsAndReadsAllRecordsAtOnce) {
  Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(2)));
  Data::Root& root = Root::Data();
  ASSERT_EQ(ContextPool::List().size(), 6u);
  root.options.record().bgm = false;
  root.levelData[1].record().starCount = 3;
  ContextPool::SaveAllContext();
  // Blanks both records in memory, so that the values checked below can only come from what was
  // saved.
  root.options.SetRecord({});
  root.levelData[1].SetRecord({});
  ContextPool::LoadAllContext();
  EXPECT_FALSE(root.options.record().bgm);
  EXPECT_EQ(root.levelData[1].record().starCount, 3);
}
