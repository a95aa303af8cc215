#pragma once

#include "outgame/StoreQuestions.h"
#include "ui/screens/Question.h"

class StoreList;

// The store over another screen, for a player who lacks coins. It begins with a few offers.
class StorePopup : public Screen<StoreQuestion> {
 public:
  void OnPreExit() override;
  void OnBackButton(bool&) override {}
  void OnClickClose() { Close(); }

 private:
  void OnOpen(const StoreQuestion& question) override;

  Ref<StoreList> list;
  BOOST_DESCRIBE_CLASS(StorePopup, (UIBase), (OnClickClose), (), (list))
};
