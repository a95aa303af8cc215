#include "benchmarks/Lobby.h"
#include "engine/draw/Graphic.h"
#include "ui/widgets/TableView.h"

namespace {

// A frame of a fast scroll through the whole store, to its end and from its beginning again. The first pass makes all
// the objects that it will ever need.
void ScrollStore(benchmark::State& state) {
  Lobby lobby;
  OutgameMain::Current()->GoTo(OutgamePageType::Store, false);
  lobby.Frames(10);
  const Ref<TableView> list = lobby.world.FindFirst<TableView>();
  const auto objects = [&] { return lobby.world.FindAll<engine::Graphic>(true).size(); };
  const float end = list->content->GetRect().Size().y - list->Object().GetRect().Size().y;
  float place = 0;
  const auto scroll = [&] {
    place = place > end ? 0 : place + 165;
    list->content->GetRect().SetAnchoredPosition({0, place});
    lobby.Frames(1);
  };
  do scroll();
  while (place > 0);
  const std::size_t before = objects();
  for (auto _ : state) scroll();
  AtMost(state, 2);
  FigureAtMost(state, "objects made", static_cast<double>(objects() - before), 0);
}
BENCHMARK(ScrollStore)->Unit(benchmark::kMillisecond);

}  // namespace
