/*
 * Exercises three editor helpers: the export of levels as a table, the handing of an edited level
 * to the game, and the sizing of a part by its page.
 */
#include <gmock/gmock.h>

#include "player/Root.h"
#include "puzzle/level/LevelText.h"
#include "spare/editor/DependentAnchorInfo.h"
#include "spare/editor/LevelCsv.h"
#include "spare/editor/PlayWithCallback.h"
#include "tests/editor/DrawnLevels.h"

TEST(SpareEditor, ListsLevelsForASpreadsheet) {
  const Assets assets;
  Data::LevelGameData level = ReadLevelText(R"({
    "stage": 3, "rate": [1], "easyRate": [1], "goals": { "BRICK": 30, "RED": 9, "BUBBLE": 12 }, "scroll": "UP",
    "legend": { "c": { "layer": "CAGEAROUND" } }, "board": [".cc"]
  })");
  EXPECT_TRUE(SaveCSVDirectly("MASTER", {level}));
  EXPECT_THAT(assets.Read("level.csv"), testing::StartsWith("stage,mapMove,cagearoundCount,missionInfo1.missionType,"));
  // The two cages on the board give the second 2. Each goal fills four columns, ending in its
  // count, and the unused fourth goal is filled with NONE.
  EXPECT_THAT(assets.Read("level.csv"),
              testing::EndsWith("\n3,2,2,BLOCK,BLOCKER,BRICK,30,BLOCK,NORMAL,RED,9,LAYER,BUBBLE,NONE,12,NONE,NONE,"
                                "NONE,NONE\n\n"));
  // Names that are not accepted give false, among them one that would lead out of the folder.
  EXPECT_FALSE(SaveCSVDirectly("SPRING", {level}));
  EXPECT_FALSE(SaveCSVDirectly("../x", {level}));
}

TEST(SpareEditor, MakesTheSavedLevelTheNextToBePlayed) {
  const Assets assets;
  Editor editor;
  Root::SetStaticInstance(std::make_unique<Data::Root>());
  editor.level.Change([](Data::LevelGameData& level) { level.touchLimit = 33; });
  bool isSaved = false;
  // The task runs on by itself after Forget, so its result arrives through the callback while the
  // frames below are stepped. The flag it captures must live until then.
  PlayWithCallback([&](bool saved) { isSaved = saved; }).Forget();
  for (int frame = 0; frame < 10; ++frame) editor.world.Step(0.02);
  EXPECT_TRUE(isSaved);
  EXPECT_EQ(Root::Data().currentLevel.touchLimit, 33);
}

TEST(SpareEditor, PartsAreAsLargeAsTheirPageOrAShareOfIt) {
  using enum DependentAnchor::Axis;
  using enum DependentAnchor::Method;
  World world;
  SceneObject& part = world.Make("Part");
  const engine::Rect& rect = part.MakeRect();
  // Without any rule both sides are taken from the page. A rule touches just its own axis: 300 *
  // 0.5 = 150 for the width, later 80 - 10 = 70 for the height.
  DependentAnchorInfo{&part}.Apply({300, 50});
  EXPECT_EQ(rect.Size(), (Vec2{300, 50}));
  DependentAnchorInfo{&part, {{X, MULTIPLEX, 0.5f}}}.Apply({300, 80});
  EXPECT_EQ(rect.Size(), (Vec2{150, 50})) << "the other side stays";
  DependentAnchorInfo{&part, {{Y, PLUS, -10}}}.Apply({300, 80});
  EXPECT_EQ(rect.Size(), (Vec2{150, 70}));
}
