/*
 * Ties the screens to the engine in two steps: RegisterScreens, handed over in a Room, makes the
 * component classes known by name, and StartScreens makes the message system and the screen
 * manager as objects of the current World.
 */
#include "ui/screens/Screens.h"

#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"
#include "foundation/Room.h"
#include "ui/screens/Badge.h"
#include "ui/screens/FoldingMenu.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/TSNButton.h"
#include "ui/screens/TSNToggle.h"
#include "ui/screens/UIBase.h"
#include "ui/widgets/MessageSystem.h"

using engine::Register;

void RegisterScreens() {
  Register<TSNAnimatableBehaviour>("TSNAnimatableBehaviour");
  Register<UIBase>("UIBase");
  Register<TSNToggle>("TSNToggle");
  Register<TSNToggleGroup>("TSNToggleGroup");
  Register<TopMenuBase>("TopMenuBase");
  Register<Badge>("Badge");
  Register<FoldingMenu>("FoldingMenu");
  engine::Templates::UseButton<TSNButton>();
}

void StartScreens() {
  BadgeManager::Instance().Initialize();
  World::Current().Make("MessageSystem").Add<MessageSystem>();
  auto& screens = World::Current().Make("SceneUIManager").Add<SceneUIManager>();
  // Must be set before Initialize, which hands them to the table as the standard for rows without
  // panels of their own.
  screens.topMenuDefaultResPanelTypes = {0, 1};  // lives and coins
  screens.Initialize();
}

namespace rooms {
extern const Room uiScreens{.classes = RegisterScreens};
}
