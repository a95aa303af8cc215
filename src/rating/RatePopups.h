#pragma once

#include "rating/RateQuestions.h"
#include "ui/screens/Question.h"

// What follows a star chest once in a player's life. None of them closes by the back key.

class HavingFunPopup : public Screen<HavingFunQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickLove() { Close(RateType::LOVE); }
  void OnClickNotReally() { Close(RateType::NOTREALLY); }

 private:
  BOOST_DESCRIBE_CLASS(HavingFunPopup, (UIBase), (OnClickLove, OnClickNotReally), (), ())
};

class RatePopup : public Screen<RateQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickRate();

 private:
  BOOST_DESCRIBE_CLASS(RatePopup, (UIBase), (OnClickRate), (), ())
};

class FeedbackPopup : public Screen<FeedbackQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickSend();

 private:
  BOOST_DESCRIBE_CLASS(FeedbackPopup, (UIBase), (OnClickSend), (), ())
};
