/*
 * Plays the chest's show in the lobby over and over and times each frame. Opening the chest again
 * is left out of the time, and the frames before its screen first stands are counted separately.
 */
#include "benchmarks/Lobby.h"
#include "engine/controls/Button.h"
#include "presents/ChestQuestions.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/Wallet.h"

namespace {

struct ChestInLobby : Lobby {
  void Open() {
    Wallet::Gain("star", 20);
    Ask(ChestOpenQuestion{});
  }
  bool Stands() const { return bool(SceneUIManager::Instance()->GetUIBase(ChestOpenQuestion{}.screen)); }
  // Clicks the first button whose object is called "Stage" and does nothing if there is none.
  void Tap() const {
    for (const Ref<engine::Button>& button : world.FindAll<engine::Button>())
      if (button->Object().name == "Stage") return button->TakeClick();
  }
};

// A frame of the whole show, without its drawing: the chest falls, rocks, opens, gives and sinks.
void ChestShow(benchmark::State& state) {
  constexpr int seconds = 60;  // in frames
  ChestInLobby lobby;
  lobby.Open();
  int framesUntilItStands = 0;
  for (; !lobby.Stands(); ++framesUntilItStands) lobby.Frames(1);
  int frame = 0;
  for (auto _ : state) {
    lobby.Frames(1);
    // The taps fall on frames 60 and 360; at frame 420 the show starts over.
    if (++frame == 1 * seconds || frame == 6 * seconds) lobby.Tap();
    if (frame < 7 * seconds) continue;
    state.PauseTiming();
    lobby.Open();
    frame = 0;
    state.ResumeTiming();
  }
  AtMost(state, 0.5);
  FigureAtMost(state, "frames until it stands", framesUntilItStands, 2);
}
BENCHMARK(ChestShow)->Unit(benchmark::kMillisecond);

}  // namespace
