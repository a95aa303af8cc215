#include "spare/SpareClasses.h"

#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "spare/MigrationAlertPopup.h"
#include "spare/UpdateLeadPopup.h"

void RegisterSpare() {
  engine::Register<UpdateLeadPopup>("UpdateLeadPopup");
  engine::Register<MigrationAlertPopup>("MigrationAlertPopup");
}
