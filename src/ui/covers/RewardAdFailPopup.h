#pragma once

#include "ui/screens/Question.h"

namespace engine {
class Text;
}

enum class RewardAdFailType : int { ErrNetwork, ErrNoAd, Reconnect };

// Tells the player why something cannot be done just now.
struct RewardAdFailQuestion {
  const char* screen = "RewardAdFailPopup";
  RewardAdFailType type = RewardAdFailType::ErrNetwork;
};

class RewardAdFailPopup : public Screen<RewardAdFailQuestion> {
 private:
  void OnOpen(const RewardAdFailQuestion& question) override;

  Ref<engine::Text> title, description;
  Ref<SceneObject> errNetwork, errNoAd, errDataSync;  // one picture for each
  BOOST_DESCRIBE_CLASS(RewardAdFailPopup, (UIBase), (), (), (title, description, errNetwork, errNoAd, errDataSync))
};
