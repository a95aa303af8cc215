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
};

class CommonTwoButtonPopup : public Screen<TwoButtonQuestion> {
 public:
  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  void OnClickOk() { Choose(TwoButtonAnswer::First); }
  void OnClickCancel() { Choose(TwoButtonAnswer::Second); }

 private:
  void OnOpen(const TwoButtonQuestion& question) override;
  void Choose(TwoButtonAnswer answer);

  std::vector<Ref<engine::Text>> texts;
  std::vector<Ref<SceneObject>> textContainers;
  BOOST_DESCRIBE_CLASS(CommonTwoButtonPopup, (UIBase), (OnClickOk, OnClickCancel), (), (texts, textContainers))
};
