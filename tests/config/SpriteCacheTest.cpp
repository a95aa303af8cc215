/*
 * Checks that drawings are found by name only through the caches and atlases registered with the
 * helper, and that the game's own caches load in steps. The fixture writes an index of three
 * drawings, two atlases that take whole folders, and two caches, one naming drawings and one
 * naming an atlas. What is registered outlives a single call, so the order of adding and removing
 * decides what each lookup finds.
 */
#include <gmock/gmock.h>

#include "config/AtlasManager.h"
#include "config/GUIStyleCacheHelper.h"
#include "config/MaterialCacheHelper.h"
#include "config/ResourcesCacheHelper.h"
#include "config/SpriteCacheHelper.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::Resources;
using engine::Sprites;

struct SpriteCacheTest : testing::Test {
  SpriteCacheTest() {
    const std::string numbers = "\t10 10 0 0 0 0 0 0 0 0 0 0 0 0 1 1\n";
    folder.Write("art/index", "board\trose" + numbers + "board\tlily" + numbers + "team\tbadge" + numbers);
    folder.Write("Board.asset", R"({"is":"SpriteAtlas","folders":["board"]})");
    folder.Write("Team.asset", R"({"is":"SpriteAtlas","folders":["team"]})");
    // There is no drawing called tulip, so this entry leads nowhere.
    folder.Write("One.asset", R"({"is":"SpriteCacheScriptable","sprites":["lily","tulip"]})");
    folder.Write("Two.asset", R"({"is":"SpriteCacheScriptable","atlases":["Team"]})");
    Resources::Open(folder.Path());
    Sprites::Open(folder / "art");
  }
  ~SpriteCacheTest() override { Resources::Open("assets"); }

  // Turns a missing drawing into an empty name, so that one comparison covers both outcomes.
  static std::string Find(const char* name) {
    const engine::Sprite* sprite = SpriteCacheHelper::Get(name);
    return sprite ? sprite->name : "";
  }
  TemporaryFolder folder;
  World world;
};

TEST_F(SpriteCacheTest, FindsDrawingsInWhatWasAdded) {
  const auto one = Resources::Load<SpriteCacheScriptable>("One"), two = Resources::Load<SpriteCacheScriptable>("Two");
  const auto board = Resources::Load<SpriteAtlas>("Board");
  EXPECT_EQ(Find("lily"), "") << "nothing is registered yet";
  SpriteCacheHelper::AddSpriteCacheScriptable(one);
  EXPECT_EQ(Find("lily"), "lily");
  EXPECT_EQ(Find("tulip"), "");
  // The drawing exists, but no registered cache or atlas holds it yet.
  EXPECT_EQ(Find("rose"), "");

  SpriteCacheHelper::InitializeManually({two});
  SpriteCacheHelper::InitializeManually({nullptr});
  EXPECT_EQ(Find("badge"), "badge") << "what is missing replaces nothing";
  EXPECT_EQ(Find("lily"), "lily") << "what others have added outlives the lobby's rebuilding";

  SpriteCacheHelper::AddAtlasDynamically(board);
  EXPECT_EQ(Find("rose"), "rose");
  // Both the board atlas and the first cache hold lily, so it is gone only once both are removed.
  SpriteCacheHelper::RemoveAtlasDynamically(board);
  SpriteCacheHelper::RemoveSpriteCacheScriptable(one);
  EXPECT_EQ(Find("rose") + Find("lily"), "");
}

TEST_F(SpriteCacheTest, LoadsTheGamesOwnAssetsStepByStep) {
  Resources::Open("assets");
  std::vector<float> told;
  // The first progress is told within the call itself and one more in each frame, so two steps
  // finish the loading.
  auto load = ResourcesCacheHelper::InitializeAsync([&](float progress) { told.push_back(progress); });
  EXPECT_THAT(told, testing::ElementsAre(0.33f));
  world.Step(0.1);
  EXPECT_THAT(told, testing::ElementsAre(0.33f, 0.66f));
  world.Step(0.1);
  EXPECT_THAT(told, testing::ElementsAre(0.33f, 0.66f, 1));
  EXPECT_TRUE(load.IsDone());
  // A second call finds everything loaded and is done without a frame.
  EXPECT_TRUE(ResourcesCacheHelper::InitializeAsync().IsDone());
  EXPECT_EQ(Find("badge"), "badge");
  EXPECT_EQ(MaterialCacheHelper::Get("Title")->stroke, 4);
  EXPECT_EQ(GUIStyleCacheHelper::Get("ToolButton")->background, "btn_blue");
}

}  // namespace
