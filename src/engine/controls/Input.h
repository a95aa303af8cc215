#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// The keys that a game on a phone can meet, and those that edit a text.
enum class Key : std::uint8_t { Back, Return, Backspace, Delete, Left, Right, Home, End, Space, Count };

enum class TouchPhase : std::uint8_t { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
  int id = 0;  // 0 is the mouse
  TouchPhase phase = TouchPhase::Began;
  Vec2 position;  // pixels from the window's lower left corner
  Vec2 moved;     // since the last frame

  bool IsOver() const { return phase == TouchPhase::Ended || phase == TouchPhase::Canceled; }
};

// What the player's fingers and keys do in the present frame. The window and tests hand in what happens; the next
// frame shows it. A touch that comes and goes between two frames is seen in two.
class Input {
 public:
  static Input& Current();
  Input();

  // ---- the present frame ----

  const std::vector<Touch>& Touches() const { return touches_; }
  // The first touch went down, went up, is held; and where it is or was last.
  bool PressBegan() const { return !touches_.empty() && touches_[0].phase == TouchPhase::Began; }
  bool PressEnded() const { return !touches_.empty() && touches_[0].IsOver(); }
  bool IsPressed() const { return !touches_.empty() && !touches_[0].IsOver(); }
  Vec2 PressPosition() const { return lastPosition_; }

  bool WentDown(Key key) const { return Of(key).wentDown; }
  bool WentUp(Key key) const { return Of(key).wentUp; }
  bool IsHeld(Key key) const { return Of(key).held; }

  // Off: while one touch lasts, others are not seen.
  void SetMultiTouch(bool on) { multiTouch_ = on; }
  bool IsMultiTouch() const { return multiTouch_; }

  // A text field is in use, so typing is no command.
  bool IsTyping() const { return typing_; }

  // ---- what happens ----

  void TouchDown(Vec2 position, int id = 0);
  void TouchMove(Vec2 position, int id = 0);
  void TouchUp(Vec2 position, int id = 0);
  void TouchCancel(int id = 0);
  // Down in the next frame and up in the one after it.
  void Tap(Vec2 position, int id = 0);

  void KeyDown(Key key);
  void KeyUp(Key key);
  void PressKey(Key key);
  // Letters as the keyboard gives them, and those of a syllable that is still being composed.
  void Type(std::string letters);
  void Compose(std::string letters);

  // ---- for the text field ----

  // What was typed in this frame, in order: a key or letters.
  struct Stroke {
    Key key = Key::Count;
    std::string letters;
    bool composing = false;
  };
  const std::vector<Stroke>& Strokes() const { return strokes_; }
  void SetTyping(bool typing) { typing_ = typing; }
  // Nobody else sees this key in this frame.
  void Take(Key key);

 private:
  struct KeyState {
    bool held = false, wentDown = false, wentUp = false;
  };

  const KeyState& Of(Key key) const { return keys_[static_cast<std::size_t>(key)]; }
  KeyState& Of(Key key) { return keys_[static_cast<std::size_t>(key)]; }
  void BeginFrame();
  bool Show(const Touch& event);

  std::vector<Touch> happened_;
  std::vector<Touch> touches_;
  Vec2 lastPosition_;
  bool multiTouch_ = true;

  struct KeyEvent {
    Key key;
    bool down;
  };
  std::vector<KeyEvent> keyEvents_;
  std::vector<Stroke> typed_, strokes_;
  KeyState keys_[static_cast<std::size_t>(Key::Count)];
  bool typing_ = false;
};

}  // namespace engine
