/*
 * Holds a number within bounds and shows it by the knob's anchors and the fill's amount. Taps and
 * drags go through MoveTo, which turns a pixel into a share of the way and tells of changes, while
 * SetValue stays silent. A drag is judged once, at its beginning: it is held here or passed to the
 * handlers around until it ends.
 */
#include "ui/widgets/Slider.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/Canvas.h"

void Slider::SetValue(float number) {
  // Rounding comes before the bounds, so a bound that is not whole still holds: 9.7 with a most of
  // 9.5 becomes 10, then 9.5.
  if (wholeNumbers) number = std::round(number);
  value = std::max(minValue, std::min(number, maxValue));
  Place();
}

void Slider::SetBounds(float least, float most) {
  minValue = least;
  maxValue = most;
  SetValue(value);
}

void Slider::Place() {
  // Equal bounds would divide by zero.
  const float share = maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;
  knob->GetRect().SetAnchors({share, 0.5f}, {share, 0.5f});
  fill->amount = share;
}

void Slider::MoveTo(Vec2 pixel) {
  const engine::Box area = way->GetRect().Area();
  const float share = std::clamp((engine::Canvas::ToObject(*way, pixel).x - area.x) / area.width, 0.f, 1.f);
  const float before = value;
  SetValue(minValue + (maxValue - minValue) * share);
  // Compared after rounding: from 0 to 10 in whole numbers, shares of 0.32 and 0.34 both give 3
  // and tell once.
  if (value != before) changed(value);
}

void Slider::TakeClick() {
  MoveTo(engine::Input::Current().PressPosition());
  ended(value);
}

void Slider::Enabled() {
  Control::Enabled();
  SetValue(value);
}

void Slider::Disabled() {
  // Clearing the flag here keeps a later OnEndDrag from telling the end twice.
  if (std::exchange(isHeld_, false)) ended(value);
  Control::Disabled();
}

// The direction is not known yet, so those around hear of it in any case.
void Slider::OnPossibleDrag(const engine::PointerEvent& event) {
  engine::ForDragsAround(Object(), [&](engine::IDrag& around) { around.OnPossibleDrag(event); });
}

void Slider::OnBeginDrag(const engine::PointerEvent& event) {
  belongsToOthers_ = !interactable || std::abs(event.moved.y) > std::abs(event.moved.x);
  if (belongsToOthers_)
    return engine::ForDragsAround(Object(), [&](engine::IDrag& around) { around.OnBeginDrag(event); });
  isHeld_ = true;
  MoveTo(event.position);
}

void Slider::OnDrag(const engine::PointerEvent& event) {
  if (belongsToOthers_) return engine::ForDragsAround(Object(), [&](engine::IDrag& around) { around.OnDrag(event); });
  if (isHeld_) MoveTo(event.position);
}

void Slider::OnEndDrag(const engine::PointerEvent& event) {
  if (std::exchange(belongsToOthers_, false))
    return engine::ForDragsAround(Object(), [&](engine::IDrag& around) { around.OnEndDrag(event); });
  if (std::exchange(isHeld_, false)) ended(value);
}
