#pragma once

#include <bitset>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// Keys by what stands on them, wherever that is on a keyboard; Back is also Escape. The mouse's other buttons are keys,
// too: only its left one touches.
#define ENGINE_KEYS                                                                                                   \
  None, Back, Return, Tab, Space, Backspace, Delete, Insert, Left, Right, Up, Down, Home, End, PageUp, PageDown,      \
      LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt, A, B, C, D, E, F, G, H, I, J, K, L, M, N,  \
      O, P, Q, R, S, T, U, V, W, X, Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8,     \
      Digit9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Minus, Equals, LeftBracket, RightBracket, Semicolon, \
      Quote, BackQuote, Backslash, Comma, Period, Slash, MouseRight, MouseMiddle
enum class Key : std::uint8_t { ENGINE_KEYS };
constexpr std::size_t keyCount = static_cast<std::size_t>(Key::MouseMiddle) + 1;

// "RightShift". A name that no key has gives none.
std::string NameOf(Key key);
Key KeyNamed(std::string_view name);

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

  // Where the mouse is, pressed or not, and how far its wheel was turned: to the right, and away from the player.
  Vec2 MousePosition() const { return mouse_; }
  Vec2 Wheel() const { return wheel_; }

  // Off: while one touch lasts, others are not seen.
  void SetMultiTouch(bool on) { multiTouch_ = on; }
  bool IsMultiTouch() const { return multiTouch_; }

  // A text field is in use, so typing is no command.
  bool IsTyping() const { return typing_ != 0; }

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
  void TurnWheel(Vec2 steps) { wheelEvents_ = wheelEvents_ + steps; }
  // Letters as the keyboard gives them, and those of a syllable that is still being composed.
  void Type(std::string letters);
  void Compose(std::string letters);
  // Changes whenever the system's keyboard has to begin anew; 0 once it can go. It stays until it has delivered what
  // was being composed, or the next field would get that.
  int TypingNumber() const { return lateFrames_ > 0 ? lastTyping_ : typing_; }

  // ---- for the text field ----

  // What was typed in this frame, in order: a key or letters.
  struct Stroke {
    Key key = Key::None;
    std::string letters;
    bool composing = false;
    bool withShift = false, withControl = false;
  };
  const std::vector<Stroke>& Strokes() const { return strokes_; }
  void SetTyping(bool typing) { typing_ = typing ? ++lastTyping_ : 0; }
  // The field has taken the syllable that was being composed. What the system still delivers of it is dropped.
  void EndComposing();
  // Where the player writes, in pixels of the window: the system's list of words opens there.
  Box caret;
  // Nobody else sees this key in this frame.
  void Take(Key key);

 private:
  struct KeyState {
    bool held = false, wentDown = false, wentUp = false;
  };

  const KeyState& Of(Key key) const { return keys_[static_cast<std::size_t>(key)]; }
  KeyState& Of(Key key) { return keys_[static_cast<std::size_t>(key)]; }
  void Happens(int id, TouchPhase phase, Vec2 position);
  void BeginFrame();
  bool IsLate(const Stroke& stroke);
  bool Show(const Touch& event);

  std::vector<Touch> happened_;
  std::vector<Touch> touches_;
  Vec2 lastPosition_;
  Vec2 mouse_, wheel_;
  Vec2 mouseEvent_, wheelEvents_;  // what the next frame shows
  bool multiTouch_ = true;

  struct KeyEvent {
    Key key;
    bool down;
  };
  std::vector<KeyEvent> keyEvents_;
  std::bitset<keyCount> down_;  // now, ahead of the frame
  std::vector<Stroke> typed_, strokes_;
  KeyState keys_[keyCount];
  int typing_ = 0, lastTyping_ = 0;
  int lateFrames_ = 0;  // in which a syllable may come that the field has already
};

}  // namespace engine
