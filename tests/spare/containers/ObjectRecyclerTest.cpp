/*
 * Follows a pool of three copies under one parent as they are lent, returned and lent again, with
 * a listener that notes the free and total counts after each change.
 */
#include "spare/containers/ObjectRecycler.h"

#include <gmock/gmock.h>

#include "tests/TemplateFolder.h"

namespace {

using testing::ElementsAre;

TEST(ObjectRecyclerTest, LendsCopiesAndTakesThemBack) {
  TemplateFolder templates;
  World world;
  templates.Write("Lamp", "{}");
  SceneObject& shelf = world.Make("shelf");
  ObjectRecycler lamps(engine::Templates::Make("Lamp"), 3, &shelf);
  std::vector<std::pair<int, int>> told;
  lamps.onObjectRecyclerChanged.Add([&](int free, int total) { told.emplace_back(free, total); });
  EXPECT_EQ(shelf.Children().size(), 3u);
  // The first copy lent is the parent's first child.
  EXPECT_EQ(lamps.NextFree(), Ref(shelf.Children()[0]));
  const Ref<SceneObject> second = lamps.NextFree();
  lamps.NextFree();
  EXPECT_TRUE(lamps.NextFree()->IsActive());
  lamps.FreeObject(second);
  EXPECT_EQ(lamps.NextFree(), second);
  using Pair = std::pair<int, int>;
  // The fourth loan finds nothing free, so the pool grows from 3 to 4 and still has 0 free. The
  // returned copy makes it 1, and lending that one again 0.
  EXPECT_THAT(told, ElementsAre(Pair{2, 3}, Pair{1, 3}, Pair{0, 3}, Pair{0, 4}, Pair{1, 4}, Pair{0, 4}));
  lamps.FreeAll();
  EXPECT_FALSE(second->IsActive());
  // FreeAll switches the copies off without telling the listener, so the count stays at six.
  EXPECT_EQ(told.size(), 6u);
}

}  // namespace
