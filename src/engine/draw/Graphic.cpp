#include "engine/draw/Graphic.h"

#include <vector>

#include "engine/draw/Parts.h"

namespace engine {

static std::vector<Parts> partsBySlot;

Parts& Parts::Of(const SceneObject& object) {
  if (partsBySlot.size() <= object.Slot()) partsBySlot.resize(object.Slot() + 64);
  Parts& parts = partsBySlot[object.Slot()];
  if (parts.id != object.Id()) parts = {.id = object.Id()};
  return parts;
}

const Parts* Parts::Find(const SceneObject& object) {
  if (partsBySlot.size() <= object.Slot()) return nullptr;
  const Parts& parts = partsBySlot[object.Slot()];
  return parts.id == object.Id() ? &parts : nullptr;
}

void Graphic::Created() {
  Parts& parts = Parts::Of(Object());
  next_ = parts.graphic;
  parts.graphic = this;
}

void Graphic::Destroyed() {
  for (Graphic** link = &Parts::Of(Object()).graphic; *link; link = &(*link)->next_)
    if (*link == this) {
      *link = next_;
      return;
    }
}

bool Graphic::Covers(Vec2 place) const { return Object().HasRect() && Object().GetRect().Area().Contains(place); }

void SortingGroup::Created() { Parts::Of(Object()).group = this; }
void SortingGroup::Destroyed() { Parts::Of(Object()).group = nullptr; }
void Crop::Created() { Parts::Of(Object()).crop = this; }
void Crop::Destroyed() { Parts::Of(Object()).crop = nullptr; }

static const Property colorOf{
    4,
    [](Living& t, float* n) {
      const Color& color = static_cast<Graphic&>(t).color;
      n[0] = color.r, n[1] = color.g, n[2] = color.b, n[3] = color.a;
    },
    [](Living& t, const float* n) { static_cast<Graphic&>(t).color = {n[0], n[1], n[2], n[3]}; }};
static const Property opacityOf{1, [](Living& t, float* n) { *n = static_cast<Graphic&>(t).color.a; },
                                [](Living& t, const float* n) { static_cast<Graphic&>(t).color.a = *n; }};

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds) {
  return TweenTo(graphic, colorOf, {color.r, color.g, color.b, color.a}, seconds);
}
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds) { return TweenTo(graphic, opacityOf, {alpha}, seconds); }

}  // namespace engine
