#pragma once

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

  // Returns; the end begins with the next frame.
  void Quit() { quitAsked_ = true; }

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
  void Follow();

  bool windowHasFocus_ = true, windowIsAway_ = false, covered_ = false;  // what the game's own state follows from
  bool focused_ = true, paused_ = false, quitAsked_ = false, ended_ = false;
  int framesLeft_ = -1;
};

}  // namespace engine
