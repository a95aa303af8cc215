#include "benchmarks/Lobby.h"
#include "ui/widgets/TableView.h"

namespace {

// A frame of a fast scroll through the whole store, to its end and from its beginning again. The first pass makes all
// the objects that it will ever need.
void ScrollStore(benchmark::State& state) {
  Lobby lobby;
  OutgameMain::Current()->GoTo(OutgamePageType::Store, false);
  lobby.Frames(10);
  const Ref<TableView> list = lobby.world.FindFirst<TableView>();
  MeasureScroll(state, lobby, list, 2);
}
BENCHMARK(ScrollStore)->Unit(benchmark::kMillisecond);

}  // namespace
