/*
 * Enters the older team popups and widgets in the engine's class registry, each under a text name.
 * Some headers above the function belong to no class registered here: they complete types such as
 * BadgeInfo, TableView and TextInput, which the popups' headers merely forward declare for their
 * Ref members.
 */
#include "spare/team/SpareTeamClasses.h"

#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "spare/team/BadgePopup.h"
#include "spare/team/Censor.h"
#include "spare/team/JobPositionTag.h"
#include "spare/team/MessageBoxAnim.h"
#include "spare/team/NamePopup.h"
#include "spare/team/PopupUtility.h"
#include "spare/team/TeamChestInducementPopup.h"
#include "spare/team/TeamFormPopup.h"
#include "spare/team/TeamInfoPopup.h"
#include "spare/team/TeamMemberListItem.h"
#include "spare/team/TeamTab.h"
#include "spare/team/TwoButtonPopup.h"
#include "team/screens/BadgeInfo.h"
#include "team/screens/TeamForm.h"
#include "team/screens/TeamMemberListItemNew.h"
#include "team/screens/TeamMemberMenu.h"
#include "ui/widgets/TableView.h"

using engine::Register;

// Each text repeats the class's name exactly. The compiler cannot compare the two, so a slip in
// the text shows up only at run time. A new component of this group needs its own line here.
void RegisterSpareTeam() {
  Register<BadgePopup>("BadgePopup");
  // Entered in its own right besides being a base, so a popup can use it as it is when the shared
  // behaviour is enough.
  Register<BasePopupHandler>("BasePopupHandler");
  Register<Example_FilterAnInputField>("Example_FilterAnInputField");
  Register<JobPositionTag>("JobPositionTag");
  Register<MessageBoxAnim>("MessageBoxAnim");
  Register<NamePopup>("NamePopup");
  Register<TeamChestInducementPopup>("TeamChestInducementPopup");
  Register<TeamFormPopup>("TeamFormPopup");
  Register<TeamInfoPopup>("TeamInfoPopup");
  Register<TeamMemberListItem>("TeamMemberListItem");
  Register<TeamTab>("TeamTab");
  Register<TwoButtonPopup>("TwoButtonPopup");
}
