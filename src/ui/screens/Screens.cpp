/*
 * Registers four component classes of the screens with the engine, each under a string equal to
 * its C++ name.
 */
#include "ui/screens/Screens.h"

#include "engine/ui/Classes.h"
#include "ui/screens/TSNToggle.h"
#include "ui/screens/UIBase.h"

using engine::Register;

void RegisterScreens() {
  Register<TSNAnimatableBehaviour>("TSNAnimatableBehaviour");
  Register<UIBase>("UIBase");
  Register<TSNToggle>("TSNToggle");
  Register<TSNToggleGroup>("TSNToggleGroup");
}
