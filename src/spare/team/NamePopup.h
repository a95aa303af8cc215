#pragma once

#include "spare/team/PopupUtility.h"

namespace engine {
class Text;
class TextInput;
}  // namespace engine

// Asks for the player's name, and says while it is typed what is wrong with it. Opens with a name to begin with, or
// with true where there is no cross. Closes with the name once the others know it.
class NamePopup : public BasePopupHandler {
 public:
  void OnWillEnter(const UIParameter& param) override;
  void OnInputFieldChanged(const std::string& name);
  Routine OnClickOK();

 private:
  Ref<engine::TextInput> inputField;
  Ref<engine::Text> errorMessage;
  Ref<SceneObject> okButton, disabledButton, quitButton;
  BOOST_DESCRIBE_CLASS(NamePopup, (BasePopupHandler), (OnInputFieldChanged, OnClickOK), (),
                       (inputField, errorMessage, okButton, disabledButton, quitButton))
};
