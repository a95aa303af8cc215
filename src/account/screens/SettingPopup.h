#pragma once

#include "session/SettingsQuestion.h"
#include "ui/screens/Question.h"
#include "ui/screens/TSNToggle.h"

namespace engine {
class Text;
}

// What the player can set: music, sounds and notices, what advertisements may know, and whether there is an account at
// all. It also tells the player's id, which a tap copies.
class SettingPopup : public Screen<SettingsQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  void OnClickSettingBgm();
  void OnClickSettingSfx();
  void OnClickSettingNotice();
  void OnClickChangeName();
  void OnClickSupport();
  void OnClickRate();
  Routine OnClickSendLog();
  void OnClickChangeConsentStatus();
  void OnClickDeleteAccount();
  void OnClickUserId();
  // Signs in, or out.
  void OnClickFacebook();

 private:
  void OnOpen(const SettingsQuestion&) override;
  Routine CoShowUserId();
  void SetFacebookButtonStatus();
  Routine CoDisconnect();

  Ref<TSNToggle> bgm, sfx, noti;
  Ref<SceneObject> signInButton, signOutButton, changeNameBtn, changeConsentStatus, sendLogBtn, userIdRow;
  Ref<engine::Text> userUIdText;
  BOOST_DESCRIBE_CLASS(SettingPopup, (UIBase),
                       (OnClickSettingBgm, OnClickSettingSfx, OnClickSettingNotice, OnClickChangeName, OnClickSupport,
                        OnClickRate, OnClickSendLog, OnClickChangeConsentStatus, OnClickDeleteAccount, OnClickUserId,
                        OnClickFacebook),
                       (),
                       (bgm, sfx, noti, signInButton, signOutButton, changeNameBtn, changeConsentStatus, sendLogBtn,
                        userUIdText, userIdRow))
};
