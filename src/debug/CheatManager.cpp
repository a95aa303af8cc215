/*
 * Keeps a single ordered list of cheats, with the entries that have no caller in front of those
 * built for a particular object. Screen transactions add and remove the latter, and changed tells
 * the listeners. Readers get a filtered copy of shared pointers, which stay valid while the list
 * moves on.
 */
#include "debug/CheatManager.h"

#include <algorithm>

#include "ui/screens/SceneUIManager.h"

void CheatManager::OfferAlways(std::vector<CheatInfo> table) {
  auto place = std::ranges::find_if(infos_, [](const auto& info) { return info->HasCaller(); });
  // insert gives back a fresh position, so one past it stays valid after a reallocation and keeps
  // the table's order.
  for (CheatInfo& info : table) place = infos_.insert(place, std::make_shared<CheatInfo>(std::move(info))) + 1;
  changed();
}

void CheatManager::AddCheatButtons(Component& caller) {
  // A destroyed caller leaves its id behind but no object, which tells such entries from those
  // that never had one.
  std::erase_if(infos_, [](const auto& info) { return info->HasCaller() && !info->caller; });
  if (std::ranges::any_of(infos_, [&](const auto& info) { return info->caller == Ref(&caller); })) return;
  for (const auto& addTo : tables_) addTo(caller, infos_);
  changed();
}

void CheatManager::RemoveCheatButtons(Component& caller) {
  if (std::erase_if(infos_, [&](const auto& info) { return info->caller == Ref(&caller); }) > 0) changed();
}

void CheatManager::FollowScreens() {
  SceneUIManager::OnUITransactionEvent().Add([](UITransaction transaction, const std::string&, Ref<UIBase> ui) {
    // One that was swept away comes back without ever having gone.
    if (transaction == UITransaction::Entering || transaction == UITransaction::Exiting)
      Instance().RemoveCheatButtons(*ui);
    if (transaction == UITransaction::Entering) Instance().AddCheatButtons(*ui);
  });
}

CheatManager::Infos CheatManager::GetCheatInfos() const {
  Infos infos = infos_;
  std::erase_if(infos, [](const auto& info) { return !info->IsCurrent(); });
  return infos;
}
