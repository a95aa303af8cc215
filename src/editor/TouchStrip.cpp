/*
 * Turns presses on the strip into key input and into the palette's choice of finger. Whether a
 * Shift is down is kept only in its mark: the mark is toggled first, and its new state decides
 * between KeyDown and KeyUp.
 */
#include "editor/TouchStrip.h"

#include <array>

#include "editor/Palette.h"
#include "engine/device/Device.h"

using engine::Input;
using engine::Key;

// In the order of the marks in shifts: one index serves both.
static constexpr std::array shiftKeys{Key::LeftShift, Key::RightShift};

void TouchStrip::Created() {
  Object().SetActive(engine::Device::Current().facts.androidLevel > 0);
  Show();
}

// A Shift still down is released here, or it would stay held with no button left to lift it.
void TouchStrip::Disabled() {
  for (std::size_t i = 0; i < shifts.size(); ++i)
    if (shifts[i]->IsActiveItself()) OnClickShift(static_cast<int>(i));
}

void TouchStrip::OnClickKey(std::string key) { Input::Current().PressKey(engine::KeyNamed(key)); }

void TouchStrip::OnClickShift(int index) {
  const Ref<SceneObject>& mark = shifts.at(static_cast<std::size_t>(index));
  const Key key = shiftKeys.at(static_cast<std::size_t>(index));
  mark->SetActive(!mark->IsActiveItself());
  mark->IsActiveItself() ? Input::Current().KeyDown(key) : Input::Current().KeyUp(key);
}

void TouchStrip::OnClickFinger(int index) {
  Palette::Current().finger = static_cast<Palette::Finger>(index);
  Show();
}

void TouchStrip::Show() {
  for (std::size_t i = 0; i < fingers.size(); ++i)
    fingers[i]->SetActive(i == static_cast<std::size_t>(Palette::Current().finger));
}
