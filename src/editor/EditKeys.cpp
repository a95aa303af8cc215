#include "editor/EditKeys.h"

#include <algorithm>

#include "editor/EditCtrl.h"
#include "editor/EditDesk.h"
#include "editor/LevelActs.h"
#include "editor/OpenLevel.h"
#include "engine/controls/TextInput.h"
#include "engine/device/Alerts.h"

using engine::Input;
using engine::Key;

// Once when it goes down; held for a while, ten times a second. One that went down while it was meant for something
// else does nothing.
bool EditKeys::Acts(Key key) {
  constexpr float wait = 0.4f, interval = 0.1f;
  const Input& input = Input::Current();
  if (input.WentDown(key)) {
    held_[key] = wait;
    return true;
  }
  if (!input.IsHeld(key)) held_.erase(key);
  const auto held = held_.find(key);
  if (held == held_.end()) return false;
  held->second -= World::Current().clock.UnscaledDelta();
  if (held->second > 0) return false;
  held->second += interval;
  return true;
}

// The left Shift lets the board grow at that edge, the right one cuts it. Alone, the arrow moves what is seen.
void EditKeys::MoveEdge(Key key, Direction edge, Point pan) {
  if (!Acts(key)) return;
  const Input& input = Input::Current();
  if (input.IsHeld(Key::LeftShift))
    OpenLevel::Current().Grow(edge);
  else if (input.IsHeld(Key::RightShift))
    OpenLevel::Current().Cut(edge);
  else
    ctrl->Pan(pan);
}

// With what was typed last, though its field is still in use.
static void Save() {
  if (const Ref<engine::TextInput> field = engine::TextInput::InUse()) field->EndEditing();
  LevelActs::Save().Forget();
}

void EditKeys::Tick() {
  const Input& input = Input::Current();
  if (engine::Alerts::Current().Showing()) return;
  // With Control, hands mean what these keys do elsewhere: Z and S would open another level and hide the tools.
  const bool withControl = input.IsHeld(Key::LeftControl) || input.IsHeld(Key::RightControl) ||
                           std::ranges::any_of(input.Strokes(), &Input::Stroke::withControl);  // in a blink
  if (withControl && input.WentDown(Key::S)) Save();
  if (withControl || input.IsTyping()) return;
  if (Acts(Key::Z)) LevelActs::OpenNext(-1).Forget();
  if (Acts(Key::X)) LevelActs::OpenNext(1).Forget();
  MoveEdge(Key::Left, Direction::Left, {1, 0});
  MoveEdge(Key::Right, Direction::Right, {-1, 0});
  MoveEdge(Key::Down, Direction::Down, {0, 1});
  MoveEdge(Key::Up, Direction::Up, {0, -1});
  if (input.WentDown(Key::H)) ctrl->ChangeDepth();
  if (input.WentDown(Key::P)) ctrl->ShowPoint();
  if (input.WentDown(Key::S)) EditDesk::Instance()->ToggleTools();
  if (input.WentDown(Key::F1)) EditDesk::Instance()->ToggleKeys();
  if (input.WentDown(Key::A)) LevelActs::Play();
}
