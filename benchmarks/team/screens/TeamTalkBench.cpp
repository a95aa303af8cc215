/*
 * Measures the team's talk and the badge wall: scrolling fast through 500 chat lines, adding one
 * line to them, and opening the wall of badges. Talk puts the chat on the screen in place of the
 * lobby's page and hands its lines to TeamDBController, which is also how a new line arrives. The
 * badge benchmark uses the plain lobby and limits the number of frames until the popup is there.
 */
#include "benchmarks/Lobby.h"
#include "team/TeamDBController.h"
#include "team/screens/SelectBadgePopup.h"
#include "ui/widgets/TableView.h"

namespace {

std::vector<ChatMessage> Lines(int count) {
  std::vector<ChatMessage> lines;
  for (int i = 0; i < count; ++i)
    lines.push_back({.SendTime = engine::Date(2026, 8, 15) + engine::TimeSpan::OfSeconds(i),
                     .UId = "line" + std::to_string(i),
                     .SenderId = "u" + std::to_string(i % 7),
                     .Sender = "Rosa of the lanterns",
                     .Message = i % 3 ? "Good evening, all!" : "Who has a life for me? I am stuck since yesterday.",
                     .Type = i % 11 ? ChatType::Normal : ChatType::System});
  return lines;
}

// The talk of a team, alone on the screen, with 500 lines.
struct Talk : Lobby {
  Talk() {
    const Ref<SceneObject> around = OutgameMain::Current()->Object().Parent();
    OutgameMain::Current()->Object().SetActive(false);
    engine::Templates::Make("TeamTalk", around);
    table = world.FindFirst<TableView>();
    Frames(3);
    Say();
    Frames(120);
  }
  void Say() { TeamDBController::Instance().OnMyChatValueChanged(lines); }

  // Initialised before the constructor's body runs, so the first Say already has its 500 lines.
  std::vector<ChatMessage> lines = Lines(500);
  Ref<TableView> table;
};

void TalkIsScrolledFast(benchmark::State& state) {
  Talk talk;
  float speed = 20000;
  const auto frame = [&] {
    const float place = talk.table->NormalizedPosition().y;
    // The direction changes only at the two ends; in between the last one is kept.
    if (place <= 0 || place >= 1) speed = place <= 0 ? -20000 : 20000;
    // Set again before each frame, so the scroll does not slow down.
    talk.table->SetVelocity({0, speed});
    talk.Frames(1);
  };
  for (int i = 0; i < 400; ++i) frame();  // every kind of line has been seen
  for (auto _ : state) frame();
  AtMost(state, 1);
}
BENCHMARK(TalkIsScrolledFast)->Unit(benchmark::kMillisecond)->Iterations(600);

void ANewLineAmong500(benchmark::State& state) {
  Talk talk;
  for (auto _ : state) {
    state.PauseTiming();
    ChatMessage line = talk.lines.back();
    // The copy comes from the last line, so each id is one "x" longer than the one before and none
    // occurs twice.
    line.UId += "x";
    talk.lines.push_back(line);
    state.ResumeTiming();
    // Hands over the whole list, not just the new line: 501 lines the first time, 600 the
    // hundredth.
    talk.Say();
  }
  AtMost(state, 0.5);
}
BENCHMARK(ANewLineAmong500)->Unit(benchmark::kMillisecond)->Iterations(100);

// After the first time.
void BadgeWallOpens(benchmark::State& state) {
  Lobby lobby;
  // Declared outside the loop because the figure at the end is taken from the last opening.
  int frames = 0;
  for (auto _ : state) {
    Ask(BadgeQuestion{});
    for (frames = 0; frames < 10 && !SceneUIManager::Instance()->GetUIBase("SelectBadgePopup"); ++frames)
      lobby.Frames(1);
    state.PauseTiming();
    lobby.Frames(30);
    // Closes the wall, so that the next question has to open it again; the 60 frames after it are
    // not timed.
    SceneUIManager::Instance()->OnEventBackKey();
    lobby.Frames(60);
    state.ResumeTiming();
  }
  FigureAtMost(state, "frames", frames, 2);
}
BENCHMARK(BadgeWallOpens)->Unit(benchmark::kMillisecond)->Iterations(10);

}  // namespace
