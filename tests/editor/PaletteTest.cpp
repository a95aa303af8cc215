/*
 * Checks the palette from which the designer takes brushes. The palette is a single shared object
 * that remembers the last colour and the hits between calls, so the order of the takes in the
 * first test matters. The second test goes through the kinds of block and asks for a sprite for
 * each number of hits on offer.
 */
#include "editor/Palette.h"

#include <gtest/gtest.h>

#include "engine/draw/Sprite.h"
#include "puzzle/views/BlockKinds.h"
#include "puzzle/views/BlockSpriteName.h"
#include "tests/Assets.h"

namespace {

std::size_t Named(const std::string& name) {
  const auto found = std::ranges::find(Palette::Kinds(), name, &Palette::Kind::name);
  EXPECT_NE(found, Palette::Kinds().end()) << name;
  return static_cast<std::size_t>(found - Palette::Kinds().begin());
}

}  // namespace

TEST(Palette, GivesEachBrushItsColourAndHits) {
  const World world;
  Palette& palette = Palette::Current();
  const auto take = [&](const char* name) {
    palette.Take(Named(name));
    return palette.Now().block;
  };
  take("RED");
  // COLORBRICK takes over the colour of the brush held before: red after RED, none after BRICK.
  EXPECT_EQ(take("COLORBRICK").blockColor, +BlockColor::RED);
  EXPECT_EQ(take("BRICK").blockColor, 0);
  EXPECT_EQ(take("COLORBRICK").blockColor, 0) << "the brick had none";
  palette.ChangeHits(1);
  EXPECT_EQ(palette.Hits(), 0) << "there is no choice";

  take("BROOCH");
  std::vector<int> hits{palette.Hits()};
  for (const int by : {-1, 1, 1, -1}) {
    palette.ChangeHits(by);
    hits.push_back(palette.Hits());
  }
  // BROOCH allows 3 to 4 hits. From 3, the steps -1, +1, +1, -1 give 3, 4, 4, 3, as the ends hold.
  EXPECT_EQ(hits, (std::vector{3, 3, 4, 4, 3}));
  palette.Take(Named("CAGE"));
  palette.ChangeHits(1);
  EXPECT_EQ(palette.Now().layer.layerLife, 1);
}

TEST(Palette, HoldsNothingThatCannotBeSeen) {
  const World world;
  OpenDrawings();
  for (const Palette::Kind& kind : Palette::Kinds()) {
    BlockInfo block = kind.brush.block;
    // Layers, and blocks whose view never has a sprite, need no picture.
    if (kind.brush.kind != Brush::Kind::Block || KindOf(block).view.sprite == KindView::Sprite::Never) continue;
    for (int hits = kind.least; hits <= kind.most; ++hits) {
      if (kind.HasHits()) block.blockLife = hits;
      const std::string picture = BlockSpriteName::GetBlockName(block);
      EXPECT_TRUE(engine::Sprites::Find(picture)) << kind.name << " with " << hits << " hits: " << picture;
    }
  }
}
