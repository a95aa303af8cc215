/*
 * Registers the component classes of the team screens under their names. Nothing happens until the
 * function that teamScreens carries is called.
 */
#include "foundation/Room.h"

#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "outgame/CountdownText.h"
#include "team/screens/BadgeInfo.h"
#include "team/screens/InputNamePopup.h"
#include "team/screens/LifeMessageListItem.h"
#include "team/screens/LivesPopup.h"
#include "team/screens/SelectBadgePopup.h"
#include "team/screens/TeamBench.h"
#include "team/screens/TeamChatLine.h"
#include "team/screens/TeamCreatePopup.h"
#include "team/screens/TeamEditPopup.h"
#include "team/screens/TeamFinder.h"
#include "team/screens/TeamForm.h"
#include "team/screens/TeamInfoPopupNew.h"
#include "team/screens/TeamListItemNew.h"
#include "team/screens/TeamMainNew.h"
#include "team/screens/TeamMemberListItemNew.h"
#include "team/screens/TeamMemberMenu.h"
#include "team/screens/TeamUIAfterJoinNew.h"
#include "ui/widgets/TableView.h"

using engine::Register;

// A new screen or row class needs its header above and a line here.
static void Classes() {
  // The string repeats the type's name, and nothing here checks that the two agree, so a renamed
  // class needs both changed.
  Register<BadgeInfo>("BadgeInfo");
  Register<InputNamePopup>("InputNamePopup");
  Register<LifeMessageListItem>("LifeMessageListItem");
  Register<LivesPopup>("LivesPopup");
  Register<SelectBadgePopup>("SelectBadgePopup");
  Register<TeamBench>("TeamBench");
  Register<TeamChatLine>("TeamChatLine");
  Register<TeamCreatePopup>("TeamCreatePopup");
  Register<TeamEditPopup>("TeamEditPopup");
  Register<TeamFinder>("TeamFinder");
  Register<TeamForm>("TeamForm");
  Register<TeamInfoPopupNew>("TeamInfoPopupNew");
  Register<TeamListItemNew>("TeamListItemNew");
  Register<TeamMainNew>("TeamMainNew");
  Register<TeamMemberListItemNew>("TeamMemberListItemNew");
  Register<TeamMemberMenu>("TeamMemberMenu");
  Register<TeamUIAfterJoinNew>("TeamUIAfterJoinNew");
}

namespace rooms {
// A const at namespace scope is visible only in its own file by default; extern lets other files
// refer to this one by name.
extern const Room teamScreens{.classes = Classes};
}
