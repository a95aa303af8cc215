/*
 * Ties three of the team's classes to the strings that name them; a renamed class needs its string
 * looked after by hand.
 */
#include "team/screens/TeamClasses.h"

#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "team/screens/InputNamePopup.h"
#include "team/screens/LifeMessageListItem.h"
#include "team/screens/LivesPopup.h"
#include "ui/widgets/TableView.h"

using engine::Register;

void RegisterTeam() {
  Register<InputNamePopup>("InputNamePopup");
  Register<LifeMessageListItem>("LifeMessageListItem");
  Register<LivesPopup>("LivesPopup");
}
