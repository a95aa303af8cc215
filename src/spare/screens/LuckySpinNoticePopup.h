/*
 * A notice about the lucky spin whose button closes it with true; opening it already records the
 * unlock.
 */
#pragma once

#include "spare/screens/LuckySpinQuestions.h"
#include "ui/screens/Question.h"

class LuckySpinNoticePopup : public Screen<LuckySpinNoticeQuestion> {
 public:
  void OnClickGoto() { Close(true); }

 private:
  void OnOpen(const LuckySpinNoticeQuestion&) override;
  BOOST_DESCRIBE_CLASS(LuckySpinNoticePopup, (UIBase), (OnClickGoto), (), ())
};
