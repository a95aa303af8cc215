#pragma once

#include "engine/services/ConsentForm.h"

// The consent form of a machine without a consent service: the game's own window asks in the countries whose law wants
// it, and what players in the US may forbid has a window too. The answers lie where such a service puts them.
class DesktopConsentForm : public engine::ConsentForm {
 public:
  void Update(bool isUnderAge, Answer onAnswer) override;
  engine::ConsentStatus Status() const override { return status_; }
  bool MayRequestAds() const override;
  bool ArePrivacyOptionsRequired() const override;
  void Load(Answer onLoaded) override;
  void Show(Answer onClosed) override;
  void ShowPrivacyOptions(Answer onClosed) override;

 private:
  engine::ConsentStatus status_ = engine::ConsentStatus::Unknown;
};
