#pragma once

#include <functional>
#include <vector>

#include "foundation/Singleton.h"

// Leads a player who may meet the first friend from the lobby into the album, and to the pieces of that friend.
class CollectionTutorial : public Singleton<CollectionTutorial> {
 public:
  // On its way from one place to the next.
  bool IsRunning = false;

  // Does nothing unless the guide is due.
  void ShowLobbySceneTutorial();
  static void ShowCollectionSceneTutorial(Ref<SceneObject> card);
  static void ShowPiecePopupTutorial(std::vector<Ref<SceneObject>> parts, std::function<void()> finCallback);
  void Finish();
};
