/*
 * Takes the player from the guide to the team page, then closes.
 */
#include "events/team/TeamEventGuidePopup.h"

#include "outgame/OutgameMain.h"

void TeamEventGuidePopup::OnClickTeam() {
  if (const Ref<OutgameMain> shell = OutgameMain::Current()) shell->GoTo(OutgamePageType::Team, true);
  Close();
}
