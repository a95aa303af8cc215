#pragma once

#include "play/LoseList.h"
#include "ui/screens/UIBase.h"

// Asks whether to leave a level. Closes with true to go on, false to leave.
class PlayExitPopup : public UIBase {
 public:
  void OnPreEnter(const UIParameter& parameter) override;
  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  void OnClickResume();
  void OnClickClose();

 private:
  Ref<LoseList> loseIcons;
  BOOST_DESCRIBE_CLASS(PlayExitPopup, (UIBase), (OnClickResume, OnClickClose), (), (loseIcons))
};
