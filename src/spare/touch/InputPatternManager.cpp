/*
 * Collects the points a finger passes, by way of InputManager's events, and calls what is
 * registered for exactly that sequence when the finger lifts.
 */
#include "spare/touch/InputPatternManager.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "spare/touch/InputManager.h"

// The point at a place, as a digit, or an empty text.
static std::string PointAt(Vec2 place) {
  const Vec2 screen = engine::Device::Current().facts.screenSize;
  // The right or upper edge gives 3 and is clamped to 2, the last third.
  const auto third = [](float share) { return std::clamp(static_cast<int>(share * 3), 0, 2); };
  const int column = third(place.x / screen.x), row = third(place.y / screen.y);
  const Vec2 middle = Vec2{static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.5f} * screen / 3;
  // On a screen of 900 by 1500 the reach is 120 pixels, so a place near (450, 750) gives 1 + 1 + 3
  // = "5", and one between the points gives nothing.
  const float reach = (screen.x + screen.y) / 20;
  return (place - middle).Length() < reach ? std::to_string(1 + column + 3 * row) : "";
}

void InputPatternManager::Init() {
  const Ref<InputManager> input = InputManager::Instance();
  input->onMouseDown.Add(Ref(this), &InputPatternManager::OnDown);
  input->onMouseDrag.Add(Ref(this), &InputPatternManager::OnDrag);
  input->onMouseUp.Add(Ref(this), &InputPatternManager::OnUp);
}

void InputPatternManager::OnDown(Vec2 place) { pattern_ = PointAt(place); }

void InputPatternManager::OnDrag(Vec2 place) {
  const std::string point = PointAt(place);
  // A stroke that began off the points stays empty, and resting on a point adds it once.
  if (!pattern_.empty() && !point.empty() && !pattern_.ends_with(point)) pattern_ += point;
}

void InputPatternManager::OnUp(Vec2 place) {
  const auto found = map_.find(pattern_);
  if (found != map_.end() && !PointAt(place).empty()) found->second();
}
