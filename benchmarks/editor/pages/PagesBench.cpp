#include "benchmarks/Bench.h"
#include "config/LocalizationHelper.h"
#include "editor/EditDesk.h"
#include "editor/Editor.h"
#include "editor/OpenLevel.h"
#include "editor/pages/EditPage.h"
#include "editor/pages/EditPages.h"
#include "editor/pages/FoldSection.h"
#include "engine/controls/Pointer.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "ui/screens/SceneUIManager.h"

namespace {

// Both pages beside the board, in a wide window, with all that can be unfolded.
struct Desk {
  Desk() {
    OpenDrawings();
    RegisterClasses();
    RegisterEditor();
    RegisterEditPages();
    engine::Preferences::Open();
    LocalizationHelper::Initialize();
    engine::Device::Current().facts.screenSize = {1280, 720};
    engine::Pointer::Current();
    engine::Layout::Begin();
    OpenLevel::Current().OpenLast();
    engine::Templates::Make("EditDesk");
    OpenEditPages();
    world.Step(1 / 60.0);
    for (const Ref<EditPage>& page : EditDesk::Instance()->pages->GetBelow<EditPage>()) page->Open();
    for (const Ref<FoldSection>& section : EditDesk::Instance()->pages->GetBelow<FoldSection>()) section->OnFold();
    for (int frame = 0; frame < 60; ++frame) world.Step(1 / 60.0);
  }
  engine::World world;
};

}  // namespace

// It looks only for what lies under the pointer.
static void PagesAtRest(benchmark::State& state) {
  Desk desk;
  const long before = Allocations();
  for (auto _ : state) desk.world.Step(1 / 60.0);
  FigureAtMost(state, "allocations",
               static_cast<double>(Allocations() - before) / static_cast<double>(state.iterations()), 1);
  AtMost(state, 0.05);
}
BENCHMARK(PagesAtRest)->Unit(benchmark::kMillisecond);

// A frame of a stroke over the board, which the pages follow. Nothing is written down: it never ends.
static void StrokeBesidePages(benchmark::State& state) {
  Desk desk;
  int life = 0;
  for (auto _ : state) {
    OpenLevel::Current().Stroke([&](Data::LevelGameData& level) {
      for (BlockInfo& block : level.blockInfo) block = {+BlockType::BLOCKER, +BlockBlocker::BRICK, ++life % 3, 0};
    });
    desk.world.Step(1 / 60.0);
  }
  AtMost(state, 1);
}
BENCHMARK(StrokeBesidePages)->Unit(benchmark::kMillisecond);

// Another level, until its values stand in their lines.
static void OpenALevel(benchmark::State& state) {
  Desk desk;
  int stage = 0;
  for (auto _ : state) {
    OpenLevel::Current().Open(stage = (stage + 7) % 200);
    desk.world.Step(1 / 60.0);
  }
  AtMost(state, 10);
}
BENCHMARK(OpenALevel)->Unit(benchmark::kMillisecond);
