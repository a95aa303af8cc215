#include "ui/screens/BusyButton.h"

#include "engine/controls/Control.h"
#include "engine/ui/Templates.h"

// Beside it, or the spinner would pale as well.
BusyButton::BusyButton(const Ref<SceneObject>& button)
    : button_(button->Get<engine::Control>()), spinner_(engine::Templates::Make("ButtonSpinner", button->Parent())) {
  button_->SetInteractable(false);
  spinner_->SetWorldPosition(button->WorldPosition());
}

BusyButton::~BusyButton() {
  if (button_) button_->SetInteractable(true);
  if (spinner_) World::Current().Destroy(*spinner_);
}
