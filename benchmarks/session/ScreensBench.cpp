/*
 * Measures a popup that opens and a list of 10,000 rows that scrolls, both over the lobby's scene.
 * Lobby registers the classes once per process, then builds the layout, templates, scene and
 * screens anew for each world. The popup benchmark runs in two forms, which differ in whether the
 * closed copy is destroyed; the list benchmark hands out rows from a pool of its own and counts
 * how many it had to make.
 */
#include "benchmarks/Bench.h"
#include "engine/draw/Text.h"
#include "engine/ui/EngineClasses.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "foundation/Room.h"
#include "tests/Assets.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/TableView.h"
#include "ui/widgets/Widgets.h"

using engine::Templates;

namespace rooms {
// A const at namespace scope is private to its source file by default; extern makes these names
// refer to the rooms defined elsewhere.
extern const Room session, uiCovers;
}

namespace {

// The lobby's scene, ready for screens.
struct Lobby : World {
  Lobby() {
    // A static local is initialised once, so later lobbies in the same process skip the
    // registration.
    static const bool isKnown = [] {
      OpenDrawings();
      engine::RegisterEngineClasses();
      RegisterWidgets();
      RegisterScreens();
      rooms::uiCovers.classes();
      rooms::session.classes();
      return true;
    }();
    benchmark::DoNotOptimize(isKnown);
    engine::Layout::Begin();
    Templates::AddScenes();
    LoadScene("OutgameV2");
    Frame();
    Frame();
    StartScreens();
  }
  void Frame() { Step(1 / 60.0); }
};

// One frame in which the popup opens: a new copy of a template that was read before, or the copy that closed last.
void OpenPopup(benchmark::State& state, bool isKept) {
  Lobby world;
  const Ref<SceneUIManager> stack = SceneUIManager::Instance();
  const TwoButtonQuestion question{.title = "Quit Game?",
                                   .message = "Do you really want to\nquit the game?",
                                   .first = "Continue Playing",
                                   .second = "Quit"};
  stack->RequestPushUI("TouchBlockOverlay");
  const auto open = [&] {
    Ask(question);
    world.Frame();
  };
  const auto close = [&] {
    // Fetched while the popup is still on the stack, because Destroy needs it after PopAllUI.
    const Ref<UIBase> popup = stack->GetUIBase("CommonTwoButtonPopup");
    stack->PopAllUI();
    // Without its closed copy, the next opening has to make a new one from the template.
    if (!isKept) world.Destroy(popup->Object());
    world.Frame();
  };
  // Opened and closed once before the timing, so that the template has been read in both forms.
  for (int i = 0; i < 3; ++i) open(), world.Frame();
  close();
  for (auto _ : state) {
    open();
    state.PauseTiming();
    if (!stack->GetUIBase("CommonTwoButtonPopup")) return state.SkipWithError("it did not open");
    close();
    state.ResumeTiming();
  }
  AtMost(state, 1);
}
BENCHMARK_CAPTURE(OpenPopup, new_copy, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpenPopup, kept_copy, true)->Unit(benchmark::kMillisecond);

// A frame of a fast scroll through a long list.
void Scroll10000Rows(benchmark::State& state) {
  Lobby world;
  const Ref<SceneObject> canvas = SceneUIManager::Instance()->MainNode();
  const Ref<SceneObject> pattern = Templates::Make("Row", canvas, false);
  const Ref<TableView> list = Templates::Make("List", canvas)->Get<TableView>();
  // Rows out of view, ready to be used again. A new copy is made only when this is empty, so the
  // number made equals the most rows in use at one time.
  std::vector<Ref<SceneObject>> waiting;
  std::size_t made = 0;
  list->OnGetTotalCellItemCount = [] { return 10000; };
  list->OnGetCellItemSize = [](int) { return Vec2{690, 96}; };
  list->OnGetCellItem = [&](int) {
    if (waiting.empty()) waiting.push_back((++made, Templates::Copy(*pattern, list->content)));
    const Ref<SceneObject> row = waiting.back();
    waiting.pop_back();
    row->SetActive(true);
    // The same size that OnGetCellItemSize reports.
    row->GetRect().SetSize({690, 96});
    return row;
  };
  list->OnReleaseCellItem = [&](Ref<SceneObject> row) {
    row->SetActive(false);
    waiting.push_back(row);
  };
  list->RefreshAll(true);
  world.Frame();
  int row = 0;
  for (auto _ : state) {
    // Three rows further each frame, 288 units at 96 a row; from 8997 the next step goes back to
    // row 0.
    list->FocusItem(row = (row + 3) % 9000, 0, 0);
    world.Frame();
  }
  AtMost(state, 1);
  FigureAtMost(state, "rows alive", static_cast<double>(made), 14);
}
BENCHMARK(Scroll10000Rows)->Unit(benchmark::kMillisecond);

}  // namespace
