/*
 * Registers under their names the classes that templates can refer to: the engine's, the message
 * indicator, those of the rooms and the gate.
 */
#include "startup/Classes.h"

#include "engine/ui/Classes.h"
#include "engine/ui/EngineClasses.h"
#include "foundation/IndicatorWithMessage.h"
#include "startup/AppEntryPoint.h"
#include "startup/Rooms.h"

void RegisterClasses() {
  engine::RegisterEngineClasses();
  engine::Register<utility::IndicatorWithMessage>("IndicatorWithMessage");
  RegisterRooms();
  engine::Register<AppEntryPoint>("AppEntryPoint");
}
