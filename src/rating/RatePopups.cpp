/*
 * The rating popup stays open when the store could not be opened, while the feedback popup closes
 * whatever help does.
 */
#include "rating/RatePopups.h"

#include "account/Help.h"
#include "rating/RateInStore.h"

void RatePopup::OnClickRate() {
  if (RateInStore()) Close();
}

void FeedbackPopup::OnClickSend() {
  Help::ShowHelp();
  Close();
}
