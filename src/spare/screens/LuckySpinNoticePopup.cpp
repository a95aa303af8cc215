/*
 * Marks the lucky spin as unlocked in the player's data once the notice opens.
 */
#include "spare/screens/LuckySpinNoticePopup.h"

#include "player/Root.h"

void LuckySpinNoticePopup::OnOpen(const LuckySpinNoticeQuestion&) {
  Root::Data().userdata.Change()->isUnlockDailySpin = true;
}
