/*
 * Marks the daily spin as unlocked when the notice first opens, and saves only then.
 */
#include "rewards/screens/LuckySpinNoticePopup.h"

#include "player/Root.h"

void LuckySpinNoticePopup::OnOpen(const LuckySpinNoticeQuestion&) {
  Data::UserData& user = Root::Data().userdata;
  if (std::exchange(user.record().isUnlockDailySpin, true)) return;
  user.SaveContext();
}
