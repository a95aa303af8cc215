#pragma once

#include "consent/ConsentWindow.h"
#include "engine/draw/Image.h"
#include "ui/screens/TSNToggle.h"

// Asks for agreement to the terms in the game's own look. It can be left once all that is required is ticked; what else
// it asks may stay open.
class BaseConsent : public ConsentWindow {
 public:
  // The answers are stored by then.
  std::function<void()> onDidClickStartPlaying;

  void OnPreEnter(const UIParameter&) override { CheckToggleStatus(); }
  void CheckToggleStatus();
  void OnClickStartPlayingButton();

 private:
  bool IsComplete() const;

  std::vector<Ref<TSNToggle>> requiredToggles;
  Ref<TSNToggle> targetingAdsToggle;
  Ref<engine::Image> startButtonImage;
  std::vector<const engine::Sprite*> buttonSprites;  // not yet, and now
  BOOST_DESCRIBE_CLASS(BaseConsent, (ConsentWindow), (CheckToggleStatus, OnClickStartPlayingButton), (),
                       (requiredToggles, targetingAdsToggle, startButtonImage, buttonSprites))
};
