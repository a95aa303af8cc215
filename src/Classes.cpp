/*
 * Registers the engine's classes first, then those of widgets, screens and views.
 */
#include "Classes.h"

#include "engine/ui/EngineClasses.h"
#include "puzzle/views/Views.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/Widgets.h"

void RegisterClasses() {
  engine::RegisterEngineClasses();
  RegisterWidgets();
  RegisterScreens();
  RegisterViews();
}
