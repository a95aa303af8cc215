#pragma once

#include "ui/screens/Question.h"

// A newer version of the game waits in the store.
struct UpdateLeadQuestion {
  const char* screen = "UpdateLeadPopup";
  bool mayClose = true;  // the present one still works
};

class UpdateLeadPopup : public Screen<UpdateLeadQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickUpdate();
  void OnClickLater();

 private:
  void OnOpen(const UpdateLeadQuestion& question) override;

  Ref<SceneObject> closeBtn;
  BOOST_DESCRIBE_CLASS(UpdateLeadPopup, (UIBase), (OnClickUpdate, OnClickLater), (), (closeBtn))
};
