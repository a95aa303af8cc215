#include "spare/cheats/FollowPages.h"

#include "debug/CheatManager.h"
#include "spare/pages/PageManager.h"
#include "spare/popups/PopupManager.h"

// Whoever leaves is hidden, and the panel shows nothing of what is hidden.
void FollowPages() {
  GameSceneEvent::Instance().OnWillEnter.Add(
      [] { CheatManager::Instance().AddCheatButtons(*PageManager::Instance().CurrentPage()); });
  PopupEvent::Instance().OnWillEnter.Add(
      [] { CheatManager::Instance().AddCheatButtons(*PopupManager::Instance().CurrentPopup()); });
}
