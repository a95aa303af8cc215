/*
 * Records for each object which drawing components it carries, and lets tweens change a graphic's
 * colour. Components enter themselves in their object's Parts when they join and take themselves
 * out when they leave. Graphics form a chain through next_, the newest in front, while a sorting
 * group or a crop has a single slot.
 */
#include "engine/draw/Graphic.h"

#include "engine/core/ObjectTable.h"
#include "engine/draw/Parts.h"

namespace engine {

// The table is never destroyed, so objects that go while the program ends can still reach it.
static ObjectTable<Parts>& Table() {
  static ObjectTable<Parts>& table = *new ObjectTable<Parts>;
  return table;
}

Parts& Parts::Of(const SceneObject& object) { return Table().Of(object); }
const Parts* Parts::Find(const SceneObject& object) { return Table().Find(object); }

void Graphic::Joined() {
  Parts& parts = Parts::Of(Object());
  next_ = parts.graphic;
  parts.graphic = this;
}

void Graphic::Left() {
  // Walks over the links, not the graphics, so that taking out the first needs no case of its own.
  for (Graphic** link = &Parts::Of(Object()).graphic; *link; link = &(*link)->next_)
    if (*link == this) {
      *link = next_;
      return;
    }
}

bool Graphic::Covers(Vec2 place) const { return Object().HasRect() && Object().GetRect().Area().Contains(place); }

void SortingGroup::Joined() { Parts::Of(Object()).group = this; }
void SortingGroup::Left() { Parts::Of(Object()).group = nullptr; }
void Crop::Joined() { Parts::Of(Object()).crop = this; }
void Crop::Left() { Parts::Of(Object()).crop = nullptr; }

static const Property<Graphic> colorOf{
    4,
    [](Graphic& graphic, float* n) {
      const Color& color = graphic.color;
      n[0] = color.r, n[1] = color.g, n[2] = color.b, n[3] = color.a;
    },
    [](Graphic& graphic, const float* n) { graphic.color = {n[0], n[1], n[2], n[3]}; }};
// Touches alpha alone, so a fade leaves red, green and blue as they are.
static const Property<Graphic> opacityOf{1, [](Graphic& graphic, float* n) { *n = graphic.color.a; },
                                         [](Graphic& graphic, const float* n) { graphic.color.a = *n; }};

Tween ColorTo(Ref<Graphic> graphic, Color color, float seconds) {
  return TweenTo(graphic, colorOf, {color.r, color.g, color.b, color.a}, seconds);
}
Tween FadeTo(Ref<Graphic> graphic, float alpha, float seconds) { return TweenTo(graphic, opacityOf, {alpha}, seconds); }

}  // namespace engine
