#include "play/episodes/EpisodePopup.h"

#include "benchmarks/Bench.h"
#include "engine/data/Preferences.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "platform/GroundFloor.h"
#include "play/episodes/EpisodeListItem.h"
#include "player/Root.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/TableView.h"

namespace {

// The list over a scene of its own, for somebody who has won nearly all of 3,600 levels.
struct LongWay : World {
  static constexpr int levels = 3600;

  LongWay() {
    static const bool isReady = (OpenDrawings(), RegisterClasses(), true);
    benchmark::DoNotOptimize(isReady);
    engine::Preferences::Open();
    auto root = std::make_unique<Data::Root>(Data::LevelIndex(levels));
    for (int stage = 0; stage < levels; ++stage) {
      root->levelData[static_cast<std::size_t>(stage)].record() = {
          .starCount = stage % 4, .isClear = stage<levels - 5, .locked = stage> levels - 5};
    }
    Root::SetStaticInstance(std::move(root));
    engine::Layout::Begin();
    engine::Templates::AddScenes();
    GroundFloor::StartServices();
    LoadScene("OutgameV2");
    Frame();
    Frame();
    StartScreens();
    SceneUIManager::Instance()->RequestPushUI("TouchBlockOverlay");
    Frame();
  }
  void Frame() { Step(1 / 60.0); }
  std::size_t Rows() {
    const Ref<UIBase> popup = SceneUIManager::Instance()->GetUIBase("EpisodePopup");
    return popup ? popup->Object().GetBelow<EpisodeListItemBase>().size() : 0;
  }
  // To the end of the frame in which its rows are there.
  void Open() {
    Ask(EpisodeQuestion{});
    for (int i = 0; i < 3; ++i) {
      Frame();
      if (Rows() > 0) return;
    }
  }
};

// The first time, with all that has to be made for it.
void OpenEpisodes(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    LongWay world;
    state.ResumeTiming();
    world.Open();
    state.PauseTiming();
    if (world.Rows() == 0) return state.SkipWithError("it did not open");
    state.ResumeTiming();
  }
  AtMost(state, 50);
}
BENCHMARK(OpenEpisodes)->Unit(benchmark::kMillisecond)->Iterations(5);

// A frame of a fast scroll: a new row with its 20 levels comes into view in every fourth.
void ScrollEpisodes(benchmark::State& state) {
  LongWay world;
  world.Open();
  if (world.Rows() == 0) return state.SkipWithError("it did not open");
  for (int i = 0; i < 30; ++i) world.Frame();
  const Ref<TableView> list = world.FindFirst<TableView>();
  std::size_t rows = 0;
  float place = 0;
  for (auto _ : state) {
    place = place > 100'000 ? 0 : place + 165;
    list->content->GetRect().SetAnchoredPosition({0, place});
    world.Frame();
    state.PauseTiming();
    rows = std::max(rows, world.Rows());
    state.ResumeTiming();
  }
  AtMost(state, 2);
  FigureAtMost(state, "rows alive", static_cast<double>(rows), 4);
}
BENCHMARK(ScrollEpisodes)->Unit(benchmark::kMillisecond);

}  // namespace
