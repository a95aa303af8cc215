/*
 * Fills the popups as they open, each from the question it is given. What is shown or hidden is
 * set both ways on every opening, so nothing depends on how the popup was left before.
 */
#include "cloudcopy/DataSyncPopups.h"

#include "cloudcopy/GameCard.h"
#include "engine/draw/Text.h"

void ChooseDataPopup::OnOpen(const ChooseDataQuestion& question) {
  local->Show(question.clientData);
  server->Show(question.serverData);
}

void DataSyncConfirmPopup::OnOpen(const DataSyncConfirmQuestion& question) {
  // The badge shows the game that was chosen, while the description speaks of the other one, which
  // is lost.
  localBadge->Object().SetActive(!question.isServers);
  serverBadge->Object().SetActive(question.isServers);
  (question.isServers ? serverBadge : localBadge)->Show(question.selectedData);
  description->SetText(question.isServers ? "It replaces the garden\non this device for good."
                                          : "It replaces the garden\nin your account for good.");
}

void DataSyncResultPopup::OnOpen(const DataSyncResultQuestion& question) {
  const bool isConnected = question.result == SyncResult::Success, isClosed = question.result == SyncResult::Closed;
  success->SetActive(isConnected);
  closed->SetActive(isClosed);
  // Fail, NotAllowed and ServiceUnavailable all end up here, with the same text.
  dataSyncFail->SetActive(!isConnected && !isClosed);
  title->SetText(isConnected ? "Success!" : "Try Again");
  if (isConnected)
    description->SetText("You've successfully connected\nwith Facebook!");
  else
    description->SetText(isClosed ? "Nothing has changed.\nYou can sign in whenever you like."
                                  : "We could not sign you in.\nCheck your internet connection\nand try once more.");
}
