/*
 * Chooses the picture, title and description of the popup by the type of the failure.
 */
#include "ui/covers/RewardAdFailPopup.h"

#include "engine/draw/Text.h"

using enum RewardAdFailType;

void RewardAdFailPopup::OnOpen(const RewardAdFailQuestion& question) {
  // All three are set at each opening, so that no picture stays on from an earlier one.
  errNetwork->SetActive(question.type == ErrNetwork);
  errNoAd->SetActive(question.type == ErrNoAd);
  errDataSync->SetActive(question.type == Reconnect);
  title->SetText(question.type == Reconnect ? "Notice" : "Try again");
  // ErrNetwork is what remains after the two tests: a type added to the enum would get its words,
  // but no picture.
  description->SetText(question.type == Reconnect
                           ? "Sorry for inconvenience.\nData-sync connection is\ndisconnected due to "
                             "this update.\nPlease Reconnect to save your data."
                       : question.type == ErrNoAd ? "The ad is currently unavailable,\ncould you try again in a minute?"
                                                  : "Please check\nyour internet connection\nand try again.");
}
