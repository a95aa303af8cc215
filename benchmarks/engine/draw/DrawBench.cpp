/*
 * Times whole frames, drawn without a display, of two still scenes: 500 sprites that must fit into
 * one draw call, and a full play screen with panels, words and particles. Both build their scene
 * in a Stage and draw it once before the loop. The world is not stepped in between, so every timed
 * frame shows the same picture.
 */
#include <array>
#include <filesystem>
#include <string>
#include <vector>

#include "benchmarks/Bench.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Text.h"

using namespace engine;

namespace {

constexpr Vec2 phone{1080, 1920};
constexpr int columns = 9, rows = 9;

// A world on a phone's screen.
struct Stage : World {
  Stage() {
    // The renderer is shared by the whole program and stays open after a Stage is gone, so only
    // the first one opens sprites and window.
    if (Renderer::Current().IsOpen()) return;
    Sprites::Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../art");
    Renderer::Current().OpenUnseen(phone);
  }
};

// Up to the last pixel: without a display nobody waits for the machine.
void DrawFrame() {
  // The scene does not change between frames, so a new picture has to be asked for.
  Renderer::Current().DrawAnew();
  Renderer::Current().Draw();
  Renderer::Current().Finish();
}

Image& Show(SceneObject* parent, std::string_view sprite, Vec3 place) {
  SceneObject& object = World::Current().Make("picture", parent);
  object.SetPosition(place);
  Image& image = object.Add<Image>();
  image.SetSprite(sprite);
  return image;
}

void Show500SpritesOfOneAtlas(benchmark::State& state) {
  Stage world;
  world.Make("camera").Add<Camera>().size = 16;
  // A grid of 25 by 20. Sprite 26 stands in column 1 of row 1, at -6.9, -5.4. Red and blue
  // alternate, so one call must serve both sprites.
  for (int i = 0; i < 500; ++i)
    Show(nullptr, i % 2 ? "block_blue" : "block_red",
         {0.6f * static_cast<float>(i % 25) - 7.5f, 0.6f * static_cast<float>(i / 25) - 6, 0});
  DrawFrame();
  for (auto _ : state) DrawFrame();
  FigureAtMost(state, "draw calls", Renderer::Current().LastFrame().calls, 1);
}
BENCHMARK(Show500SpritesOfOneAtlas)->Unit(benchmark::kMillisecond)->UseRealTime();

void AddWords(SceneObject& canvas, std::string words, Vec2 at, float size) {
  SceneObject& object = World::Current().Make("words", &canvas);
  object.MakeRect().SetSize({300, size * 1.5f});
  object.GetRect().SetAnchoredPosition(at);
  Text& text = object.Add<Text>();
  text.style = {.size = size, .color = {1, 1, 1, 1}, .outline = Color::Hex(0x3B1F4A), .stroke = 3, .drop = 3};
  text.SetText(std::move(words));
}

// A whole play screen in the middle of a cascade: every cell full, chips and puffs flying everywhere.
void DrawACascade(benchmark::State& state) {
  Stage world;
  Camera& camera = world.Make("camera").Add<Camera>();
  camera.size = 8.5f;
  Show(nullptr, "bg_play", {0, 0, 9}).Object().SetScale(1.2f);
  constexpr std::array blocks{"block_blue", "block_red", "block_green", "block_yellow", "block_purple", "block_orange"};
  for (int i = 0; i < columns * rows; ++i) {
    // Whole-number halves centre the board: columns and rows run from -4 to 4, and i = 40 lands on
    // 0, 0.
    const Vec3 cell{static_cast<float>(i % columns - columns / 2), static_cast<float>(i / columns - rows / 2), 1};
    Show(nullptr, "cell", AtDepth(cell.XY(), 2));
    Show(nullptr, blocks[static_cast<std::size_t>(i) % blocks.size()], cell);
  }
  SceneObject& canvas = world.Make("canvas");
  canvas.Add<Canvas>();
  for (const float x : {-270.0f, -90.0f, 90.0f, 270.0f}) {
    SceneObject& panel = world.Make("panel", &canvas);
    panel.MakeRect().SetAnchoredPosition({x, 540});
    Image& image = panel.Add<Image>();
    image.SetSprite("bg_in");
    panel.GetRect().SetSize({170, 150});
    // Gives the panels the different numbers 30, 210, 390 and 570.
    AddWords(canvas, std::to_string(static_cast<int>(x) + 300), {x, 540}, 60);
  }
  std::vector<Particles*> swarms;
  for (int i = 0; i < 20; ++i) {
    SceneObject& object = world.Make("burst");
    object.SetPosition({static_cast<float>(i % 5 * 2 - 4), static_cast<float>(i / 5 * 2 - 3), -1});
    Particles& swarm = object.Add<Particles>();
    // Without speed and with so long a life, the particles neither drift nor run out.
    swarm.recipe = {.sprites = {"chip_blue", "puff_tint"},
                    .life = {1e6f, 1e6f},
                    .speed = {0, 0},
                    .area = {2, 2},
                    .size = {0.25f, 0.5f}};
    // Twenty bursts of 20 ask for 400 particles in all.
    swarm.Burst(20);
  }
  DrawFrame();
  for (auto _ : state) DrawFrame();
  Figure(state, "draw calls", Renderer::Current().LastFrame().calls);
  Figure(state, "triangles", Renderer::Current().LastFrame().triangles);
  AtMost(state, 12);
}
// Real time also covers the waiting for the graphics driver, which processor time would leave out.
BENCHMARK(DrawACascade)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
