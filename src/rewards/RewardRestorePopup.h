/*
 * Declares the popup and the question that opens it.
 */
#pragma once

#include "rewards/Reward.h"
#include "ui/screens/Question.h"

namespace engine {
class Text;
}

// Shows what the player gets back.
struct RewardRestoreQuestion {
  const char* screen = "RewardRestorePopup";
  // Matched by position with the popup's text fields, so there must not be more of them than
  // fields.
  std::vector<std::string> texts;  // from the title on
  ExchangeReward::Reward reward;
};

class RewardRestorePopup : public Screen<RewardRestoreQuestion> {
 public:
  void OnPostExit() override;

  void OnClickOk() { Close(); }

 private:
  void OnOpen(const RewardRestoreQuestion& question) override;

  std::vector<Ref<engine::Text>> texts;
  Ref<SceneObject> rewardIconContainer;
  // On loan from the pool between OnOpen and OnPostExit; filled by code, and so left out of the
  // described members.
  std::vector<Ref<SceneObject>> rewards_;
  BOOST_DESCRIBE_CLASS(RewardRestorePopup, (UIBase), (OnClickOk), (), (texts, rewardIconContainer))
};
