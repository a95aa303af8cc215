#pragma once

#include "account/InputNameQuestion.h"
#include "ui/screens/Question.h"

namespace engine {
class Text;
class TextInput;
}  // namespace engine

// The player types the name that others see. It is kept once the server has it; whoever has no team needs none for
// that.
class InputNamePopup : public Screen<InputNameQuestion> {
 public:
  void OnBackButton(bool&) override {}  // a name is wanted; the cross closes, where there is one

  void OnChangedInputData(const std::string& text);
  void OnClickDisableButton();
  Routine OnClickContinue();
  void OnClickClose() { Close(); }

 private:
  void OnOpen(const InputNameQuestion& question) override;
  void OnPostEnter() override;

  Ref<engine::TextInput> userName;
  Ref<engine::Text> userNamePlaceholder, description;
  Ref<SceneObject> continueButton, disableButton, closeButton;
  BOOST_DESCRIBE_CLASS(InputNamePopup, (UIBase),
                       (OnChangedInputData, OnClickDisableButton, OnClickContinue, OnClickClose), (),
                       (userName, userNamePlaceholder, description, continueButton, disableButton, closeButton))
};
