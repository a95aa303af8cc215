/*
 * Pictures the apology present and pays it as the popup closes. The back button goes through
 * OnClickTake, so it pays just as the button does.
 */
#include "lobby/UpdateNoticePopup.h"

#include "presents/Present.h"
#include "ui/screens/PressSound.h"

void UpdateNoticePopup::OnOpen(const UpdateNoticeQuestion&) {
  // Only the first item is pictured, so the present must hold at least one.
  const Goods lives = Present::Apology().contents();
  gift->SetItemIcon(lives.front().first, lives.front().second);
}

void UpdateNoticePopup::OnClickTake() { Close(FlyingHome(Pay(Present::Apology()))); }

void UpdateNoticePopup::OnBackButton(bool&) {
  const PressSound sound;
  OnClickTake();
}
