#pragma once

#include <functional>
#include <optional>

#include "consent/ConsentWindow.h"

namespace engine {
class Text;
}

enum class PrivacyPolicyPopupResult : int { None, Accept, Close, ViewPolicy };

struct PrivacyPolicyPopupConfig {
  // In place of the words that the window brings along; an empty text hides its line.
  std::optional<std::string> Eyebrow, Title, Body1, Body2, AcceptLabel, PolicyLabel;
  std::string PolicyUrl;
  bool ShowDivider = true, ShowCloseButton = true, ShowAcceptButton = true, ShowPolicyButton = true;
  bool OpenPolicyUrlAutomatically = true, CloseOnViewPolicy = false;
  std::function<void()> OnViewPolicy;  // each time, as long as the window stays
  bool CloseOnBackdropClick = false, CloseOnEscapeKey = true;
  bool KeepAcrossScenes = false;
  std::optional<int> SortingOrder;  // among canvases; above the lock unless it says otherwise
};

// Tells the player that the privacy policy has changed, and leads to it.
class PrivacyPolicyPopup : public ConsentWindow {
 public:
  // Gives the player's answer, and None when it could not be shown or went without one. There is one at a time.
  static Task<PrivacyPolicyPopupResult> Show(PrivacyPolicyPopupConfig config);
  // Answers for the player.
  static void Hide(PrivacyPolicyPopupResult result);

  void OnClickAccept() { Resolve(PrivacyPolicyPopupResult::Accept); }
  void OnClickClose() { Resolve(PrivacyPolicyPopupResult::Close); }
  void OnClickPolicy();
  void OnBackButton(bool&) override;
  void OnClickDim() override;

 private:
  void Apply(const PrivacyPolicyPopupConfig& config);
  void Resolve(PrivacyPolicyPopupResult result);

  Ref<engine::Text> eyebrowText, titleText, bodyText1, bodyText2, acceptLabel, policyLabel;
  Ref<SceneObject> divider, closeButton, acceptButton, policyButton;
  PrivacyPolicyPopupConfig config_;
  Signal<PrivacyPolicyPopupResult> answer_;
  BOOST_DESCRIBE_CLASS(PrivacyPolicyPopup, (ConsentWindow), (OnClickAccept, OnClickClose, OnClickPolicy), (),
                       (eyebrowText, titleText, bodyText1, bodyText2, acceptLabel, policyLabel, divider, closeButton,
                        acceptButton, policyButton))
};
