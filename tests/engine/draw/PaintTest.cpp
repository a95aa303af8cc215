#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/draw/Letters.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/Painter.h"
#include "engine/draw/TextLayout.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// Notes what is drawn.
struct Recorder : Painter {
  struct Piece {
    Box part, place;
  };
  std::vector<Piece> pieces;
  std::vector<Vertex> vertices;

  void Draw(const Sprite&, Box part, Box place, Color, bool) override { pieces.push_back({part, place}); }
  void Draw(const Sprite&, Vec2, Vec2, Vec2, Color, bool) override {}
  void Draw(const Sprite*, std::span<const Vertex> added, std::span<const std::uint32_t>, Color, bool) override {
    vertices.assign(added.begin(), added.end());
  }
  void Draw(const Text&, Box, float, Color) override {}
};

std::vector<float> Widths(const Recorder& recorder) {
  std::vector<float> widths;
  for (const Recorder::Piece& piece : recorder.pieces) widths.push_back(piece.place.width);
  return widths;
}

TEST(ImageTest, KeepsItsEdgesWhenItStretchesAndFillsFromTheLeft) {
  World world;
  const Sprite button{.name = "button", .size = {200, 100}, .slice = {50, 0, 50, 0}};
  Image& image = world.Make("image").Add<Image>();
  image.SetSprite(&button);
  image.Object().MakeRect().SetSize({400, 50});
  Recorder recorder;
  image.Paint(recorder, {});
  EXPECT_THAT(Widths(recorder), ElementsAre(25, 350, 25)) << "half as high, so the ends are half as wide";

  recorder = {};
  image.amount = 0.25f;
  image.Paint(recorder, {});
  EXPECT_THAT(Widths(recorder), ElementsAre(25, 75));
  EXPECT_FLOAT_EQ(recorder.pieces[1].part.width, 0.5f * 75 / 350);

  recorder = {};
  image.amount = -1;
  image.Paint(recorder, {});
  EXPECT_TRUE(recorder.pieces.empty());
}

TEST(MeshTest, RepeatsATextureWithinItsDrawing) {
  World world;
  const Sprite pattern{.name = "pattern", .size = {100, 100}};
  MeshView& view = world.Make("mesh").Add<MeshView>();
  auto mesh = std::make_shared<Mesh>();
  mesh->vertices = {{{0, 0}, {0, 0}, {}}, {{3, 0}, {3, 0}, {}}, {{3, 1}, {3, 1}, {}}, {{0, 1}, {0, 1}, {}}};
  mesh->triangles = {0, 1, 2, 0, 2, 3};
  view.mesh = mesh;
  view.material->sprite = &pattern;
  view.material->offset = {0.5f, 0};
  Recorder recorder;
  view.Paint(recorder, {});
  float seen = 0;
  for (const Vertex& vertex : recorder.vertices) {
    EXPECT_TRUE(vertex.texture.x >= 0 && vertex.texture.x <= 1) << vertex.texture.x;
    const float shift = vertex.place.x + 0.5f - vertex.texture.x;
    EXPECT_NEAR(shift, std::round(shift), 1e-4) << "each piece shows the part of the drawing that belongs there";
    seen = std::max(seen, vertex.place.x);
  }
  EXPECT_EQ(seen, 3);
}

struct TextTest : testing::Test {
  World world;
  Text& text = world.Make("text").Add<Text>();
};

TEST_F(TextTest, WrapsAtBlanksAndShrinksToItsLinesAndBox) {
  text.style.size = 40;
  text.SetText("a garden after sunset");
  EXPECT_EQ(text.LineCount(), 1);
  const Vec2 whole = text.PreferredSize();
  const Vec2 narrow = text.PreferredSize(whole.x * 0.6f);
  EXPECT_LE(narrow.x, whole.x * 0.6f);
  EXPECT_NEAR(narrow.y, 2 * whole.y, 1);

  text.lines = 1;
  const TextLayout& shrunk = text.LayoutFor(whole.x / 2, 0);
  EXPECT_EQ(shrunk.lines, 1);
  EXPECT_LE(shrunk.room.x, whole.x / 2);
  EXPECT_LT(text.LayoutFor(0, whole.y / 2).size, 21);
}

// How many letters stand on the last line.
int LastLine(const TextLayout& layout) {
  const float last = layout.letters.back().pen.y;
  return static_cast<int>(
      std::ranges::count_if(layout.letters, [=](const PlacedLetter& one) { return one.pen.y == last; }));
}

TEST_F(TextTest, LeavesNoWordAloneUnlessTheLineIsBeingWritten) {
  text.SetText("new stars find pieces of the map");
  const float width = text.PreferredSize().x - 1;
  EXPECT_EQ(LastLine(text.LayoutFor(width, 0)), 17) << "pieces of the map";
  text.shrinks = false;
  EXPECT_EQ(LastLine(text.LayoutFor(width, 0)), 3) << "map";
}

TEST_F(TextTest, BreaksJapaneseBetweenAnyLettersButNotBeforeAMark) {
  text.style.size = 40;
  text.shrinks = false;
  text.SetText("広告の設定を変える。");
  const float letter = text.PreferredSize().x / 10;
  const TextLayout& layout = text.LayoutFor(letter * 9.5f, 0);
  EXPECT_EQ(layout.size, 40);
  EXPECT_EQ(layout.lines, 2);
  EXPECT_EQ(LastLine(layout), 2);
  for (const PlacedLetter& one : layout.letters) EXPECT_GT(Letters::Draw(one.letter, 40, 0).width, 0);
}

TEST_F(TextTest, ServesWithTheNextFontWhatOneLacks) {
  const int plain = Letters::Add({"Quicksand-Bold.ttf"}),
            row = Letters::Add({"none.ttf", "BMJUA_ttf.ttf", "Quicksand-Bold.ttf"});
  EXPECT_TRUE(Letters::Has(U'\uAC00', row));
  EXPECT_EQ(Letters::Advance(U'\\', row), Letters::Advance(U'\\', plain)) << "a won sign";
}

TEST_F(TextTest, ObeysMarkupOnlyWhereItIsAllowed) {
  text.SetText("<color=red>12</color>3 <b>");
  EXPECT_EQ(text.LayoutFor(0, 0).letters.size(), text.GetText().size());
  text.hasMarkup = true;
  const std::vector<PlacedLetter>& letters = text.LayoutFor(0, 0).letters;
  ASSERT_EQ(letters.size(), 7u) << "what is no markup is words";
  EXPECT_TRUE(letters[1].color);
  EXPECT_FALSE(letters[2].color);
}

}  // namespace
