#pragma once

#include "outgame/StoreQuestions.h"
#include "ui/screens/Question.h"

namespace engine {
class Text;
}

// Brings lives back: all that are missing for coins, or one for a video. One that waits in the mailbox costs nothing,
// so it is offered in place of the video.
class HeartStorePopup : public Screen<HeartStoreQuestion> {
 public:
  void OnPreExit() override;
  void OnBackButton(bool& offPrevUI) override;

  void OnClickRefillFull();
  Routine OnClickWatchAD();
  void OnClickUseInboxLife();

 private:
  void OnOpen(const HeartStoreQuestion& question) override;
  Routine CoHeartSystem();

  HeartStoreQuestion opened_;
  LogHelperDataSource::ChanceResult chanceResult_{};
  bool rewardChance_ = false;  // the video is offered
  bool isTried_ = false, isWatching_ = false;

  Ref<engine::Text> heartCount, heartTime, refillCountText, price;
  Ref<SceneObject> btnWatchAD, btnUseInboxLife;
  BOOST_DESCRIBE_CLASS(HeartStorePopup, (UIBase), (OnClickRefillFull, OnClickWatchAD, OnClickUseInboxLife), (),
                       (heartCount, heartTime, refillCountText, price, btnWatchAD, btnUseInboxLife))
};
