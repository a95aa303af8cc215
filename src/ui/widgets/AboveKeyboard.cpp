/*
 * Moves its object a share of the way, each LateTick, towards the height that WantedLift asks for,
 * so it follows the keyboard up and sinks back to 0 when no lift is wanted.
 */
#include "ui/widgets/AboveKeyboard.h"

#include <algorithm>
#include <cmath>

#include "engine/controls/TextInput.h"
#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"

static constexpr float gap = 24, following = 14;

float AboveKeyboard::WantedLift() const {
  const float keyboard = engine::Device::Current().facts.keyboardHeight;
  const Ref<engine::TextInput> field = engine::TextInput::InUse();
  // A field that belongs to another AboveKeyboard, or to none, leaves this one at rest.
  if (keyboard <= 0 || !field || field->Object().GetAround<AboveKeyboard>() != Ref(this)) return 0;
  const auto bottom = [&](const SceneObject& object) {
    const engine::Box area = object.GetRect().Area();
    return engine::Canvas::ToObject(Object(), engine::Canvas::ToScreen(object, {area.x, area.y})).y;
  };
  const float lowest = std::min(bottom(field->Object()), field->sender ? bottom(*field->sender) : INFINITY);
  const float covered = engine::Canvas::ToObject(Object(), {0, keyboard}).y + gap;
  // Both edges are measured with the object where it stands now, so their difference is only the
  // lift still lacking and the present lift is added: 100 + 324 - 250 = 174.
  const float lifted = Object().GetRect().AnchoredPosition().y;
  return std::max(0.0f, lifted + covered - lowest);
}

void AboveKeyboard::LateTick() {
  engine::Rect& rect = Object().GetRect();
  const float now = rect.AnchoredPosition().y, way = WantedLift() - now;
  if (way == 0) return;
  // At 60 frames a second the share is 14 / 60, about 0.23; the cap keeps a long frame from
  // overshooting.
  const float share = std::min(1.0f, World::Current().clock.UnscaledDelta() * following);
  // The last stretch under one unit is taken whole, since shares of it would only creep closer.
  rect.SetAnchoredPosition({0, std::abs(way) < 1 ? now + way : now + way * share});
}
