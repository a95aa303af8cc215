/*
 * Measures the leaderboard from three sides: opening its screen, scrolling its list, and taking in
 * a long answer from a server. The same thousand-odd made-up players feed all three, through a
 * cache file in the lobby benchmarks and over a local HTTP server in the last. Opening and arrival
 * are timed by the CPU time of this thread, so waiting and the work of other threads do not count.
 */
#include <algorithm>
#include <chrono>
#include <ctime>
#include <thread>

#include "account/JsonService.h"
#include "benchmarks/Lobby.h"
#include "engine/data/Resources.h"
#include "outgame/MenuQuestions.h"
#include "ranking/MarvaneHelper.h"
#include "tests/engine/net/Server.h"
#include "ui/widgets/TableView.h"

namespace {

// What this thread has worked: others may be busy as well.
double Milliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

PlayersListResponse Thousands() {
  PlayersListResponse lists;
  lists.result = "success";
  // Scores fall from 9998 to 8998 as the place grows, so the list is in order. The local list is a
  // copy of the global one.
  for (int place = 1; place <= 1001; ++place)
    lists.global.push_back(PlayerItemData{.userId = "u" + std::to_string(place),
                                          .name = "Rosa of the " + std::to_string(place) + " lanterns",
                                          .score1 = 9999 - place,
                                          .score2 = 200,
                                          .country = "DE",
                                          .metaData = {{"t7", "The Lantern Keepers", {place % 95 + 1}}}});
  lists.local = lists.global;
  return lists;
}

// The lobby of somebody who has seen the board before.
struct LobbyWithLists : Lobby {
  // The lists are saved to the cache file first and restored from it afterwards. Restore is not
  // awaited, so three frames follow in which it can finish.
  LobbyWithLists() {
    CacheFile file("dovozozadov/caches/marvane_players.es3");
    file.Save(std::make_shared<const PlayersListResponse>(Thousands()));
    Frames(3);
    MarvaneHelper::Instance().players.Restore().Forget();
    Frames(3);
  }
};

Ref<UIBase> Board() { return SceneUIManager::Instance()->GetUIBase("LeaderboardPopup"); }

// A tap on the menu's button, after the first: the screen is made, the lists are there.
void BoardOpens(benchmark::State& state) {
  LobbyWithLists lobby;
  for (auto _ : state) {
    const double begun = Milliseconds();
    Ask(LeaderboardQuestion{});
    // Stops as soon as the board is there, and after five frames at the latest; the check below
    // then ends the benchmark with an error.
    for (int frame = 0; frame < 5 && !Board(); ++frame) lobby.Frames(1);
    // SetIterationTime wants seconds. The frames in which the board settles and closes come after
    // this and are not counted.
    state.SetIterationTime((Milliseconds() - begun) / 1000);
    if (!Board()) return state.SkipWithError("the board is not there");
    lobby.Frames(30);
    SceneUIManager::Instance()->RequestPopUI("LeaderboardPopup");
    lobby.Frames(30);
  }
  AtMost(state, 2);
}
BENCHMARK(BoardOpens)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

// A frame of a fast scroll through 1,001 players and back to the first.
void ScrollBoard(benchmark::State& state) {
  LobbyWithLists lobby;
  Ask(LeaderboardQuestion{});
  lobby.Frames(30);
  const Ref<TableView> list = Board()->Object().GetBelow<TableView>().front();
  MeasureScroll(state, lobby, list, 0.5);
}
BENCHMARK(ScrollBoard)->Unit(benchmark::kMillisecond);

// The longest frame from the question to the record, for an answer of half a megabyte.
void LongAnswerArrives(benchmark::State& state) {
  // Made once, as writing the JSON is not part of what is measured.
  const std::string text = engine::ToJsonText(Thousands());
  const TemporaryFolder settings;
  double longest = 0;
  for (auto _ : state) {
    const Server server({"HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(text.size()) + "\r\n\r\n" + text});
    settings.Write(
        "tsbs.configuration.json",
        R"({"TargetEnv": "production", "configs": {"production": {"marvane": {"url": ")" + server.url + R"("}}}})");
    // The settings name the server of this iteration, so the resources are opened with them before
    // JsonService is made.
    engine::Resources::Open(engine::Resources::Folder(), settings.Path());
    World world;
    world.clock.GoLive();
    const JsonService ranks{"marvane"};
    const Task<Reply<PlayersListResponse>> asked = ranks.Ask<PlayersListResponse>("/players/list");
    while (!asked.IsDone()) {
      // Only the step is measured, not the pause after it, and the longest over all iterations is
      // kept.
      const double begun = Milliseconds();
      world.StepLive();
      longest = std::max(longest, Milliseconds() - begun);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
  }
  // Goes back to the resources without the temporary settings folder, which is deleted when the
  // function ends.
  engine::Resources::Open(engine::Resources::Folder());
  FigureAtMost(state, "longest frame in ms", longest, 1);
}
BENCHMARK(LongAnswerArrives)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
