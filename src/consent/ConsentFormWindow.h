#pragma once

#include "consent/ConsentWindow.h"
#include "ui/screens/TSNToggle.h"

// Asks one thing that is answered with yes or no: by two buttons, or by a switch that is saved.
class ConsentFormWindow : public ConsentWindow {
 public:
  std::function<void(bool)> answered;
  Ref<TSNToggle> choice;

  void OnClickAgree() { Answer(true); }
  void OnClickRefuse() { Answer(false); }
  void OnClickSave() { Answer(choice->IsOn()); }

 private:
  void Answer(bool isAgreed) {
    Close([answered = answered, isAgreed] { answered(isAgreed); });
  }
  BOOST_DESCRIBE_CLASS(ConsentFormWindow, (ConsentWindow), (OnClickAgree, OnClickRefuse, OnClickSave, choice), (), ())
};
