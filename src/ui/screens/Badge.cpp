/*
 * Shows a dot while there are leaves under the badge's paths, and makes it from a template at the
 * first count above zero. The numbers come from BadgeManager, which lists the badge from Created
 * to Destroyed. A change in the manager's trees is seen only at the next UpdateBadge.
 */
#include "ui/screens/Badge.h"

#include "engine/data/EnumName.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"

void Badge::Created() {
  BadgeManager::Instance().AddToManagedBadgeList(this);
  UpdateBadge();
}

void Badge::Destroyed() { BadgeManager::Instance().RemoveFromManagedBadgeList(this); }

void Badge::SetBadgePath(BadgeType newType, BadgeSize newSize, bool isCountShown, std::vector<std::string> newPaths) {
  type = newType;
  size = newSize;
  isShownCount = isCountShown;
  paths = std::move(newPaths);
  UpdateBadge();
}

void Badge::Clear() {
  paths.clear();
  UpdateBadge();
}

int Badge::GetCount() const {
  int count = 0;
  // Paths that overlap count twice: with "a" and "a/b" here, a single leaf "a/b" gives 2.
  for (const std::string& path : paths) count += BadgeManager::Instance().GetLastNodesCount(type, path);
  return count;
}

void Badge::UpdateBadge() {
  const int count = GetCount();
  Show(count);
  // isLoading_ keeps an update that comes during the wait from making a second dot.
  if (count > 0 && !badgeNode && !isLoading_) LoadNode().Forget();
}

void Badge::Show(int count) {
  if (badgeNode) badgeNode->SetActive(count > 0);
  if (!numText) return;
  numText->Object().SetActive(isShownCount);
  numText->SetText(std::to_string(count));
}

Task<> Badge::LoadNode() {
  isLoading_ = true;
  const std::string name = engine::NameOf(type) + "_" + engine::NameOf(size);
  if (!engine::Templates::IsReady(name)) co_await NextFrame(CancelToken::DestructionOf(Ref(this)));
  isLoading_ = false;
  badgeNode = engine::Templates::Make("Badges/" + name, &Object());
  if (!badgeNode) co_return;
  if (const auto texts = badgeNode->GetBelow<engine::Text>(true); !texts.empty()) numText = texts.front();
  // The count may have changed during the wait, so it is asked anew; at zero the new dot is hidden
  // at once.
  Show(GetCount());
}
