#pragma once

#include <string>
#include <vector>

#include "consent/ConsentWindow.h"
#include "ui/screens/TSNToggle.h"

namespace engine {
class Image;
struct Sprite;
class Text;
class TextInput;
}  // namespace engine

// A window with a yes and a way out, or one that is only read. The back key is the way out.
class AccountDeletionPopupBase : public ConsentWindow {
 public:
  // Whether the next answer is a yes. A window that goes without one says no.
  Task<bool> Answered();

  void OnClickAgreeButton() { Answer(true); }
  void OnClickCloseButton() { Answer(false); }
  void OnBackButton(bool&) override { OnClickCloseButton(); }

 protected:
  // The yes is grey until the player has done what the window wants.
  void AllowAgreeing(bool isAllowed);
  // Closes the window first.
  virtual void Answer(bool isAgreed);

  Signal<bool> answer_;

 private:
  Ref<engine::Image> agreeBtnImage;               // its button
  std::vector<const engine::Sprite*> btnSprites;  // not yet, and now
  BOOST_DESCRIBE_CLASS(AccountDeletionPopupBase, (ConsentWindow), (OnClickAgreeButton, OnClickCloseButton), (),
                       (agreeBtnImage, btnSprites))
};

// What goes with the account, to be ticked. Its yes leaves it standing by with its ticks, in case the player comes
// back.
class AccountDeletionConsentPopup : public AccountDeletionPopupBase {
 public:
  void OnPreEnter(const UIParameter&) override { CheckToggleStatus(); }
  void CheckToggleStatus() { AllowAgreeing(dataNoticeToggle->IsOn() && subscribeNoticeToggle->IsOn()); }
  void ComeBack() { Object().Parent()->SetActive(true); }

 private:
  void Answer(bool isAgreed) override;

  Ref<TSNToggle> dataNoticeToggle, subscribeNoticeToggle;
  BOOST_DESCRIBE_CLASS(AccountDeletionConsentPopup, (AccountDeletionPopupBase), (CheckToggleStatus), (),
                       (dataNoticeToggle, subscribeNoticeToggle))
};

// A word to be written exactly as it stands there.
class AccountDeletionConfirmPopup : public AccountDeletionPopupBase {
 public:
  void OnPreEnter(const UIParameter&) override { AllowAgreeing(false); }
  void OnInputValueChanged(const std::string& value);

 private:
  Ref<engine::TextInput> inputField;
  Ref<engine::Text> confirmAnswer;
  BOOST_DESCRIBE_CLASS(AccountDeletionConfirmPopup, (AccountDeletionPopupBase), (OnInputValueChanged), (),
                       (inputField, confirmAnswer))
};
