/*
 * Registers the calendar's popup and its day item with the engine by name, through the function
 * that the room carries.
 */
#include "foundation/Room.h"

#include "calendar/DailyCalendarItem.h"
#include "calendar/LumisCalendarPopup.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"

using engine::Register;

static void Classes() {
  Register<LumisCalendarPopup>("LumisCalendarPopup");
  Register<DailyCalendarItem>("DailyCalendarItem");
}

namespace rooms {
extern const Room calendar{.classes = Classes};
}
