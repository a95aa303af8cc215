/*
 * Decides which panels and buttons of the top menu are seen and in what order. SetState gives each
 * of its two lists to ShowParts, and lookups by type go through PartOf, so a type without a part
 * is passed over.
 */
#include "ui/screens/TopMenuBase.h"

#include <algorithm>

static Ref<SceneObject> PartOf(const std::vector<Ref<SceneObject>>& parts, int type) {
  // A negative type becomes a huge index here, so the one comparison below turns it away too.
  const auto place = static_cast<std::size_t>(type);
  return place < parts.size() ? parts[place] : Ref<SceneObject>();
}

// Shows the parts named, in their order, and hides the others. A part that stays is not switched.
static void ShowParts(const std::vector<Ref<SceneObject>>& parts, const std::vector<int>& types) {
  for (const Ref<SceneObject>& part : parts) {
    const auto isPart = [&](int type) { return PartOf(parts, type) == part; };
    if (part) part->SetActive(std::ranges::any_of(types, isPart));
  }
  // Only parts that are found take a place: types 4, 9, 1 with no part 9 put part 4 at 0 and part
  // 1 at 1.
  int place = 0;
  for (const int type : types)
    if (const Ref<SceneObject> part = PartOf(parts, type)) part->SetSiblingIndex(place++);
}

void TopMenuBase::SetState(const TopMenuState& state) {
  ShowParts(resGOs, state.resPanelTypes);
  ShowParts(buttons, state.btnTypes);
}

Ref<SceneObject> TopMenuBase::GetResourcePanel(TopMenuResourcePanelType type) const { return PartOf(resGOs, type); }
Ref<SceneObject> TopMenuBase::GetButton(TopMenuButtonType type) const { return PartOf(buttons, type); }
