/*
 * Asks whether to quit and then takes the game down in steps: the picture is kept, the screen
 * manager stops serving, an empty scene is loaded, the listeners of onShutDown are told, and the
 * engine quits if that was wanted. The flag in State goes up first and is not lowered again, so
 * the steps run once in a World.
 */
#include "session/DelayedQuitHelper.h"

#include "engine/device/LifeCycle.h"
#include "engine/draw/Renderer.h"
#include "foundation/TSNLogger.h"
#include "ui/covers/CommonTwoButtonPopup.h"
#include "ui/screens/SceneUIManager.h"

namespace {

struct State {
  bool isShuttingDown = false;
  Event<> onShutDown;
};
State& Now() { return World::Current().Own<State>(); }

// A change of scene that somebody holds back must not hold the program.
constexpr int longestWait = 30;

Task<> ShutDown(bool triggerQuit) {
  const engine::SceneLoad empty = World::Current().LoadScene("empty");
  // Counts frames, not time: at 60 a second the wait is over after half a second at the latest.
  for (int frame = 0; frame < longestWait && !empty.IsDone(); ++frame) co_await NextFrame();
  Now().onShutDown();
  co_await NextFrame();
  TSNLogger::Log("DelayedQuitHelper: the game has shut down");
  if (triggerQuit) engine::LifeCycle::Current().Quit();
}

}  // namespace

bool DelayedQuitHelper::IsShuttingDown() { return Now().isShuttingDown; }
Event<>& DelayedQuitHelper::OnShutDown() { return Now().onShutDown; }

void DelayedQuitHelper::AskPlayer() {
  const TwoButtonQuestion question{.title = "Quit Game?",
                                   .message = "Do you really want to\nquit the game?",
                                   .first = "Continue Playing",
                                   .second = "Quit"};
  // None, an answer without a choice, lets the game go on just as First does.
  const auto answered = [](TwoButtonAnswer answer) {
    if (answer == TwoButtonAnswer::Second) QuitApplication(true);
  };
  Ask(question, answered, Turn::Queued);
}

void DelayedQuitHelper::QuitApplication(bool triggerQuit) {
  if (std::exchange(Now().isShuttingDown, true)) return;
  TSNLogger::Log("Called DelayedQuitHelper.QuitApplication");
  engine::Renderer::Current().KeepPicture();
  if (SceneUIManager::HasInstance()) SceneUIManager::Instance()->StopServing();
  ShutDown(triggerQuit).Forget();
}
