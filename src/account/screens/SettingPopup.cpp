/*
 * Fills the settings popup from the stored options and the state of the account, and answers its
 * buttons. OnOpen sets switches and visibility once, and CoShowUserId then keeps the id row up to
 * date. Handlers that change the sign-in or the log window refresh the buttons concerned when they
 * are done. Work that takes time runs as a coroutine, so the handler returns at its first wait.
 */
#include "account/screens/SettingPopup.h"

#include "account/Help.h"
#include "account/InputNameQuestion.h"
#include "account/SaveYourProgressQuestion.h"
#include "account/VantorHelper.h"
#include "account/screens/LogFileUploader.h"
#include "account/screens/UserDataDeletionHelper.h"
#include "cloudcopy/DataSyncPopups.h"
#include "consent/UmpHelper.h"
#include "consent/ZDConsentHelper.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/draw/Text.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "player/Root.h"
#include "rating/RateInStore.h"
#include "session/Music.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/MessageSystem.h"

void SettingPopup::OnOpen(const SettingsQuestion& question) {
  const Data::OptionsRecord& options = Root::Data().options.record();
  // Set without notifying, so that showing the stored state does not act like a press on the
  // switch.
  bgm->SetIsOnWithoutNotify(options.bgm);
  sfx->SetIsOnWithoutNotify(options.sfx);
  noti->SetIsOnWithoutNotify(options.notice);
  changeNameBtn->SetActive(question.canChangeName);
  changeConsentStatus->SetActive(Platform::IsNeedTargetingAdsAgree() || UmpHelper::IsUsPrivacyOptionsRequired());
  SetFacebookButtonStatus();
  sendLogBtn->SetActive(LogFileUploader::IsRunning());
  CoShowUserId();
}

// Who plays without a server has none.
static std::string UserIdLine() {
  if (VantorHelper::IsReady()) return "ID: " + *VantorHelper::UserId();
  return VantorHelper::IsInitFinished() ? "" : "Loading..";
}

Routine SettingPopup::CoShowUserId() {
  // The id may arrive, or change with a sign-in, while the popup is open, so it is read again each
  // second. An empty line hides the whole row.
  while (true) {
    const std::string id = UserIdLine();
    userIdRow->SetActive(!id.empty());
    userUIdText->SetText(id);
    co_await Seconds(1);
  }
}

void SettingPopup::OnBackButton(bool& offPrevUI) {
  // While an account is being deleted the back button does nothing, so the popup stays.
  if (!UserDataDeletionHelper::IsDeletingAccount()) UIBase::OnBackButton(offPrevUI);
}

// ---- switches; each is heard as it is afterwards ----

void SettingPopup::OnClickSettingBgm() {
  const PressSound sound;
  Music::SwitchMusic();
}

void SettingPopup::OnClickSettingSfx() {
  const PressSound sound;
  Music::SwitchSounds();
}

void SettingPopup::OnClickSettingNotice() {
  const PressSound sound;
  Root::Data().options.Change()->notice = noti->IsOn();
  // Switching notices off needs no permission, so the system's question comes only with switching
  // on.
  if (noti->IsOn()) Platform::ShowPushPermission(true);
}

// ---- the rest ----

void SettingPopup::OnClickChangeName() {
  Ask(InputNameQuestion{.mode = "Change"}, [](USER_JOIN_STATUS status) {
    if (status == USER_JOIN_STATUS::SUCCESS) MessageSystem::Instance()->ShowMessage(Message::NameIsChanged);
  });
}

void SettingPopup::SetFacebookButtonStatus() {
  signInButton->SetActive(SaveYourProgressQuestion::IsDue());
  signOutButton->SetActive(VantorHelper::IsSocialLoggedIn());
}

void SettingPopup::OnClickFacebook() {
  if (VantorHelper::IsSocialLoggedIn())
    CoDisconnect();
  else
    Ask(SaveYourProgressQuestion{}, Ref(this), &SettingPopup::SetFacebookButtonStatus);
}

Routine SettingPopup::CoDisconnect() {
  if (!co_await Asked(DisconnectQuestion{})) co_return;
  co_await VantorHelper::SocialLogout();
  SetFacebookButtonStatus();
}

static Task<> AskForPrivacy() {
  // The lock lives in the coroutine's frame and so holds over the wait, until the form has been
  // dealt with.
  const ScreenLock lock;
  if (UmpHelper::IsUsPrivacyOptionsRequired())
    co_await UmpHelper::ShowPrivacyOptionsAsync();
  else
    co_await ZDConsentHelper::ShowOptOutAdsSettingAsync();
}

void SettingPopup::OnClickChangeConsentStatus() { AskForPrivacy().Forget(); }
void SettingPopup::OnClickSupport() { Help::ShowHelp(); }
void SettingPopup::OnClickRate() { RateInStore(); }

// The player hears how it ended, also after leaving the settings.
static Task<> SendLog() {
  MessageSystem::Instance()->ShowMessage("Please wait...");
  const bool hasArrived = co_await LogFileUploader::UploadLogFile();
  MessageSystem::Instance()->ShowMessage(hasArrived ? "Your log has arrived. Thank you!"
                                                    : "Your log could not be sent. Please try again later.");
}

Routine SettingPopup::OnClickSendLog() {
  // Blocks a second press while the first is still sending.
  sendLogBtn->Get<engine::Button>()->SetInteractable(false);
  co_await SendLog();
  sendLogBtn->Get<engine::Button>()->SetInteractable(true);
  // This upload may have been the last one allowed. Then the window is closed and the button goes
  // away.
  sendLogBtn->SetActive(LogFileUploader::IsRunning());
}

void SettingPopup::OnClickDeleteAccount() { UserDataDeletionHelper::DeleteUserAccount().Forget(); }

void SettingPopup::OnClickUserId() {
  // UserId is an optional and is read below without a test, so this check must stay in front.
  if (!VantorHelper::IsReady()) return;
  engine::Device::Current().SetClipboard(*VantorHelper::UserId());
  MessageSystem::Instance()->ShowMessage("ID Copied!");
}
