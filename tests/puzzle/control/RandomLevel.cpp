/*
 * Makes level data by chance, within bounds that keep its parts consistent. A builder fills one
 * level step by step: the size first, as the cell arrays depend on it, then blocks and layers, the
 * flow if there is water, goals and perhaps a spawn rule. Every choice comes from the caller's
 * generator, so an added or moved draw changes all that follow.
 */
#include "tests/puzzle/control/RandomLevel.h"

#include <algorithm>

#include "puzzle/views/BlockKinds.h"

namespace {

using enum BlockBlocker;

// Also the mark of a free cell: a large piece may spread only over cells equal to this.
const BlockInfo plain(+BlockType::NORMAL, 0, 0, 0);

// The first kind stands in the lower left cell, the second fills the other three.
constexpr std::pair<BlockBlocker, BlockBlocker> largePieces[] = {
    {ACORN, ACORNNEIGHBOR}, {COLORPOTION, COLORPOTIONNEIGHBOR}, {HIVE, HIVENEIGHBOR}, {MUSHROOM, MUSHROOMNEIGHBOR}};

bool IsLarge(const BlockInfo& block) {
  return std::ranges::any_of(largePieces, [&](const auto& piece) { return block.Is(piece.first); });
}

class Maker {
 public:
  explicit Maker(engine::Random& random) : random_(random) {}

  Data::LevelGameData level;

  // The upper end of Range is left out, so a common board is 4 to 9 wide and 4 to 11 high. One in
  // four is tall, and one in four of the rest is wide, never both.
  void ChooseSize() {
    level.width = random_.Range(4, 10);
    level.height = random_.Range(4, 12);
    if (Rolls(4)) {
      level.height = random_.Range(12, 18);
      level.mapMove = +Any(MapMove::DOWN, MapMove::UP);
    } else if (Rolls(4)) {
      level.width = random_.Range(10, 16);
      level.mapMove = +Any(MapMove::LEFT, MapMove::RIGHT);
    }
    // Only now is the size final.
    level.layerInfo.resize(Cells());
    level.blockInfo.resize(Cells(), plain);
  }

  void Scatter(bool isWater) {
    for (std::size_t i = 0; i < Cells(); ++i) {
      // Cells run up one column after the other: with a height of 5, index 12 is column 2, row 2.
      BlockInfo& block = level.blockInfo[i];
      LayerInfo& layer = level.layerInfo[i];
      if (Rolls(4)) block = AnyBlock();
      if (isWater && Rolls(12)) block = BlockInfo(+Any(BlockType::WATER, BlockType::EMPTYWATER), 0, 0, 0);
      if (Rolls(10)) layer.layerType = +Any(LayerType::NONE, LayerType::CAGEAROUND);
      if (Rolls(5)) layer.layerLife = random_.Range(0, 3);
      if (i % Height() == 0 && Rolls(3)) layer.layerType2 = +LayerType2::SINKERHOLE;
    }
    // A second pass, since a large piece can be fitted only when all its neighbours are known.
    // During the first, later cells would overwrite its parts.
    for (std::size_t i = 0; i < Cells(); ++i)
      if (IsLarge(level.blockInfo[i])) FitLargePiece(i);
  }

  // The lower third rises.
  void Flood() {
    for (std::size_t i = 0; i < Cells(); ++i) {
      const std::size_t row = i % Height();
      // With a height of 10, rows 0 to 2 rise and the others fall. The least height of 4 still
      // gives one rising row.
      const auto way = row < Height() / 3 ? DirectionType::UP : DirectionType::DOWN;
      // Both ends are entries, the lower one for what rises and the upper one for what falls.
      const bool isEntry = row == 0 || row == Height() - 1;
      level.directionInfo.emplace_back(+way, isEntry ? +way : 0);
    }
  }

  void AskFor(int goals) {
    for (; goals > 0; --goals) {
      const BlockInfo block = Rolls(2) ? BlockInfo(+BlockType::NORMAL, 0, 0, random_.Range(0, 3)) : AnyBlock();
      MissionInfo goal{.missionType = +MissionType::BLOCK,
                       .type = block.blockType,
                       .blockColor = Rolls(2) ? block.blockColor : 0,
                       .detailType = block.detailType,
                       .missionCount = random_.Range(1, 20)};
      if (Rolls(4)) goal = {.missionType = +MissionType::LAYER, .missionCount = random_.Range(1, 6)};
      // The line before replaced the whole goal, so its type is chosen only here.
      if (goal.missionType == MissionType::LAYER) goal.type = +Any(LayerType::BUBBLE, LayerType::CAGE);
      level.missionInfo.push_back(goal);
    }
  }

