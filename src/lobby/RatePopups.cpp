/*
 * The rating popup stays open unless RateInStore returns true; the feedback popup closes
 * regardless.
 */
#include "lobby/RatePopups.h"

#include "account/Help.h"
#include "session/RateInStore.h"

void RatePopup::OnClickRate() {
  if (RateInStore()) Close();
}

void FeedbackPopup::OnClickSend() {
  Help::ShowHelp();
  Close();
}
