/*
 * Registers the classes of the consent windows by name and offers them to the program as one room.
 */
#include "foundation/Room.h"

#include "consent/BaseConsent.h"
#include "consent/ConsentFormWindow.h"
#include "consent/FindAndLocalizeAllText.h"
#include "consent/PrivacyPolicyPopup.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"

using engine::Register;

static void Classes() {
  Register<BaseConsent>("BaseConsent");
  Register<ConsentFormWindow>("ConsentFormWindow");
  Register<PrivacyPolicyPopup>("PrivacyPolicyPopup");
  Register<FindAndLocalizeAllText>("FindAndLocalizeAllText");
  Register<RichTextLinker>("RichTextLinker");
}

namespace rooms {
// A const at namespace scope stays private to its file unless it is declared extern.
extern const Room consent{.classes = Classes};
}
