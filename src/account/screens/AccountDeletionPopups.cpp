/*
 * Turns what the player does in the deletion windows into one yes or no: Answered waits on a fresh
 * signal, and the buttons lead to Answer, which gives it.
 */
#include "account/screens/AccountDeletionPopups.h"

#include "engine/controls/Button.h"
#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

Task<bool> AccountDeletionPopupBase::Answered() {
  const Signal<bool> answer = answer_ = {};
  // The wait holds its own copy of the signal, so it can still end, with a no, once the window is
  // gone.
  co_await Unhurried(Until([answer, self = Ref(this)] { return answer.IsGiven() || !self; }));
  co_return answer.IsGiven() && answer.Value();
}

void AccountDeletionPopupBase::Answer(bool isAgreed) {
  Close([answer = answer_, isAgreed] { answer.Give(isAgreed); });
}

void AccountDeletionPopupBase::AllowAgreeing(bool isAllowed) {
  // Needs two sprites: at throws when the one asked for is missing.
  agreeBtnImage->SetSprite(btnSprites.at(isAllowed ? 1 : 0));
  agreeBtnImage->Get<engine::Button>()->SetInteractable(isAllowed);
}

void AccountDeletionConsentPopup::Answer(bool isAgreed) {
  if (!isAgreed) return AccountDeletionPopupBase::Answer(false);
  Object().Parent()->SetActive(false);
  answer_.Give(true);
}

void AccountDeletionConfirmPopup::OnInputValueChanged(const std::string& value) {
  std::string letters = value;
  std::erase_if(letters, [](char c) { return !(c >= 'a' && c <= 'z') && !(c >= 'A' && c <= 'Z'); });
  // Only ASCII letters stay: "ab 1" becomes "ab".
  if (letters != value) return inputField->SetText(letters);
  AllowAgreeing(letters == confirmAnswer->GetText());
}
