/*
 * Looks in each tick for the nearest Hint at or above the object under the mouse, and shows its
 * words in a tag that stays within the width of its own object.
 */
#include "editor/Hint.h"

#include <algorithm>

#include "engine/controls/Pointer.h"
#include "engine/draw/Canvas.h"

static std::string WordsAt(Vec2 pixel) {
  for (Ref<SceneObject> under = engine::Pointer::HitAt(pixel); under; under = under->Parent())
    if (const Ref<Hint> hint = under->Get<Hint>()) return hint->words;
  return {};
}

void HintTag::Tick() {
  const Vec2 mouse = engine::Input::Current().MousePosition();
  const std::string now = WordsAt(mouse);
  tag->SetActive(!now.empty());
  if (now.empty()) return;
  words->SetText(now);
  constexpr float above = 50;
  const Vec2 place = engine::Canvas::ToObject(Object(), mouse);
  // How far the tag may go to either side: a width of 1000 and a tag of 200 give 400. A wider tag
  // gives 0, as clamp needs a lower bound that is not above the upper.
  const float room = std::max((Object().GetRect().Size().x - tag->GetRect().Size().x) / 2, 0.f);
  tag->GetRect().SetAnchoredPosition({std::clamp(place.x, -room, room), place.y + above});
}
