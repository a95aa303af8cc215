/*
 * Queues what the window and tests report and, once a frame, turns it into the state that the game
 * reads. BeginFrame, which the constructor hooks into the world's touches, empties the queues into
 * touches_, keys_ and strokes_. A touch event that Show refuses goes back into happened_ for the
 * next frame, while key events are used up at once. After EndComposing, lateFrames_ lets IsLate
 * drop a syllable that comes too late.
 */
#include "engine/controls/Input.h"

#include <algorithm>
#include <sstream>
#include <utility>

#include "engine/core/Lull.h"
#include "engine/core/World.h"

namespace engine {

static constexpr int lateFrames = 10;

static const std::vector<std::string>& KeyNames() {
#define ENGINE_WORDS(...) #__VA_ARGS__
// The second macro expands ENGINE_KEYS before the first makes a string of it. The names thus stand
// in the order of the enum, and an index is a key's value.
#define ENGINE_NAMES(...) ENGINE_WORDS(__VA_ARGS__)
  static const std::vector<std::string> names = [] {
    std::istringstream words(ENGINE_NAMES(ENGINE_KEYS));
    std::vector<std::string> all;
    for (std::string word; words >> word;) all.push_back(word.substr(0, word.find(',')));
    return all;
  }();
  return names;
}

std::string NameOf(Key key) { return KeyNames()[static_cast<std::size_t>(key)]; }

Key KeyNamed(std::string_view name) {
  const auto found = std::ranges::find(KeyNames(), name);
  return found == KeyNames().end() ? Key::None : static_cast<Key>(found - KeyNames().begin());
}

Input& Input::Current() { return World::Current().Own<Input>(); }

Input::Input() {
  World::Current().touches.Add([this] { BeginFrame(); });
}

void Input::Happens(int id, TouchPhase phase, Vec2 position) {
  happened_.push_back({id, phase, position, {}});
  if (id == 0) mouseEvent_ = position;
}

void Input::TouchDown(Vec2 position, int id) { Happens(id, TouchPhase::Began, position); }
void Input::TouchMove(Vec2 position, int id) { Happens(id, TouchPhase::Moved, position); }
void Input::TouchUp(Vec2 position, int id) { Happens(id, TouchPhase::Ended, position); }
// Goes round Happens, as a cancel has no position and would move the mouse to (0, 0).
void Input::TouchCancel(int id) { happened_.push_back({id, TouchPhase::Canceled, {}, {}}); }

void Input::Tap(Vec2 position, int id) {
  TouchDown(position, id);
  TouchUp(position, id);
}

void Input::KeyDown(Key key) {
  keyEvents_.push_back({key, true});
  // Runs ahead of keys_, so a stroke gets the Shift of its own moment: LeftShift down, A pressed
  // and LeftShift up within one frame still give A withShift.
  down_.set(static_cast<std::size_t>(key));
  const auto isDown = [&](Key one) { return down_.test(static_cast<std::size_t>(one)); };
  typed_.push_back({.key = key,
                    .withShift = isDown(Key::LeftShift) || isDown(Key::RightShift),
                    .withControl = isDown(Key::LeftControl) || isDown(Key::RightControl)});
}

void Input::KeyUp(Key key) {
  keyEvents_.push_back({key, false});
  down_.reset(static_cast<std::size_t>(key));
}

void Input::PressKey(Key key) {
  KeyDown(key);
  KeyUp(key);
}

void Input::Type(std::string letters) { typed_.push_back({.letters = std::move(letters)}); }
void Input::Compose(std::string letters) { typed_.push_back({.letters = std::move(letters), .composing = true}); }

void Input::EndComposing() {
  if (typing_) SetTyping(true);
  lateFrames_ = lateFrames;
}

// Whatever else the player does shows that nothing is late any more.
bool Input::IsLate(const Stroke& stroke) {
  if (lateFrames_ == 0 || (stroke.key == Key::None && stroke.letters.empty())) return false;
  // The first stroke with a key or letters ends the waiting, so at most one is dropped: of "a" and
  // then "b", both typed, only "b" stays.
  lateFrames_ = 0;
  return stroke.key == Key::None && !stroke.composing;
}

// Leaves held alone: if it were cleared, the next repeat of a held key would count as a new press.
void Input::Take(Key key) { Of(key).wentDown = Of(key).wentUp = false; }

void Input::BeginFrame() {
  std::erase_if(touches_, [](const Touch& touch) { return touch.IsOver(); });
  for (Touch& touch : touches_) {
    touch.phase = TouchPhase::Stationary;
    touch.moved = {};
  }
  // A touch shows one phase a frame: what cannot be told now waits, and with it all that the same touch did later.
  std::vector<Touch> later;
  for (const Touch& event : std::exchange(happened_, {})) {
    const bool waits = std::ranges::any_of(later, [&](const Touch& other) { return other.id == event.id; });
    if (waits || !Show(event)) later.push_back(event);
  }
  happened_ = std::move(later);

  for (KeyState& key : keys_) key.wentDown = key.wentUp = false;
  for (const KeyEvent& event : std::exchange(keyEvents_, {})) {
    KeyState& key = Of(event.key);
    if (event.down == key.held) continue;  // repeated by holding
    key.held = event.down;
    (event.down ? key.wentDown : key.wentUp) = true;
  }
  strokes_ = std::exchange(typed_, {});
  std::erase_if(strokes_, [this](const Stroke& stroke) { return IsLate(stroke); });
  if (lateFrames_ > 0) --lateFrames_;
  // Has to be compared before mouse_ takes over the new position.
  const bool isMouseUsed = mouse_ != mouseEvent_ || wheelEvents_ != Vec2{};
  mouse_ = mouseEvent_;
  wheel_ = std::exchange(wheelEvents_, {});
  if (isMouseUsed || !touches_.empty() || !strokes_.empty()) Lull::Current().End();
}

// False when the event has to wait for the next frame.
bool Input::Show(const Touch& event) {
  const auto found = std::ranges::find_if(touches_, [&](const Touch& touch) { return touch.id == event.id; });
  if (found == touches_.end()) {
    // True drops the event: a touch whose beginning was not shown has no moves and no end either.
    if (event.phase != TouchPhase::Began || (!multiTouch_ && !touches_.empty())) return true;
    touches_.push_back(event);
  } else {
    const bool ends = event.IsOver();
    // An end waits if its touch began in this frame, and a new beginning waits until the ended
    // touch is erased. Two taps with one id therefore take four frames: Began, Ended, Began,
    // Ended.
    if (found->IsOver() || (ends && found->phase == TouchPhase::Began)) return false;
    if (event.phase != TouchPhase::Canceled) {
      found->moved = found->moved + event.position - found->position;
      found->position = event.position;
    }
    // A move in the frame of the beginning changes the place but not the phase: down at (10, 10)
    // and moved to (14, 10) shows Began at (14, 10).
    if (ends || found->phase != TouchPhase::Began) found->phase = event.phase;
  }
  lastPosition_ = touches_[0].position;
  return true;
}

}  // namespace engine
