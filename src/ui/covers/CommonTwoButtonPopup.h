#pragma once

#include "ui/screens/Question.h"

namespace engine {
class Text;
}

enum class TwoButtonAnswer : int { None, First, Second };

// The game's general question: a title, a message and up to two answers. Blank texts are left out.
struct TwoButtonQuestion {
  using Answer = TwoButtonAnswer;
  const char* screen = "CommonTwoButtonPopup";
  std::string title, message, first, second;
  bool hasMarkup = false;  // the message
};

class CommonTwoButtonPopup : public Screen<TwoButtonQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  void OnClickOk() { Close(TwoButtonAnswer::First); }
  void OnClickCancel() { Close(TwoButtonAnswer::Second); }

 private:
  void OnOpen(const TwoButtonQuestion& question) override;

  std::vector<Ref<engine::Text>> texts;
  std::vector<Ref<SceneObject>> textContainers;
  BOOST_DESCRIBE_CLASS(CommonTwoButtonPopup, (UIBase), (OnClickOk, OnClickCancel), (), (texts, textContainers))
};
