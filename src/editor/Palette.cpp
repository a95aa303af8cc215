/*
 * Builds the fixed table of brush kinds once and keeps the designer's choices apart from it: hits
 * for each kind, the last colour, and whether whole lines are taken. A kind is known by its index
 * in the table, and hits_ runs in the same order. BrushOf lays the choices over a copy of the
 * kind's brush, Now adds the lines, and whatever alters a choice fires `changed`.
 */
#include "editor/Palette.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "puzzle/level/LevelWords.h"

namespace {

using Kind = Palette::Kind;
using enum BlockBlocker;

// What the texts of levels call it, for designers read both.
std::string NameOf(const Brush& brush) {
  // Indexed by the number in brush.way, so the order has to match the values of DirectionType;
  // at() throws for a number beyond the list.
  static constexpr std::array ways{"", "DOWN", "UP", "LEFT", "RIGHT"};
  const BlockInfo& block = brush.block;
  switch (brush.kind) {
    case Brush::Kind::Layer:
      return brush.layer.layerType == LayerType::NONE
                 ? "CELL"
                 : WordOf({.missionType = +MissionType::LAYER, .type = brush.layer.layerType});
    case Brush::Kind::Gate: return "SINKERHOLE";
    case Brush::Kind::Block:
      return WordOf({.missionType = +MissionType::BLOCK,
                     .type = block.blockType,
                     .blockColor = block.blockColor,
                     .detailType = block.detailType});
    case Brush::Kind::Flow: return fmt::format("FLOW {}", ways.at(static_cast<std::size_t>(brush.way)));
    case Brush::Kind::Entry: return fmt::format("ENTRY {}", ways.at(static_cast<std::size_t>(brush.way)));
  }
  return {};
}

// `first` is what a brush starts with, the other two are its range. {2, 0, 2} starts at 2 and can
// go down to 0; {8} stays at 8, because an empty range offers no choice.
struct Hits {
  int first = 0, least = 0, most = 0;
};

class Table {
 public:
  // Marks only the kind that is added next; Add clears the mark as it uses it.
  Table& Group() {
    beginsGroup_ = true;
    return *this;
  }
  template <class Detail>
  Table& Block(BlockType type, Detail detail, Hits hits = {}, bool keepsColor = false) {
    // The colour is 0 here; with keepsColor, BrushOf puts the designer's last colour in its place.
    return Add({.kind = Brush::Kind::Block, .block{+type, static_cast<int>(detail), hits.first, 0}}, hits, keepsColor);
  }
  Table& Color(BlockColor color) { return Add({.kind = Brush::Kind::Block, .block{+BlockType::NORMAL, 0, 0, +color}}); }
  Table& Obstacle(BlockBlocker kind, Hits hits = {}) { return Block(BlockType::BLOCKER, kind, hits); }
  Table& Colored(BlockBlocker kind, Hits hits = {}) { return Block(BlockType::BLOCKER, kind, hits, true); }
  Table& Layer(LayerType type, Hits hits = {}) {
    return Add({.kind = Brush::Kind::Layer, .layer{+type, hits.first, 0}}, hits);
  }
  Table& Gate() { return Add({.kind = Brush::Kind::Gate}); }
  Table& Ways(Brush::Kind kind) {
    for (const DirectionType way : {DirectionType::DOWN, DirectionType::UP, DirectionType::LEFT, DirectionType::RIGHT})
      Add({.kind = kind, .way = +way});
    return *this;
  }
  std::vector<Kind> kinds;

