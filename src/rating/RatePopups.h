#pragma once

#include "rating/RateQuestions.h"
#include "ui/screens/Question.h"

// What follows a star chest once in a player's life. The cross closes each of them, but not the back key.

class HavingFunPopup : public Screen<HavingFunQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickLove() { Close(RateType::LOVE); }
  void OnClickNotReally() { Close(RateType::NOTREALLY); }
  void OnClickClose() { Close(RateType::CLOSE); }

 private:
  BOOST_DESCRIBE_CLASS(HavingFunPopup, (UIBase), (OnClickLove, OnClickNotReally, OnClickClose), (), ())
};

class RatePopup : public Screen<RateQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickRate();
  void OnClickClose() { Close(); }

 private:
  BOOST_DESCRIBE_CLASS(RatePopup, (UIBase), (OnClickRate, OnClickClose), (), ())
};

class FeedbackPopup : public Screen<FeedbackQuestion> {
 public:
  void OnBackButton(bool&) override {}

  void OnClickSend();
  void OnClickClose() { Close(); }

 private:
  BOOST_DESCRIBE_CLASS(FeedbackPopup, (UIBase), (OnClickSend, OnClickClose), (), ())
};
