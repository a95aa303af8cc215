#pragma once

#include <boost/describe.hpp>

#include "consent/PrivacyPolicyPopup.h"

// Shows how a scene tells of a new privacy policy by itself: at each start, until the player has agreed.
class PrivacyPolicyPopupSample : public Component {
 public:
  std::string policyUrl = "https://example.org/privacy";
  bool showOnStart = true;

  void Started() override;
  Task<> ShowPopup();
  void HidePopup() const { PrivacyPolicyPopup::Hide(PrivacyPolicyPopupResult::None); }

 private:
  BOOST_DESCRIBE_CLASS(PrivacyPolicyPopupSample, (), (policyUrl, showOnStart, HidePopup), (), ())
};