  void AddSpawnRule() {
    const BlockInfo block = AnyBlock();
    // A rule makes single blocks, and a large piece needs four cells. The level then goes without
    // a rule.
    if (IsLarge(block)) return;
    level.spawnInfo.push_back({.blockType = block.blockType,
                               .detailType = block.detailType,
                               .blockColor = block.blockColor,
                               .blockLife = block.blockLife,
                               .max = 4,
                               .spawnCount = 1,
                               .interval = 2});
  }

  // True once in `sides` draws on average.
  bool Rolls(int sides) { return random_.Range(0, sides) == 0; }

 private:
  std::size_t Height() const { return static_cast<std::size_t>(level.height); }
  std::size_t Cells() const { return Height() * static_cast<std::size_t>(level.width); }
  template <class E>
  E Any(E first, E last) {
    // Takes any value from first to last, both included, so the enumerators between them must
    // follow each other without a gap.
    return E(random_.Range(+first, +last + 1));
  }

  // Never gives a plain block: one in eight is a special, one in twelve of the rest a sinker, and
  // the others are obstacles.
  BlockInfo AnyBlock() {
    const int life = random_.Range(0, 2), color = random_.Range(1, 5);
    if (Rolls(8)) return BlockInfo(+BlockType::ITEM, +Any(BlockItem::COL, BlockItem::POP), 0, color);
    if (Rolls(12)) return BlockInfo(+BlockType::SINKER, +BlockSinker::SMALLSINKER, 0, 0);
    std::vector<int> obstacles;
    for (const BlockKind& kind : AllBlockKinds())
      if (kind.type == BlockType::BLOCKER && kind.view.sprite != KindView::Sprite::InEditor)
        obstacles.push_back(kind.detail);
    // The list must hold something, or the remainder would divide by zero.
    return {+BlockType::BLOCKER, obstacles[random_() % obstacles.size()], life, color};
  }

  // It takes the cells above and to the right, or is none.
  void FitLargePiece(std::size_t i) {
    const auto others = {i + 1, i + Height(), i + Height() + 1};
    // The first two tests rule out the top row and the last column. They must come first, as the
    // cells read after them would not exist there.
    const bool fits = i % Height() + 1 < Height() && i + Height() < Cells() &&
                      std::ranges::all_of(others, [&](std::size_t other) { return level.blockInfo[other] == plain; });
    BlockInfo& block = level.blockInfo[i];
    // As a plain block it matches no pair in the loop below, so nothing else is touched.
    if (!fits) block = plain;
    for (const auto& [main, neighbor] : largePieces) {
      if (!block.Is(main)) continue;
      level.layerInfo[i] = {};
      for (const std::size_t other : others) {
        level.layerInfo[other] = {};
        // The parts share the life and colour of the piece. Being no longer plain, they also keep
        // later pieces off.
        level.blockInfo[other] = {+BlockType::BLOCKER, +neighbor, block.blockLife, block.blockColor};
      }
    }
  }

  engine::Random& random_;
};

}  // namespace

Data::LevelGameData RandomLevel(engine::Random& random) {
  Maker maker(random);
  maker.ChooseSize();
  // Rolled once and kept, because the water blocks and the flow have to agree.
  const bool isWater = maker.Rolls(5);
  maker.Scatter(isWater);
  if (isWater) maker.Flood();
  maker.AskFor(random.Range(1, 5));
  if (maker.Rolls(2)) maker.AddSpawnRule();

  Data::LevelGameData& level = maker.level;
  level.key = "random";
  level.stage = random.Range(0, 50);
  level.touchLimit = random.Range(5, 25);
  level.rate = {2, 1, 1, 1, 0, 0};
  level.easyRate = {1, 1, 1, 0, 0, 0};
  if (!maker.Rolls(4)) level.starCondition = {1000, 2000, 5000};
  return level;
}
