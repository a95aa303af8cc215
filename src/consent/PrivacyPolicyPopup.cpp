/*
 * Shows one window at a time and turns whatever ends it into a result. Show opens the window,
 * fills it from the config and waits on a signal, which Resolve gives for the buttons and for
 * Hide. The back key, the backdrop and the policy button get that far only if the config allows
 * it.
 */
#include "consent/PrivacyPolicyPopup.h"

#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "foundation/TSNLogger.h"

using enum PrivacyPolicyPopupResult;

static Ref<PrivacyPolicyPopup>& Current() { return World::Current().Own<Ref<PrivacyPolicyPopup>>(); }

Task<PrivacyPolicyPopupResult> PrivacyPolicyPopup::Show(PrivacyPolicyPopupConfig config) {
  if (Current()) {
    TSNLogger::LogWarning("[PrivacyPolicyPopup] it is shown already");
    co_return None;
  }
  const Ref<PrivacyPolicyPopup> popup = &Open<PrivacyPolicyPopup>("PrivacyPolicyPopup");
  Current() = popup;
  popup->Apply(config);
  // The copy shares its answer with the window's signal, so the answer can still be read here once
  // the window is gone.
  const Signal<PrivacyPolicyPopupResult> answer = popup->answer_;
  // The window may also vanish unanswered; without the second condition the caller would then wait
  // for ever.
  co_await Unhurried(Until([=] { return answer.IsGiven() || !popup; }));
  co_return answer.IsGiven() ? answer.Value() : None;
}

void PrivacyPolicyPopup::Hide(PrivacyPolicyPopupResult result) {
  if (Current()) Current()->Resolve(result);
}

static void Say(const Ref<engine::Text>& text, const std::optional<std::string>& words) {
  if (!words) return;
  text->SetText(*words);
  text->Object().SetActive(!words->empty());
}

void PrivacyPolicyPopup::Apply(const PrivacyPolicyPopupConfig& config) {
  config_ = config;
  Say(eyebrowText, config.Eyebrow);
  Say(titleText, config.Title);
  Say(bodyText1, config.Body1);
  Say(bodyText2, config.Body2);
  Say(acceptLabel, config.AcceptLabel);
  Say(policyLabel, config.PolicyLabel);
  divider->SetActive(config.ShowDivider);
  closeButton->SetActive(config.ShowCloseButton);
  acceptButton->SetActive(config.ShowAcceptButton);
  policyButton->SetActive(config.ShowPolicyButton);
  const Ref<SceneObject> canvas = Object().Parent();
  if (config.SortingOrder) canvas->Get<engine::Canvas>()->sortingOrder = *config.SortingOrder;
  if (config.KeepAcrossScenes) World::Current().Keep(*canvas);
}

void PrivacyPolicyPopup::Resolve(PrivacyPolicyPopupResult result) {
  // The function holds the signal and not the window, so it does not need the window to be there
  // when it runs.
  Close([answer = answer_, result] { answer.Give(result); });
}

void PrivacyPolicyPopup::OnClickPolicy() {
  if (config_.OpenPolicyUrlAutomatically) engine::Device::Current().OpenLink(config_.PolicyUrl);
  // A window that closes on this button answers ViewPolicy and does not call OnViewPolicy.
  if (config_.CloseOnViewPolicy) return Resolve(ViewPolicy);
  if (config_.OnViewPolicy) config_.OnViewPolicy();
}

void PrivacyPolicyPopup::OnBackButton(bool&) {
  if (config_.CloseOnEscapeKey) Resolve(PrivacyPolicyPopupResult::Close);
}

void PrivacyPolicyPopup::OnClickDim() {
  if (config_.CloseOnBackdropClick) Resolve(PrivacyPolicyPopupResult::Close);
}
