#include "benchmarks/Lobby.h"
#include "events/league/ChampionsLeague.h"
#include "events/rush/StarRush.h"
#include "ranking/RaceBoardQuestion.h"
#include "session/LevelWon.h"
#include "ui/widgets/TableView.h"

namespace {

// In the league and in the star rush, each with a hundred rivals.
struct LobbyWithRaces : Lobby {
  LobbyWithRaces() {
    for (auto& level : Root::Data().levelData) level.record().isClear = true;
    RaceSeason season{.id = "1", .end = engine::Date::UtcNow().AddDays(1), .prizes = {{{"lumicoin", 700}}}};
    for (int place = 1; place <= 100; ++place)
      season.table.push_back({"u" + std::to_string(place), "Rosa of the " + std::to_string(place) + " lanterns",
                              1000 - place, "t7", "The Lantern Keepers", place % 95 + 1});
    LiveEvent::Get<ChampionsLeague>().Take({season});
    LiveEvent::Get<StarRush>().Take({season});
    Frames(3);
  }
};

// A frame of a fast scroll through the table.
void ScrollRace(benchmark::State& state) {
  LobbyWithRaces lobby;
  Ask(RaceBoardQuestion{});
  lobby.Frames(30);
  const Ref<UIBase> board = SceneUIManager::Instance()->GetUIBase(RaceBoardQuestion{}.screen);
  if (!board) return state.SkipWithError("the board is not there");
  const Ref<TableView> list = board->Object().GetBelow<TableView>().front();
  MeasureScroll(state, lobby, list, 0.5);
}
BENCHMARK(ScrollRace)->Unit(benchmark::kMillisecond);

// What both races do with a won level, and the team's events with a week of them that no server has heard of.
void WinInBothRaces(benchmark::State& state) {
  LobbyWithRaces lobby;
  for (auto _ : state) {
    LevelWon won{.star = 3, .isLeague = true};
    OnLevelWon()(won);
  }
  AtMost(state, 0.5);
}
BENCHMARK(WinInBothRaces)->Iterations(200)->Unit(benchmark::kMillisecond);

}  // namespace
