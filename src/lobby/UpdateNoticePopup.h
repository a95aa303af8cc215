#pragma once

#include "lobby/NoticeQuestions.h"
#include "rewards/RewardItemHandler.h"
#include "ui/screens/Question.h"

class UpdateNoticePopup : public Screen<UpdateNoticeQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  // However it is closed, the present is the player's.
  void OnClickTake();

 private:
  void OnOpen(const UpdateNoticeQuestion&) override;

  Ref<RewardItemHandler> gift;
  BOOST_DESCRIBE_CLASS(UpdateNoticePopup, (UIBase), (OnClickTake), (), (gift))
};
