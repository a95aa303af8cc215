/*
 * Asks for an update, and lets the player put it off only while the close button shows.
 */
#include "spare/screens/UpdateLeadPopup.h"

#include "store/purchase/Mercan.h"

void UpdateLeadPopup::OnOpen(const UpdateLeadQuestion& question) { closeBtn->SetActive(question.mayClose); }

void UpdateLeadPopup::OnClickUpdate() { Mercan::OpenStore(); }

void UpdateLeadPopup::OnClickLater() {
  if (closeBtn->IsActiveItself()) Close();
}
