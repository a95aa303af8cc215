#include "engine/draw/Renderer.h"

#include <SDL.h>
#include <gtest/gtest.h>
#include <lz4.h>
#include <png.h>

#include <fstream>
#include <functional>

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Image.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/engine/draw/DriverMayKeepMemory.h"

using namespace engine;

namespace {

// Four squares side by side, each a drawing of one colour: two small ones, which share a texture, and two with textures
// of their own.
constexpr int side = 420;
struct RendererTest : testing::Test, DriverMayKeepMemory {
  RendererTest() {
    struct Kind {
      const char* name;
      std::uint32_t color;
      std::size_t pixels;
    };
    std::string index, pixels;
    for (const Kind& kind : {Kind{"red", 0xFFFF0000, 100}, Kind{"green", 0xFF00FF00, 800},
                             Kind{"blue", 0xFF0000FF, 100}, Kind{"white", 0xFFFFFFFF, 800}}) {
      const std::vector<std::uint32_t> colors(kind.pixels * kind.pixels, kind.color);
      const int size = static_cast<int>(colors.size() * sizeof(colors[0]));
      std::string packed(static_cast<std::size_t>(LZ4_compressBound(size)), 0);
      packed.resize(static_cast<std::size_t>(LZ4_compress_default(
          reinterpret_cast<const char*>(colors.data()), packed.data(), size, static_cast<int>(packed.size()))));
      index += fmt::format("art\t{0}\t100 100 0 0 0 0 0 0 0 0 {1} {1} {2} {3} 0\n", kind.name, kind.pixels,
                           pixels.size(), packed.size());
      pixels += packed;
    }
    folder.Write("index", index);
    folder.Write("pixels", pixels);
    Sprites::Open(folder.Path());
    Renderer::Current().OpenUnseen({4 * side, side});
    world.Make("camera").Add<Camera>().size = 0.5f;
  }
  ~RendererTest() override { Renderer::Current().Close(); }

  Ref<SceneObject> Show(const char* name, float x) {
    SceneObject& object = world.Make(name);
    object.SetPosition({x, 0, 0});
    object.Add<Image>().SetSprite(name);
    return &object;
  }
  // The colour in the middle of each of four squares.
  std::vector<std::uint32_t> Seen() {
    const std::string file = folder / "seen.png";
    Renderer::Current().Save(file);
    png_image picture{};
    picture.version = PNG_IMAGE_VERSION;
    png_image_begin_read_from_file(&picture, file.c_str());
    picture.format = PNG_FORMAT_BGRA;
    std::vector<std::uint32_t> colors(std::size_t{picture.width} * picture.height);
    png_image_finish_read(&picture, nullptr, colors.data(), 0, nullptr);
    std::vector<std::uint32_t> seen;
    for (std::size_t x = side / 2; x < picture.width; x += side)
      seen.push_back(colors.at(side / 2 * picture.width + x));
    return seen;
  }

  TemporaryFolder folder;
  World world;
};

// A new large drawing and then a new small one: the frame still begins with the texture that it needs.
TEST_F(RendererTest, ShowsEachDrawingWithItsOwnPixels) {
  constexpr std::uint32_t black = 0xFF000000, red = 0xFFFF0000, green = 0xFF00FF00, blue = 0xFF0000FF, white = ~0u;
  Show("red", -1.5f);
  Show("green", -0.5f);
  EXPECT_EQ(Seen(), (std::vector{red, green, black, black}));
  Show("white", 1.5f);
  Show("blue", 0.5f);
  EXPECT_EQ(Seen(), (std::vector{red, green, blue, white}));
}

// The machine rests while the window shows already what is there, however little it is that changes afterwards.
TEST_F(RendererTest, ShowsAPictureOnlyWhenItIsANewOne) {
  const Ref<SceneObject> red = Show("red", -1.5f);
  const Ref<Camera> camera = Camera::Main();
  Renderer& renderer = Renderer::Current();
  for (int frame = 0; frame < 2; ++frame) renderer.Draw();  // the second one has the textures that stay
  const std::function<void()> changes[]{
      [&] { camera->background = {0, 0, 0.01f, 1}; },
      [&] { red->SetPosition({-1.499f, 0, 0}); },
      [&] { red->Get<Image>()->color.a = 0.99f; },
      [&] { red->Get<Image>()->SetSprite("blue"); },
      [&] { world.DestroyNow(*red); },
      [&] { renderer.DrawAnew(); },
  };
  for (const auto& change : changes) {
    change();
    const int before = renderer.PicturesShown();
    for (int frame = 0; frame < 3; ++frame) renderer.Draw();
    EXPECT_EQ(renderer.PicturesShown() - before, 1) << "change " << &change - changes;
  }
}

// A processor draws no more than what has changed, and the window shows what it would if all were drawn.
TEST_F(RendererTest, DrawsOverWhatRests) {
  Renderer& renderer = Renderer::Current();
  const std::vector<Ref<SceneObject>> squares{Show("red", -1.5f), Show("green", -0.5f), Show("blue", 0.5f)};
  for (int round = 0; round < 20; ++round) {
    for (int frame = 0; frame < 7; ++frame) {
      const Ref<SceneObject>& moving = squares[static_cast<std::size_t>(world.random.Range(0, 3))];
      moving->SetPosition({world.random.Range(-2.5f, 2.5f), world.random.Range(-0.5f, 0.5f), 0});
      moving->SetScale(world.random.Range(0.1f, 1.2f));
      moving->SetAngle(world.random.Range(0.0f, 90.0f));
      moving->Get<Image>()->color.a = world.random.Range(0.1f, 1.0f);
      renderer.Draw();
    }
    std::vector<std::uint32_t> shown(std::size_t{4} * side * side);
    SDL_RenderReadPixels(SDL_GetRenderer(SDL_GL_GetCurrentWindow()), nullptr, SDL_PIXELFORMAT_BGRA32, shown.data(),
                         4 * side * 4);
    EXPECT_TRUE(shown == renderer.Take().colors) << round;
  }
}

TEST_F(RendererTest, ShowsWhatReachesBeyondTheScreen) {
  const Ref<SceneObject> green = Show("green", -1.5f);
  for (int step = -5; step <= 5; ++step) {
    green->SetPosition({-1.5f, static_cast<float>(step) / 83, 0});
    EXPECT_EQ(Seen().front(), 0xFF00FF00) << step;
  }
}

}  // namespace
