#include "cloudcopy/DataSyncPopups.h"

#include "cloudcopy/GameCard.h"
#include "engine/draw/Text.h"

void ChooseDataPopup::OnOpen(const ChooseDataQuestion& question) {
  local->Show(question.clientData);
  server->Show(question.serverData);
}

void DataSyncConfirmPopup::OnOpen(const DataSyncConfirmQuestion& question) {
  localBadge->Object().SetActive(!question.isServers);
  serverBadge->Object().SetActive(question.isServers);
  (question.isServers ? serverBadge : localBadge)->Show(question.selectedData);
  description->SetText(question.isServers ? "It replaces the garden\non this device for good."
                                          : "It replaces the garden\nin your account for good.");
}

void DataSyncResultPopup::OnOpen(const DataSyncResultQuestion& question) {
  success->SetActive(question.isConnected);
  dataSyncFail->SetActive(!question.isConnected);
  title->SetText(question.isConnected ? "Success!" : "Try Again");
  description->SetText(question.isConnected
                           ? "You've successfully connected\nwith Facebook!"
                           : "We could not sign you in.\nCheck your internet connection\nand try once more.");
}
