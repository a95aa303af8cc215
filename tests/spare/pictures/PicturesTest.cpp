/*
 * Draws small scenes into an unseen window and reads single pixels back, or compares the meshes
 * and texts that the components make. The fixture packs a drawing into a temporary folder, opens
 * the sprites from there and sets up a camera whose units match the pixels, so that Seen can turn
 * places of the world straight into colours.
 */
#include <gmock/gmock.h>
#include <lz4.h>

#include "engine/controls/Input.h"
#include "engine/controls/Pointer.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "spare/pictures/KitSprites.h"
#include "spare/pictures/Lines.h"
#include "spare/pictures/PlaneMeshes.h"
#include "spare/pictures/RenderTextureCamera.h"
#include "spare/pictures/UVStream.h"
#include "spare/pictures/ZDTool.h"
#include "tests/TemplateFolder.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/engine/draw/DriverMayKeepMemory.h"

using core::ZDTool;
using engine::Picture;
using testing::ElementsAre;

namespace {

// Colours are 0xAARRGGBB.
constexpr std::uint32_t white = ~0u, black = 0xFF000000, red = 0xFFFF0000, green = 0xFF00FF00, blue = 0xFF0000FF;

// A white window of 200 × 200 pixels, each a unit of the world, with its middle at (0, 0). The drawing "flag" has a red
// edge at the left, a blue one below and is green elsewhere.
struct PicturesTest : testing::Test, DriverMayKeepMemory {
  PicturesTest() {
    constexpr int size = 100, edge = 20;
    std::vector<std::uint32_t> colors;
    // Rows run from the top, so the last 20 are the lower edge.
    for (int y = 0; y < size; ++y)
      for (int x = 0; x < size; ++x) colors.push_back(x < edge ? red : y >= size - edge ? blue : green);
    const int bytes = size * size * 4;
    // Room for the worst case first; the string is then cut to the real length, which the index
    // has to state.
    std::string packed(static_cast<std::size_t>(LZ4_compressBound(bytes)), 0);
    packed.resize(static_cast<std::size_t>(LZ4_compress_default(
        reinterpret_cast<const char*>(colors.data()), packed.data(), bytes, static_cast<int>(packed.size()))));
    folder.Write("index", fmt::format("art\tflag\t100 100 0 0 0 0 0 0 0 0 100 100 0 {} 0\n", packed.size()));
    folder.Write("pixels", packed);
    engine::Sprites::Open(folder.Path());
    engine::Renderer::Current().OpenUnseen({200, 200});
    auto& camera = world.Make("camera").Add<engine::Camera>();
    // Half the height of the view: 200 units over 200 pixels.
    camera.size = 100;
    camera.background = {1, 1, 1, 1};
  }
  // Runs before the members are destroyed, so the renderer closes while the world and the folder
  // are still there.
  ~PicturesTest() override { engine::Renderer::Current().Close(); }

  SceneObject& Flat(Vec2 size) {
    SceneObject& object = world.Make("flat");
    object.MakeRect().SetSize(size);
    return object;
  }
  // The colours at these places of the world.
  static std::vector<std::uint32_t> Seen(const std::vector<Vec2>& places) {
    const Picture picture = engine::Renderer::Current().Take();
    std::vector<std::uint32_t> colors;
    // Row 0 is at the top: (0, 0) gives row 99 and column 100. Places from -100 to 99 fit; an x of
    // 100 would land in the next row.
    for (const Vec2 place : places)
      colors.push_back(picture.colors.at(static_cast<std::size_t>(99.5f - place.y) * 200 +
                                         static_cast<std::size_t>(100.5f + place.x)));
    return colors;
  }

