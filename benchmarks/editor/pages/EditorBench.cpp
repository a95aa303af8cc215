/*
 * Times the level editor on a full table: painting one row in a frame, and switching between two
 * levels. Table brings up folder, preferences, templates, services, scene and editor in that
 * order, then lets 60 frames pass before anything is timed.
 */
#include "benchmarks/Bench.h"
#include "editor/Brush.h"
#include "editor/Editor.h"
#include "editor/OpenLevel.h"
#include "editor/pages/EditPages.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "platform/GroundFloor.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

// The designer's table with a level of 9 x 10 cells, its pages open, seen by nobody.
struct Table {
  Table() {
    // The static makes the registrations run once in the program, though every benchmark run
    // builds its own Table.
    static const bool isKnown = (OpenDrawings(), RegisterClasses(), RegisterEditor(), RegisterEditPages(), true);
    benchmark::DoNotOptimize(isKnown);
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open();
    engine::Layout::Begin();
    engine::Templates::AddScenes();
    GroundFloor::StartServices();
    world.LoadScene("IngameV2_Edit");
    Frames(3);
    StartEditor();
    OpenEditPages();
    level.Open(11);
    Frames(60);
  }
  // The destructor's body runs while world and folder still exist.
  ~Table() { level.Reopen(); }  // no draft stays
  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(1 / 60.0);
  }

  const TemporaryFolder folder;
  World world;
  OpenLevel& level = OpenLevel::Current();
};

}  // namespace

// A hand that is fast enough for a whole row in each frame.
static void AFrameOfAStroke(benchmark::State& state) {
  Table table;
  int row = 0;
  for (auto _ : state) {
    ++row;
    // The colour changes after each pass over the board, so a stroke always alters its cells. With
    // a height of 10, rows 1 to 9 get colour 1, 10 to 19 colour 2, 20 to 29 colour 1.
    const int height = table.level.Level().height, color = 1 + row / height % 2;
    const Brush brush{.kind = Brush::Kind::Block, .block{+BlockType::NORMAL, 0, 0, color}};
    table.level.Stroke([&](Data::LevelGameData& level) {
      for (int x = 0; x < level.width; ++x) brush.Paint(level, {x, row % height});
    });
    table.Frames(1);
  }
  AtMost(state, 1);
}
BENCHMARK(AFrameOfAStroke)->Unit(benchmark::kMillisecond);

static void ShowAnotherLevel(benchmark::State& state) {
  Table table;
  int stage = 0;
  for (auto _ : state) {
    // Begins with 80 because Table has already opened 11, so every iteration changes the level.
    table.level.Open(++stage % 2 ? 80 : 11);
    table.Frames(1);
  }
  AtMost(state, 10);
}
BENCHMARK(ShowAnotherLevel)->Unit(benchmark::kMillisecond);