 private:
  Table& Add(const Brush& brush, Hits hits = {}, bool keepsColor = false) {
    kinds.push_back({.name = NameOf(brush),
                     .brush = brush,
                     .least = hits.least,
                     .most = hits.most,
                     .keepsColor = keepsColor,
                     .beginsGroup = std::exchange(beginsGroup_, false)});
    return *this;
  }
  bool beginsGroup_ = false;
};

std::vector<Kind> MakeKinds() {
  Table table;
  table.Group();
  // Relies on the colours being numbered from 0 without gaps up to ORANGE; one with a higher
  // number would get no brush.
  for (int color = 0; color <= +BlockColor::ORANGE; ++color) table.Color(BlockColor(color));

  table.Group().Block(BlockType::ITEM, BlockItem::COL).Block(BlockType::ITEM, BlockItem::ROW);
  table.Block(BlockType::ITEM, BlockItem::BOMB).Block(BlockType::ITEM, BlockItem::POP, {}, true);

  table.Group().Block(BlockType::SINKER, BlockSinker::SMALLSINKER).Block(BlockType::SINKER, BlockSinker::BIGSINKER);

  table.Group().Obstacle(HYARANGEA).Colored(COLORHYARANGEA).Obstacle(BRICK, {0, 0, 2}).Colored(COLORBRICK);
  table.Obstacle(METALBRICK).Obstacle(BEE).Obstacle(HIVE, {2, 0, 2}).Obstacle(CLOUD).Obstacle(BROOCH, {3, 3, 4});
  table.Colored(CHAMELEON).Obstacle(RAFFLESIA, {1, 0, 1}).Obstacle(FLYTRAP, {1, 0, 1}).Obstacle(ACORN, {8});
  table.Obstacle(BALLOON).Obstacle(JAM, {1}).Obstacle(APPLE, {2, 0, 2}).Obstacle(STRAWBERRYCLOSE);
  table.Obstacle(STRAWBERRYOPEN).Colored(COLORPOTION, {3}).Obstacle(CARROT, {0, 0, 4}).Obstacle(CARROTEMPTY, {0, 0, 4});
  table.Obstacle(MUSHROOM, {3, 3, 4}).Obstacle(HONEYJAR, {1}).Obstacle(HARP, {3, 0, 3}).Colored(COLORPOT);
  table.Obstacle(CRYSTAL, {1}).Obstacle(LAMP, {2}).Obstacle(BUTTERFLY, {0, 0, 1}).Obstacle(BUBBLEMAKER).Obstacle(BATH);
  table.Obstacle(MARVANE, {1}).Block(BlockType::WATER, 0, {}, true).Block(BlockType::EMPTYWATER, 0);

  table.Group().Layer(LayerType::NONE).Layer(LayerType::BUBBLE).Layer(LayerType::CAGE, {0, 0, 1});
  table.Layer(LayerType::CAGEAROUND).Layer(LayerType::LOCK).Layer(LayerType::UNLOCK).Layer(LayerType::DUSTMAN);
  table.Group().Gate();
  table.Group().Ways(Brush::Kind::Flow);
  table.Group().Ways(Brush::Kind::Entry);
  return table.kinds;
}

}  // namespace

const std::vector<Kind>& Palette::Kinds() {
  // Made at the first call and then shared, so references to its kinds stay valid while the
  // program runs.
  static const std::vector<Kind> kinds = MakeKinds();
  return kinds;
}

int Palette::HitsOf(const Brush& brush) {
  return brush.kind == Brush::Kind::Layer ? brush.layer.layerLife : brush.block.blockLife;
}

Palette::Palette() {
  for (const Kind& kind : Kinds()) hits_.push_back(HitsOf(kind.brush));
}

void Palette::Take(std::size_t kind) {
  const Brush brush = BrushOf(kind);
  // Every block brush sets the colour, also one that has none of its own. After colour 3,
  // COLORBRICK paints in 3 and leaves it so, but taking HIVE sets it to 0. Layers, gates and ways
  // do not touch it.
  if (brush.kind == Brush::Kind::Block) color_ = brush.block.blockColor;
  inHand_ = kind;
  changed();
}

Brush Palette::BrushOf(std::size_t kind) const {
  // A copy, since the table is shared and must keep its first values.
  Brush brush = Kinds()[kind].brush;
  (brush.kind == Brush::Kind::Layer ? brush.layer.layerLife : brush.block.blockLife) = hits_[kind];
  if (Kinds()[kind].keepsColor) brush.block.blockColor = color_;
  return brush;
}

Brush Palette::Now() const {
  Brush brush = BrushOf(inHand_);
  brush.takesLine = takesLines_;
  return brush;
}

void Palette::ChangeHits(int by) {
  const Kind& kind = Kinds()[inHand_];
  if (!kind.HasHits()) return;
  // Stops at the ends of the range: a HIVE at 2 stays at 2 with one more and goes to 1 with one
  // less. `changed` fires even if the number stayed the same.
  hits_[inHand_] = std::clamp(hits_[inHand_] + by, kind.least, kind.most);
  changed();
}

void Palette::SetTakesLines(bool takes) {
  takesLines_ = takes;
  changed();
}
