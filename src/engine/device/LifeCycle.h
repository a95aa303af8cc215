#pragma once

#include <functional>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

// How the program comes, goes and ends. The window tells it what the player does with it; the game listens.
class LifeCycle {
 public:
  static LifeCycle& Current();
  LifeCycle();

  // Another window came in front, or ours did.
  Event<bool> focusChanged;
  // The game stops altogether, or goes on. The time away belongs to no frame.
  Event<bool> pauseChanged;
  // The program ends; clean-up that waits has ten more frames.
  Event<> quitting;

  // Asked before the program ends, in order; the first that answers false refuses. Gives the number for removal.
  int AddQuitGuard(std::function<bool()> mayQuit);
  void RemoveQuitGuard(int number);
  // Returns; the guards are asked at the beginning of the next frame.
  void Quit() { quitAsked_ = true; }
  // The same when the system ends the program and takes no refusal.
  void Terminate() { quitAsked_ = terminated_ = true; }

  bool HasFocus() const { return focused_; }
  bool IsPaused() const { return paused_; }
  // Something of another program's is in front of the game, inside its window.
  void SetCovered(bool covered);
  bool IsCovered() const { return covered_ && !windowIsAway_; }
  bool IsQuitting() const { return framesLeft_ >= 0; }
  // Frames run: nothing pauses the program, or it has an end to come to.
  bool IsRunning() const { return !paused_ || quitAsked_ || IsQuitting(); }
  // The last frame has run and the preferences are saved.
  bool HasEnded() const { return ended_; }

  // ---- for the window ----

  void SetFocused(bool focused);
  void SetPaused(bool paused);
  // Behind every frame.
  void EndFrame();

 private:
  void BeginFrame();
  bool MayQuit();
  void Follow();

  struct Guard {
    int number;
    std::function<bool()> mayQuit;
  };
  std::vector<Guard> guards_;
  int lastNumber_ = 0;
  bool windowHasFocus_ = true, windowIsAway_ = false, covered_ = false;  // what the game's own state follows from
  bool focused_ = true, paused_ = false, quitAsked_ = false, terminated_ = false, ended_ = false;
  int framesLeft_ = -1;
};

}  // namespace engine
