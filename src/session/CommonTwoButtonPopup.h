#pragma once

#include "ui/screens/UIBase.h"

namespace engine {
class Text;
}

// The game's general question: a title, a message and up to two answers. It is opened with a std::vector<std::string>
// of these four texts, of which blank and missing ones are left out, and closes with the int 1 or 2 for an answer and 0
// for the cross.
class CommonTwoButtonPopup : public UIBase {
 public:
  void OnPreEnter(const UIParameter& parameter) override;
  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  void OnClickOk() { Close(1); }
  void OnClickCancel() { Close(2); }

 private:
  void Close(int answer);

  std::vector<Ref<engine::Text>> texts;
  std::vector<Ref<SceneObject>> textContainers;
  BOOST_DESCRIBE_CLASS(CommonTwoButtonPopup, (UIBase), (OnClickOk, OnClickCancel), (), (texts, textContainers))
};
