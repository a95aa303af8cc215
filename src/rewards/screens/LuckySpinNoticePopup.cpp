#include "rewards/screens/LuckySpinNoticePopup.h"

#include "puzzle/level/Root.h"

void LuckySpinNoticePopup::OnOpen(const LuckySpinNoticeQuestion&) {
  Data::UserData& user = Root::Data().userdata;
  if (std::exchange(user.record().isUnlockDailySpin, true)) return;
  user.SaveContext();
}
