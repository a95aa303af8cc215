#include "ui/screens/BusyButton.h"

#include "engine/controls/Control.h"
#include "engine/ui/Templates.h"

// The words make room for the spinner: long ones looked out on both sides.
static void ShowWords(const SceneObject& button, bool areShown) {
  for (SceneObject* words : button.Children()) words->alpha = areShown ? 1.0f : 0.0f;
}

// Beside it, or the spinner would pale as well.
BusyButton::BusyButton(const Ref<SceneObject>& button)
    : button_(button->Get<engine::Control>()), spinner_(engine::Templates::Make("ButtonSpinner", button->Parent())) {
  button_->SetInteractable(false);
  ShowWords(*button, false);
  spinner_->SetWorldPosition(button->WorldPosition());
}

BusyButton::~BusyButton() {
  if (button_) {
    button_->SetInteractable(true);
    ShowWords(button_->Object(), true);
  }
  if (spinner_) World::Current().Destroy(*spinner_);
}
