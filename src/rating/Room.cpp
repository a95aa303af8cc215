/*
 * Registers the three rating popups under the names that their questions give as `screen`.
 */
#include "foundation/Room.h"

#include "engine/ui/Classes.h"
#include "rating/RatePopups.h"

using engine::Register;

static void Classes() {
  Register<HavingFunPopup>("HavingFunPopup");
  Register<RatePopup>("RatePopup");
  Register<FeedbackPopup>("FeedbackPopup");
}

namespace rooms {
extern const Room rating{.classes = Classes};
}
