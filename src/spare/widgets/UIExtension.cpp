/*
 * Helpers that switch objects on and off, measure and re-pivot interface elements, and shorten
 * text.
 */
#include "spare/widgets/UIExtension.h"

#include "engine/data/Text.h"

bool OptimizationExtension::SetActiveOptimizely(const Ref<SceneObject>& object, bool active) {
  // Compares the object's own flag, not whether its parents are active, and skips calls that would
  // change nothing.
  if (!object || object->IsActiveItself() == active) return false;
  object->SetActive(active);
  return true;
}

void OptimizationExtension::SetActiveAll(const std::vector<Ref<SceneObject>>& objects, bool active) {
  for (const Ref<SceneObject>& object : objects) SetActiveOptimizely(object, active);
}

Vec3 UIExtension::RectToScreenSpace(const SceneObject& element, const engine::Camera& camera) {
  return AtDepth(camera.WorldToScreen(element.WorldPosition()).XY(), 0);
}

engine::Box UIExtension::RectToScreenSpace(const SceneObject& element) {
  const engine::Placement placement = element.WorldPlacement();
  // The lengths of the placement's axes serve as scale: a 2 by 1 rectangle scaled by 3 gives 6 by
  // 3, centred on the origin.
  const Vec2 size = element.GetRect().Size() * Vec2{placement.right.Length(), placement.up.Length()};
  return {placement.origin.x - size.x / 2, placement.origin.y - size.y / 2, size.x, size.y};
}

void UIExtension::SetPivotWithoutChangingPosition(const Ref<SceneObject>& element, Vec2 pivot) {
  if (!element) return;
  engine::Rect& rect = element->GetRect();
  // With a width of 100, moving the pivot from 0 to 0.5 shifts the position by 50, which keeps the
  // rectangle where it was.
  const Vec2 moved = rect.Size() * (pivot - rect.Pivot());
  const Vec2 place = element->Position().XY() + moved;
  const float depth = element->Position().z;
  rect.SetPivot(pivot);
  element->SetPosition(AtDepth(place, depth));
}

std::string StringExtensions::Truncate(const std::string& value, int maxLength, const std::string& suffix) {
  const auto length = static_cast<int>(engine::Utf16Length(value));
  const int kept = maxLength - static_cast<int>(engine::Utf16Length(suffix));
  if (length <= maxLength) return value;
  // A limit of 10 keeps 7 units before "..."; a limit of 3 or less gives the suffix alone, uncut.
  return kept < 1 ? suffix : engine::CutUtf16(value, 0, static_cast<std::size_t>(kept)) + suffix;
}
