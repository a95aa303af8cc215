#include "ui/screens/SelectableBlocker.h"

#include <algorithm>

#include "foundation/Guard.h"
#include "ui/screens/PressSound.h"

void SelectableBlockerManager::AddBlocker(ISelectableBlocker& blocker) {
  const auto after = std::upper_bound(blockers_.begin(), blockers_.end(), blocker.GetPriority(),
                                      [](int priority, const auto* other) { return priority < other->GetPriority(); });
  blockers_.insert(after, &blocker);
}

void SelectableBlockerManager::RemoveBlocker(ISelectableBlocker& blocker) {
  const auto found = std::find(blockers_.begin(), blockers_.end(), &blocker);
  if (found != blockers_.end()) blockers_.erase(found);
}

bool SelectableBlockerManager::IsAllowSelectable(const std::string& selectableName) try {
  return std::all_of(blockers_.begin(), blockers_.end(),
                     [&](ISelectableBlocker* blocker) { return blocker->IsAllowSelectable(selectableName); });
}
FAILS_WITH(false)

void SelectableBlockerManager::OnClicked(const std::string& selectableName) try {
  for (ISelectableBlocker* blocker : std::vector(blockers_)) blocker->OnClicked(selectableName);
}
FAILS_WITH()

void TSNButton::TakeClick() {
  SelectableBlockerManager& blockers = SelectableBlockerManager::Instance();
  const std::string& name = Object().name;
  if (!blockers.IsAllowSelectable(name)) return;
  blockers.OnClicked(name);
  const PressSound sound;
  click();
}
