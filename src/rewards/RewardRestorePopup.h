#pragma once

#include <utility>

#include "rewards/Reward.h"
#include "ui/screens/UIBase.h"

namespace engine {
class Text;
}

// Shows what the player gets back. It is opened with a Parameter: the texts from the title on, and the reward.
class RewardRestorePopup : public UIBase {
 public:
  using Parameter = std::pair<std::vector<std::string>, ExchangeReward::Reward>;

  void OnPreEnter(const UIParameter& parameter) override;
  void OnPreExit() override;
  void OnPostExit() override;

  void OnClickOk();

 private:
  std::vector<Ref<engine::Text>> texts;
  Ref<SceneObject> rewardIconContainer;
  std::vector<Ref<SceneObject>> rewards_;
  BOOST_DESCRIBE_CLASS(RewardRestorePopup, (UIBase), (OnClickOk), (), (texts, rewardIconContainer))
};
