#pragma once

#include "ui/screens/Question.h"

struct EditQuestion {
  const char* screen = "EditMain";
};

// The level editor's screen: the board on its table. Its parts look after themselves.
class EditMain : public Screen<EditQuestion> {
 public:
  void OnOpen(const EditQuestion&) override;
  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

 private:
  BOOST_DESCRIBE_CLASS(EditMain, (UIBase), (), (), ())
};
