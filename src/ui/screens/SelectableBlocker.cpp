/*
 * Keeps the blockers sorted by priority and puts a tap to them in two steps, first the question
 * and then the news; references that have gone dead are skipped in both.
 */
#include "ui/screens/SelectableBlocker.h"

#include <algorithm>

#include "foundation/Guard.h"

void SelectableBlockerManager::AddBlocker(Ref<ISelectableBlocker> blocker) {
  // Dead entries go first, because the search below calls GetPriority on entries without a check.
  std::erase_if(blockers_, [](const auto& other) { return !other; });
  const auto after = std::ranges::upper_bound(blockers_, blocker->GetPriority(), {},
                                              [](const auto& other) { return other->GetPriority(); });
  blockers_.insert(after, blocker);
}

void SelectableBlockerManager::RemoveBlocker(Ref<ISelectableBlocker> blocker) {
  const auto found = std::ranges::find(blockers_, blocker);
  if (found != blockers_.end()) blockers_.erase(found);
}

bool SelectableBlockerManager::IsAllowSelectable(const std::string& selectableName) try {
  return std::ranges::all_of(
      blockers_, [&](const auto& blocker) { return !blocker || blocker->IsAllowSelectable(selectableName); });
}
FAILS_WITH(false)

void SelectableBlockerManager::OnClicked(const std::string& selectableName) try {
  // The copy lets a blocker add or remove blockers while it is told.
  for (const Ref<ISelectableBlocker>& blocker : std::vector(blockers_))
    if (blocker) blocker->OnClicked(selectableName);
}
FAILS_WITH()
