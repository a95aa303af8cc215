/*
 * Checks what the description of a block leads to: a sprite name, a goal icon, a sound and points.
 * The first three tests compare picked samples with literal answers, so they need no assets. The
 * last one walks the table of block kinds and asks the sprite and template stores whether the
 * names resolve, which is why it opens the drawings first.
 */
#include "puzzle/views/BlockKinds.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/draw/Sprite.h"
#include "engine/ui/Templates.h"
#include "puzzle/views/BlockScore.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/BlockSpriteName.h"
#include "tests/Assets.h"

namespace {

using enum BlockBlocker;

// The fields go in as type, detail, life, color. Without a color the block is RANDOM, which the
// samples below expect to end in "_m" or "_w", depending on the kind.
BlockInfo Obstacle(BlockBlocker kind, int life, BlockColor color = BlockColor::RANDOM) {
  return {+BlockType::BLOCKER, +kind, life, +color};
}
BlockInfo Special(BlockItem kind, BlockColor color = BlockColor::RANDOM) {
  return {+BlockType::ITEM, +kind, 0, +color};
}

TEST(BlockKindsTest, PicturesTellKindColorAndLife) {
  // Life can change the whole name and not just its number: CARROTEMPTY is "carrot_empty_1" with 1
  // life but "carrot_2" with 2. The space after "linebreaker_row" belongs to the expected name.
  // The number 30 stands for a kind without a picture and must give an empty name.
  const std::vector<std::pair<BlockInfo, std::string>> cases{
      {{+BlockType::NORMAL, 0, 0, +BlockColor::PINK}, "block_purple"},
      {Special(BlockItem::ROW), "linebreaker_row "},
      {Special(BlockItem::POP, BlockColor::BLUE), "windmill_b"},
      {Special(BlockItem::POP), "windmill_w"},
      {Obstacle(JAM, 2, BlockColor::YELLOW), "blocker_around_jam_y_2"},
      {Obstacle(COLORBRICK, 0), "blocker_around_fixed_m"},
      {Obstacle(COLORPOT, 0), "magicpot_w"},
      {Obstacle(CARROTEMPTY, 1), "carrot_empty_1"},
      {Obstacle(CARROTEMPTY, 2), "carrot_2"},
      {Obstacle(CHAMELEON, 0, BlockColor::RED), "block_red"},
      {Obstacle(static_cast<BlockBlocker>(30), 1), ""},
  };
  for (const auto& [info, name] : cases) EXPECT_EQ(BlockSpriteName::GetBlockName(info), name);
  EXPECT_EQ(BlockSpriteName::GetLayerName({+LayerType::CAGE, 2, 0}), "cage_2");
  // The first sample is the pink block, so the state adds "_bomb" to "block_purple". For COLROW
  // the answer is empty, not the plain block.
  EXPECT_EQ(BlockSpriteName::GetStateName(BlockItem::BOMB, cases[0].first), "block_purple_bomb");
  EXPECT_EQ(BlockSpriteName::GetStateName(BlockItem::COLROW, cases[0].first), "");
}

TEST(BlockKindsTest, GoalsHaveIconsOfTheirOwn) {
  MissionInfo goal{.missionType = +MissionType::BLOCK, .type = +BlockType::BLOCKER, .detailType = +COLORPOTION};
  EXPECT_EQ(BlockSpriteName::GetMissionName(goal), "colorsilvercup_m");
  goal.blockColor = +BlockColor::RED;
  EXPECT_EQ(BlockSpriteName::GetMissionName(goal), "colorsilvercup_r");
  // The goal keeps its red color and its detail type here; the changed type and the parameter's
  // flag must decide the icon.
  goal.type = +BlockType::WATER;
  const PuzzleMission::MissionParameter colored{goal, true};
  EXPECT_EQ(BlockSpriteName::GetMissionName(goal, &colored), "potion_color");
  // Assigning a new value drops the color and detail type left from the steps above.
  goal = {.missionType = +MissionType::LAYER, .type = +LayerType::CAGE};
  EXPECT_EQ(BlockSpriteName::GetMissionName(goal), "cage_0");
}

TEST(BlockKindsTest, SoundsAndPointsComeFromTheKind) {
  EXPECT_EQ(BlockSound::NameOf(BlockItem::COL, 1), "booster_barrel");
  EXPECT_EQ(BlockSound::NameOf(BlockItem::EXTENDBOMB, 0), "");
  EXPECT_EQ(BlockSound::NameOf(HONEYJAR, 2), "");
  EXPECT_EQ(BlockSound::NameOf(ACORNNEIGHBOR, 0), "");
  EXPECT_EQ(BlockScore::GetScore({+BlockType::NORMAL, 0, 0, 1}), 10);
  EXPECT_EQ(BlockScore::GetScore({+BlockType::SINKER, +BlockSinker::BIGSINKER, 0, 0}), 10000);
  EXPECT_EQ(BlockScore::GetScore(Obstacle(LAMP, 0)), 0);
  EXPECT_EQ(BlockScore::GetLayerScore({+LayerType::BUBBLE, 0, 0}), 500);
}

// Whatever a level may hold is drawn, and every view that a row names has its template.
TEST(BlockKindsTest, NothingOnTheBoardIsMissing) {
  OpenDrawings();
  // An empty name passes, as a kind may have no picture of its own; a name that is given must be
  // found.
  const auto isDrawn = [](const std::string& name) { return name.empty() || engine::Sprites::Find(name); };
  // These blockers are asked for with a life of 1, BROOCH with 3 and the rest with 0. Life is part
  // of names such as "blocker_around_jam_y_2", so a wrong one here would look for another picture.
  const std::set<BlockBlocker> wearing{RAFFLESIA, JAM, APPLE, FLYTRAP, HIVE, HONEYJAR, HARP, CRYSTAL, LAMP, CARROT};
  for (const BlockKind& kind : AllBlockKinds()) {
    // The type is compared too, because detail numbers are counted per type and an item may share
    // its number with a blocker.
    const bool hasLives = kind.type == BlockType::BLOCKER && wearing.contains(static_cast<BlockBlocker>(kind.detail));
    const int life = kind.detail == +BROOCH && kind.type == BlockType::BLOCKER ? 3 : hasLives ? 1 : 0;
    for (int color = 0; color <= +BlockColor::ORANGE; ++color) {
      const std::string name = BlockSpriteName::GetBlockName({+kind.type, kind.detail, life, color});
      EXPECT_TRUE(isDrawn(name)) << name;
    }
    if (!kind.view.name.empty()) EXPECT_TRUE(engine::Templates::Exists(kind.view.name)) << kind.view.name;
  }
}

}  // namespace
