/*
 * Takes copies of two templates, Row and Box, out of the static Pool, hands them back and checks
 * what the pool then counts as in use or as prepared. Time passes only when a test steps the
 * fixture's World, so a test chooses the frame in which a deferred return takes effect. The last
 * tests cover warming up, clearing and the recorders that write down how many copies a run held at
 * once.
 */
#include "spare/pools/Pool.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "engine/draw/Canvas.h"
#include "spare/pools/PoolRecorders.h"
#include "tests/utilities/TemplateFolder.h"

using ZDPool::Pool;

namespace {

class PoolTest : public testing::Test {
 protected:
  World world;
  TemplateFolder templates{"Row", "Box"};
};

TEST_F(PoolTest, ACopyHandedBackIsFreeInTheNextFrame) {
  const Ref<SceneObject> list = &world.Make("list"), row = Pool::GetItem("Row", list);
  Pool::Abandon(row);
  EXPECT_FALSE(row->IsActive());
  // The name is matched without regard to case: once handed back, this copy is lent again under
  // "Row".
  const Ref<SceneObject> second = Pool::GetItem("row");
  EXPECT_NE(second, row);
  world.Step(0.1);
  world.Step(0.1);
  // Only the first copy is ready here, as the second is still held. AbandonImmediate below needs
  // no frame at all.
  EXPECT_EQ(Pool::GetPreparedItemCount("Row"), 1);
  EXPECT_EQ(Pool::GetItem("Row"), row);
  Pool::AbandonImmediate(second);
  EXPECT_EQ(Pool::GetItem("Row"), second);
  EXPECT_EQ(Pool::GetUsingItems().size(), 2u);
}

TEST_F(PoolTest, ACopyTakenAgainIsNotFreedBehindItsHolder) {
  const Ref<SceneObject> row = Pool::GetItem("Row");
  Pool::Abandon(row);
  Pool::AbandonImmediate(row);
  EXPECT_EQ(Pool::GetItem("Row"), row);
  // The first Abandon is still pending when the copy is taken again. These frames give it time to
  // run, and it must not free what now has a holder.
  for (int i = 0; i < 3; ++i) world.Step(0.1);
  EXPECT_TRUE(Pool::IsOccupied(row));
  EXPECT_NE(Pool::GetItem("Row"), row);
}

TEST_F(PoolTest, CopiesMayVanishWithTheirParents) {
  const Ref<SceneObject> list = &world.Make("list");
  Pool::GetItem("Row", list);
  // One copy is in use and one is on its way back when their parent is destroyed. The pool has to
  // forget both, so that only the copy taken afterwards is counted.
  Pool::Abandon(Pool::GetItem("Row", list));
  world.DestroyNow(*list);
  world.Step(0.1);
  EXPECT_TRUE(Pool::GetItem("Row"));
  EXPECT_EQ(Pool::GetUsingItems("Row").size(), 1u);
  EXPECT_THROW(Pool::GetItem("Missing"), std::invalid_argument);
  EXPECT_FALSE(Pool::Contains("Missing"));
}

TEST_F(PoolTest, WarmingUpIsSpreadOverFrames) {
  EXPECT_NO_THROW(Pool::GetWarmUpInfosFromSetting());
  Pool::WarmUpItem("Row", 2);
  // The number is a total to reach, not an amount to add: asking for 1 when 2 are ready changes
  // nothing.
  Pool::WarmUpItem("Row", 1);
  EXPECT_EQ(Pool::GetPreparedItemCount("Row"), 2);
  int done = 0;
  Pool::WarmUpByRecordAsync({{"Row", 3}, {"Box", 2}}, [&](int now, int) { done = now; }).Forget();
  // Nine frames at most, so that a stalled warm-up fails the test instead of hanging it. Progress
  // counts all copies, 3 + 2 = 5, and the record adds to what is ready: 2 + 3 = 5 of Row.
  for (int i = 0; i < 9 && done < 5; ++i) world.Step(0.1);
  EXPECT_EQ(done, 5);
  EXPECT_EQ(Pool::GetPreparedItemCount("Row"), 5);
}

TEST_F(PoolTest, HandsOutComponentsAndKeepsItsCopiesOnDemand) {
  auto row = Pool::GetItemAsync<ZDPool::Recycler>("Row");
  for (int i = 0; i < 3; ++i) world.Step(0.1);
  EXPECT_EQ(row.await_resume()->itemName, "Row");
  EXPECT_EQ(Pool::GetUsingItems<ZDPool::Recycler>("Row").size(), 1u);
  // The component type filters the list, and a Row carries no Canvas.
  EXPECT_TRUE(Pool::GetUsingItems<engine::Canvas>("Row").empty());
  Pool::SetClearFlag(ZDPool::ClearFlag::DontClear);
  Pool::Clear();
  EXPECT_TRUE(Pool::Contains("Row"));
  // The argument overrides DontClear, which made the plain Clear above keep the copies.
  Pool::Clear(true);
  EXPECT_FALSE(Pool::Contains("Row"));
}

TEST_F(PoolTest, RecordersTellHowManyCopiesARunNeeds) {
  // A name of its own for each run, since the files in the folder are counted at the end.
  const auto folder = std::filesystem::temp_directory_path() / ("pool" + engine::NewGuid());
  engine::Files::SetFolder(folder);
  for (const bool simple : {true, false}) {
    const auto recorder = ZDPool::PoolRecordManager::Start(simple);
    Pool::ClearPool();
    // Both are held at the same time, so the run needs 2 copies. The summary keeps that peak
    // although both are handed back before it is written.
    const Ref<SceneObject> a = Pool::GetItem("Row"), b = Pool::GetItem("Row");
    Pool::AbandonImmediate(a);
    Pool::AbandonImmediate(b);
    recorder->WriteProfile();
    const auto summary = ZDPool::PoolRecordManager::ReadLatestSummary();
    EXPECT_EQ(Pool::GetRecorder(), recorder);
    ASSERT_EQ(summary.size(), 1u);
    EXPECT_EQ(summary[0].count, 2);
  }
  EXPECT_EQ(engine::Files::List("").size(), 4u);  // the second summary took a name of its own
  std::filesystem::remove_all(folder);
}

}  // namespace
