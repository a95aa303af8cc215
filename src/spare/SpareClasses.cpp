/*
 * Registers the spare team's classes first and then two popups, each under its class name as text.
 */
#include "spare/SpareClasses.h"

#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "spare/MigrationAlertPopup.h"
#include "spare/UpdateLeadPopup.h"
#include "spare/team/SpareTeamClasses.h"

void RegisterSpare() {
  RegisterSpareTeam();
  engine::Register<UpdateLeadPopup>("UpdateLeadPopup");
  engine::Register<MigrationAlertPopup>("MigrationAlertPopup");
}
