/*
 * Times how long the team battle table takes to open and how a fast scroll through it runs, both
 * over a lobby whose event data holds a thousand teams before the question is asked. The first
 * benchmark closes the popup again outside the timed part, so that each iteration starts without
 * it; the second leaves it open and hands its list to MeasureScroll.
 */
#include "benchmarks/Lobby.h"
#include "events/battle/TeamBattleHelper.h"
#include "events/battle/TeamBattleQuestion.h"
#include "ui/widgets/TableView.h"

namespace {

struct LobbyInBattle : Lobby {
  LobbyInBattle() {
    TeamBattleEventData& battle = TeamBattleHelper::Instance().EventData;
    // Points fall as the rank grows, from 9998 to 8999, so the teams are already in order. Badge
    // indices stay within 1 to 95: rank 94 gives 95, rank 95 gives 1 again.
    for (int rank = 1; rank <= 1000; ++rank)
      battle.JoinedTeams.push_back({.id = std::to_string(rank),
                                    .name = "The " + std::to_string(rank) + " lanterns",
                                    .point = 9999 - rank,
                                    .rank = rank,
                                    .badgeIndex = rank % 95 + 1});
    battle.JoinedMyTeamId = "41";
  }
};

Ref<UIBase> Table() { return SceneUIManager::Instance()->GetUIBase("TeamBattlePopup"); }

void TeamBattleOpens(benchmark::State& state) {
  LobbyInBattle lobby;
  for (auto _ : state) {
    Ask(TeamBattleQuestion{});
    for (int frame = 0; frame < 5 && !Table(); ++frame) lobby.Frames(1);
    state.PauseTiming();
    if (!Table()) return state.SkipWithError("the table is not there");
    lobby.Frames(30);
    SceneUIManager::Instance()->RequestPopUI("TeamBattlePopup");
    lobby.Frames(30);
    state.ResumeTiming();
  }
  AtMost(state, 2);
}
BENCHMARK(TeamBattleOpens)->Unit(benchmark::kMillisecond)->Iterations(20);

// A frame of a fast scroll through a thousand teams and back to the first.
void ScrollTeams(benchmark::State& state) {
  LobbyInBattle lobby;
  Ask(TeamBattleQuestion{});
  lobby.Frames(30);
  const Ref<TableView> list = Table()->Object().GetBelow<TableView>().front();
  MeasureScroll(state, lobby, list, 0.5);
}
BENCHMARK(ScrollTeams)->Unit(benchmark::kMillisecond);

}  // namespace
