#pragma once

#include "account/SaveYourProgressQuestion.h"
#include "ui/screens/Question.h"

// Signs in with an outside account and brings the games on both sides together.
class SaveYourProgressPopup : public Screen<SaveYourProgressQuestion> {
 public:
  void OnClickFacebookLogIn() { Connect().Forget(); }

 private:
  Task<> Connect();

  BOOST_DESCRIBE_CLASS(SaveYourProgressPopup, (UIBase), (OnClickFacebookLogIn), (), ())
};
