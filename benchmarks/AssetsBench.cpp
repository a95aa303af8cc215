/*
 * Times the making of templates: a popup with and without its layout, and 99 blocks under one
 * board, and also a fresh opening of the assets with a check of the popup. Each benchmark builds a
 * Stage first, which registers the classes and opens the drawings before a template is asked for.
 * The making benchmarks destroy what they built while the clock is paused, so that the world does
 * not fill up.
 */
#include "benchmarks/Bench.h"
#include "config/LocalizationHelper.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "startup/Classes.h"
#include "tests/Assets.h"

using namespace engine;

namespace {

struct Stage {
  // Must stand before canvas, which refers to an object that this world makes.
  World world;
  SceneObject& canvas;
  Stage() : canvas(world.Make("canvas")) {
    RegisterClasses();
    OpenDrawings();
    LocalizationHelper::Initialize();
    world.Make("camera").Add<Camera>();
    canvas.Add<Canvas>();
  }
};

// Makes a template that was shown before, `lay` with its layout, and throws it away uncounted.
void Make(benchmark::State& state, const char* name, SceneObject* parent, Stage& stage, bool lay) {
  // Made before the loop, so that the costs of a first showing are not timed.
  const Ref<SceneObject> first = Templates::Make(name, parent);
  Figure(state, "components", static_cast<double>(first->GetBelow<Component>(true).size()));
  for (auto _ : state) {
    const Ref<SceneObject> made = Templates::Make(name, parent);
    if (lay) Layout::Run(*made);
    state.PauseTiming();
    stage.world.DestroyNow(*made);
    stage.world.Step(0.01);
    state.ResumeTiming();
  }
}

void MakeAPopup(benchmark::State& state) {
  Stage stage;
  Make(state, "KitPopup", &stage.canvas, stage, false);
  AtMost(state, 1);
}
BENCHMARK(MakeAPopup)->Unit(benchmark::kMillisecond);

void MakeAPopupWithItsLayout(benchmark::State& state) {
  Stage stage;
  Make(state, "KitPopup", &stage.canvas, stage, true);
  AtMost(state, 1);
}
BENCHMARK(MakeAPopupWithItsLayout)->Unit(benchmark::kMillisecond);

// As many blocks as the largest board has cells.
void MakeABoardOfBlocks(benchmark::State& state) {
  Stage stage;
  for (auto _ : state) {
    SceneObject& board = stage.world.Make("board", nullptr, false);
    // The limit of 0.5 ms leaves each of the 99 blocks about 5 microseconds.
    for (int i = 0; i < 99; ++i) Templates::Make("Block", &board);
    state.PauseTiming();
    stage.world.DestroyNow(board);
    stage.world.Step(0.01);
    state.ResumeTiming();
  }
  AtMost(state, 0.5);
}
BENCHMARK(MakeABoardOfBlocks)->Unit(benchmark::kMillisecond);

void ReadAPopup(benchmark::State& state) {
  Stage stage;
  for (auto _ : state) {
    Templates::Open("assets");
    Templates::Check("KitPopup");
  }
  AtMost(state, 30);
}
BENCHMARK(ReadAPopup)->Unit(benchmark::kMillisecond);

}  // namespace
