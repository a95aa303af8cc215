#include "ui/screens/TopMenuBase.h"

#include <algorithm>

static Ref<SceneObject> PartOf(const std::vector<std::pair<int, Ref<SceneObject>>>& parts, int type) {
  for (const auto& [known, part] : parts)
    if (known == type) return part;
  return {};
}

// Shows the parts named, in their order, and hides the others. A part that stays is not switched.
static void ShowParts(const std::vector<std::pair<int, Ref<SceneObject>>>& parts, const std::vector<int>& types) {
  for (const auto& [type, part] : parts) part->SetActive(std::find(types.begin(), types.end(), type) != types.end());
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
