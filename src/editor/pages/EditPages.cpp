/*
 * Registers the page classes by name and makes the two side pages from their templates, as
 * children of the desk's pages. Registration has to come first, because the templates find the
 * classes by these names.
 */
#include "editor/pages/EditPages.h"

#include "editor/EditDesk.h"
#include "editor/pages/EditPage.h"
#include "editor/pages/EnvironmentPage.h"
#include "editor/pages/FoldSection.h"
#include "editor/pages/HeuristicPage.h"
#include "editor/pages/LevelPage.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"

using engine::Register;

void RegisterEditPages() {
  Register<EditPage>("EditPage");
  Register<EnvironmentPage>("EnvironmentPage");
  Register<FoldSection>("FoldSection");
  Register<HeuristicPage>("HeuristicPage");
  Register<LevelPage>("LevelPage");
}

void OpenEditPages() {
  if (!EditDesk::HasInstance()) return;  // no level can be opened
  for (const char* page : {"LevelPage", "EnvironmentPage"}) engine::Templates::Make(page, EditDesk::Instance()->pages);
}
