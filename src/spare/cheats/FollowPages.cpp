#include "spare/cheats/FollowPages.h"

#include "debug/CheatManager.h"
#include "spare/pages/GameSceneEvent.h"
#include "spare/pages/PageManager.h"
#include "spare/popups/PopupEvent.h"
#include "spare/popups/PopupManager.h"

// Whoever leaves is hidden, and the panel shows nothing of what is hidden.
void FollowPages() {
  GameSceneEvent::OnWillEnter.Add(
      [] { CheatManager::Instance().AddCheatButtons(*PageManager::Instance().CurrentPage()); });
  PopupEvent::OnWillEnter.Add(
      [] { CheatManager::Instance().AddCheatButtons(*PopupManager::Instance().CurrentPopup()); });
}