  TemporaryFolder folder;
  World world;
};

TEST_F(PicturesTest, ACameraThatShowsNothingTakesThem) {
  SceneObject& far = world.Make("far");
  // Far outside the window's view, which ends at 100, so only the second camera sees it.
  far.SetPosition({1000, 0, 0});
  auto& eye = far.Add<engine::Camera>();
  // 4 units over 40 rows make 10 pixels a unit, so the plane, 2 units wide, covers 20 pixels.
  eye.size = 2;
  eye.background = {0, 0, 1, 1};
  auto& camera = far.Add<RenderTextureCamera>();
  camera.width = 60, camera.height = 40;
  far.Add<engine::MeshView>();
  far.Add<PlaneMeshObject>().colors.assign(4, {1, 0, 0, 1});
  SceneObject& cover = world.Make("cover");
  cover.Add<engine::Canvas>().kind = engine::CanvasKind::Overlay;
  SceneObject& sheet = world.Make("sheet", &cover);
  sheet.Add<engine::MeshView>().color = {0, 1, 0, 1};
  sheet.Add<PlaneMeshObject>().scale = {1000, 1000};
  world.Step(0.1);

  Picture taken = camera.BuildTexture2D();
  ASSERT_EQ(taken.width, 60);
  ASSERT_EQ(taken.height, 40);
  EXPECT_EQ(taken.colors.at(20 * 60 + 30), red) << "without what lies over all cameras";
  EXPECT_EQ(taken.colors.at(0), blue);
  EXPECT_EQ(engine::Camera::Main()->size, 100) << "the window shows what it showed";
  EXPECT_EQ(engine::Device::Current().facts.screenSize, (Vec2{200, 200}));
  EXPECT_THAT(Seen({{0, 0}}), ElementsAre(green));

  // Trim cuts away clear borders, so the blue background is made transparent first.
  for (std::uint32_t& color : taken.colors) color = color == blue ? 0 : color;
  ZDTool::Trim(taken);
  EXPECT_EQ(taken.width, 20);
  EXPECT_EQ(taken.height, 20);
  EXPECT_THAT(taken.colors, testing::Each(red));
}

TEST_F(PicturesTest, AreFilledMergedAndTrimmed) {
  const Color half{0, 1, 0, 128 / 255.f};
  EXPECT_EQ(ZDTool::ColorToUInt(half), 0x8000FF00);
  EXPECT_EQ(ZDTool::UIntToColor(0x8000FF00), half);

  const Picture pictures[]{ZDTool::CreateDummyTexture(8, 8, {1, 0, 0, 1}), ZDTool::CreateDummyTexture(1, 1, half),
                           ZDTool::CreateDummyTexture(2, 4, {0, 0, 1, 1})};
  Picture target = ZDTool::CreateDummyTexture(5, 4, {});
  // Three pictures do not fit into two cells, so the target is left as it was.
  EXPECT_FALSE(ZDTool::MergeTexture2D(target, pictures, 2, 1));
  EXPECT_EQ(target.colors.front(), white);
  // Cells are 5 / 2 = 2 wide and 4 / 2 = 2 high. Each picture is scaled to its cell, while the
  // empty cell and the fifth column become clear.
  EXPECT_TRUE(ZDTool::MergeTexture2D(target, pictures, 2, 2));
  constexpr std::uint32_t pale = 0x8000FF00;
  EXPECT_THAT(target.colors,
              ElementsAre(red, red, pale, pale, 0, red, red, pale, pale, 0, blue, blue, 0, 0, 0, blue, blue, 0, 0, 0));
  ZDTool::Trim(target);
  EXPECT_EQ(target.width, 4);
  ZDTool::ConvertToNonTransparent(target);
  EXPECT_THAT(target.colors, ElementsAre(red, red, green, green, red, red, green, green, blue, blue, black, black, blue,
                                         blue, black, black));
  // White, but with no alpha anywhere: what is left is one clear pixel, not an empty picture.
  Picture clear = ZDTool::CreateDummyTexture(3, 3, {1, 1, 1, 0});
  ZDTool::Trim(clear);
  EXPECT_THAT(clear.colors, ElementsAre(0));
}

TEST_F(PicturesTest, ShapesAreMadeOfNumbers) {
  SceneObject& flag = world.Make("flag");
  auto& view = flag.Add<engine::MeshView>();
  view.material->sprite = engine::Sprites::Find("flag");
  auto& plane = flag.Add<PlaneMeshObject>();
  // Half sizes: the plane reaches from -50 to 50 and from -20 to 20. Of the 50 lower rows of the
  // drawing 20 are blue, so blue fills the lowest 16 units.
  plane.scale = {50, 20};
  plane.uv = {0, 0, 1, 0.5f};  // the lower half
  auto& stream = flag.Add<UVStream>();
  stream.speed = {};
  SceneObject& ring = world.Make("ring");
  ring.SetPosition({0, 60, 0});
  ring.Add<engine::MeshView>();
  auto& spot = ring.Add<PlaneRoundSpotObject>();
  spot.innerRadius = 10;
  spot.outerRadius = 30;
  spot.outerColor = spot.innerColor = {0, 0, 1, 1};
  world.Step(0.1);
  EXPECT_THAT(Seen({{-45, 0}, {45, 15}, {45, -15}, {60, 0}, {0, 25}}), ElementsAre(red, green, blue, white, white));
  EXPECT_THAT(Seen({{0, 60}, {0, 80}, {15, 60}, {0, 95}}), ElementsAre(white, blue, blue, white)) << "with a hole";

  // After one second the drawing has shifted by 0.5 of its width: x = 5, at 0.55 of the plane,
  // shows 1.05, which wraps round to the red edge at 0.05.
  stream.speed = {0.5f, 0};
  world.Step(1);
  EXPECT_THAT(Seen({{-45, 15}, {5, 0}}), ElementsAre(green, red)) << "half of it has flowed by";

  spot.innerRadius = 0;
  spot.SetColorOuterBlur({1, 0, 0, 1});
  // The lowest byte is the blue part, near 0 in pure red and near 255 where the white background
  // shows through.
  const std::uint32_t middle = Seen({{0, 60}}).front(), rim = Seen({{0, 88}}).front();
  EXPECT_LT(middle & 255, 10u);
  EXPECT_GT(rim & 255, 200u);
  // SetColor must replace the colours given to the corners one by one.
  plane.colors.assign(4, {});
  plane.SetColor({0, 0, 0, 1});
  EXPECT_THAT(Seen({{5, 0}, {45, 15}}), ElementsAre(black, black));
}

TEST_F(PicturesTest, ARibbonIsAsWideAsEachPointSays) {
  SceneObject& object = world.Make("ribbon");
  const auto& view = object.Add<engine::MeshView>();
  auto& line = object.Add<CustomLineRenderer>();
  const auto corners = [&] {
    world.Step(0.1);
    std::string text;
    for (const engine::Vertex& vertex : view.mesh->vertices)
      text += fmt::format("{:.2f},{:.2f} ", vertex.place.x, vertex.place.y);
    return text;
  };
  line.points = {{{0, 0}}, {{1, 0}}, {{1, 1}}};
  // Two corners for each point, the right side of the way first. At the bend they lie on the
  // diagonal, still 0.5 from the point, which is 0.5 × 0.707 = 0.35 along each axis.
  EXPECT_EQ(corners(), "0.00,-0.50 0.00,0.50 1.35,-0.35 0.65,0.35 1.50,1.00 0.50,1.00 ");
  EXPECT_EQ(view.mesh->vertices[0].texture.y, 1) << "the lower edge of the texture";
  // The last width is 3, so the end reaches 1.5 to each side. Width 0 lets both corners of the
  // bend fall on the point.
  line.SetWidth(1, 3);
  line.points[1].width = 0;
  EXPECT_EQ(corners(), "0.00,-0.50 0.00,0.50 1.00,0.00 1.00,0.00 2.50,1.00 -0.50,1.00 ");
  line.scale = 1;
  line.points[2].position = {1, 1.4f};
  corners();
  EXPECT_FLOAT_EQ(view.mesh->vertices.back().texture.x, 2) << "2.4 long: whole textures";
  // A line that has not changed keeps its mesh, so the pointer stays the same.
  const auto before = view.mesh;
  world.Step(0.1);
  EXPECT_EQ(view.mesh, before);
  line.points.clear();
  EXPECT_EQ(corners(), "");
}

// A way of 30 units to the right, or there and back.
struct Way : Component, ISpline {
  bool isLoop = false;
  bool IsLoop() const override { return isLoop; }
  Vec3 GetPointByDistance(float share) const override { return {30 * share, 0, 0}; }
  Vec3 GetDirection(float) const override { return {0, 1, 0}; }
};

TEST_F(PicturesTest, ThingsStandAlongACurve) {
  TemplateFolder templates;
  templates.Write("Star", "{}");
  templates.Write("Leaf", "{}");
  auto& way = world.Make("way").Add<Way>();
  SceneObject& row = world.Make("row");
  // The row's own place must not count: the copies stand at y = 2, from the offset, and not at 7.
  row.SetPosition({5, 5, 0});
  auto& decorator = row.Add<SplineDecorator>();
  decorator.spline = &way;
  decorator.items = {engine::Templates::Make("Star"), engine::Templates::Make("Leaf")};
  decorator.frequency = 2;
  decorator.offset = {0, 2, 0};
  const auto places = [&] {
    decorator.Clear();
    decorator.Build();
    std::string text;
    for (const SceneObject* copy : row.Children())
      text += fmt::format("{} {:.1f},{:.0f} ", copy->name, copy->WorldPosition().x, copy->WorldPosition().y);
    return text;
  };
  // Frequency 2 with two items makes four copies. An open way has three gaps of 30 / 3 = 10 and a
  // copy at each end; a loop has four of 30 / 4 = 7.5, so the last copy does not stand on the
  // first.
  EXPECT_EQ(places(), "Star_0 0.0,2 Leaf_1 10.0,2 Star_2 20.0,2 Leaf_3 30.0,2 ");
  way.isLoop = decorator.lookForward = true;
  EXPECT_EQ(places(), "Star_0 0.0,2 Leaf_1 7.5,2 Star_2 15.0,2 Leaf_3 22.5,2 ");
  EXPECT_FLOAT_EQ(row.Children().back()->Rotation().z, 90);
}

TEST_F(PicturesTest, DrawingsStretchFillAndAnswerAPress) {
  const engine::Sprite* flag = engine::Sprites::Find("flag");
  SceneObject& frame = Flat({180, 60});
  auto& expand = frame.Add<KitSpriteExpand>();
  expand.SetSprite(flag);
  // The middle part begins at 0.2 and is 0.6 long, which leaves 20 pixels fixed on each side: red
  // ends at -90 + 20 = -70 and blue at -30 + 20 = -10.
  expand.marginRate = {0.2f, 0.2f, 0.6f, 0.6f};
  EXPECT_THAT(Seen({{-72, 0}, {-68, 0}, {88, 0}, {0, -12}, {0, -8}}), ElementsAre(red, green, green, blue, green))
      << "the edges are as thick as they were drawn";
  // The upper right quarter of the drawing has neither the red nor the blue edge.
  expand.uvRate = {0.5f, 0.5f, 0.5f, 0.5f};
  EXPECT_THAT(Seen({{-88, 0}, {0, -28}}), ElementsAre(green, green));
  frame.SetActive(false);

  auto& progress = Flat({100, 100}).Add<KitSpriteProgress>();
  progress.SetSprite(flag);
  // The full value is 10, so a quarter is shown, from -50 to -25, and the drawing is cut off, not
  // squeezed.
  progress.value = 2.5f;
  EXPECT_THAT(Seen({{-35, 0}, {-27, 0}, {-23, 0}}), ElementsAre(red, green, white));
  progress.style = KitSpriteProgress::Style::FromBelow;
  EXPECT_THAT(Seen({{0, -35}, {0, -27}, {0, -23}}), ElementsAre(blue, green, white));
  // More than full is drawn as full.
  progress.value = 12;
  EXPECT_THAT(Seen({{0, 45}}), ElementsAre(green));
  auto& tintbox = world.Make("tintbox").Add<TintboxImage>();
  tintbox.SetSprite(flag);
  tintbox.SetNativeSize();
  EXPECT_FLOAT_EQ(tintbox.Object().GetRect().Size().x, 200 / 3.f);

  progress.SetSprite(nullptr);
  SceneObject& button = Flat({100, 100});
  button.Add<engine::Image>();
  button.Add<KitUISpriteButton>().buttonDownSprite = "flag";
  engine::Pointer::Current();
  // Pixel (100, 100) is the middle of the window, (0, 0) in the world.
  engine::Input::Current().TouchDown({100, 100});
  world.Step(0.1);
  EXPECT_THAT(Seen({{0, 0}}), ElementsAre(green));
  engine::Input::Current().TouchUp({100, 100});
  world.Step(0.1);
}

TEST_F(PicturesTest, ATextIsWrittenOnlyWhenItsValueChanges) {
  auto& text = world.Make("text").Add<engine::Text>();
  KitTextWrap<int> coins(&text, 5);
  EXPECT_EQ(text.GetText(), "5");
  // Written past the wrapper, so that a needless write of 5 would show.
  text.SetText("untouched");
  coins.SetValue(5);
  EXPECT_EQ(text.GetText(), "untouched");
  coins.SetValue(6);
  EXPECT_EQ(text.GetText(), "6");
}

}  // namespace
