#include "spare/team/SpareTeamClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "spare/team/Censor.h"
#include "spare/team/JobPositionTag.h"
#include "spare/team/MessageBoxAnim.h"
#include "spare/team/PopupUtility.h"
#include "spare/team/TeamChestInducementPopup.h"
#include "spare/team/TeamMemberListItem.h"
#include "spare/team/TeamTab.h"
#include "spare/team/TwoButtonPopup.h"
#include "team/screens/TeamForm.h"
#include "team/screens/TeamMemberListItemNew.h"

using engine::Register;

void RegisterSpareTeam() {
  Register<BasePopupHandler>("BasePopupHandler");
  Register<Example_FilterAnInputField>("Example_FilterAnInputField");
  Register<JobPositionTag>("JobPositionTag");
  Register<MessageBoxAnim>("MessageBoxAnim");
  Register<TeamChestInducementPopup>("TeamChestInducementPopup");
  Register<TeamMemberListItem>("TeamMemberListItem");
  Register<TeamTab>("TeamTab");
  Register<TwoButtonPopup>("TwoButtonPopup");
}
