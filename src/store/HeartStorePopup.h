#pragma once

#include "gamelog/Offer.h"
#include "outgame/StoreQuestions.h"

namespace engine {
class Text;
}

// Brings lives back: all that are missing for coins, or one for a video. One that waits in the mailbox costs nothing,
// so it is offered in place of the video.
class HeartStorePopup : public OfferScreen<HeartStoreQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  void OnClickRefillFull();
  Routine OnClickWatchAD();
  void OnClickUseInboxLife();
  void OnPostExit() override;

 private:
  void OnOpen(const HeartStoreQuestion& question) override;
  Routine CoHeartSystem();

  bool isWatching_ = false;

  Ref<engine::Text> heartCount, heartTime, refillCountText, price;
  Ref<SceneObject> btnWatchAD, btnUseInboxLife;
  BOOST_DESCRIBE_CLASS(HeartStorePopup, (UIBase), (OnClickRefillFull, OnClickWatchAD, OnClickUseInboxLife), (),
                       (heartCount, heartTime, refillCountText, price, btnWatchAD, btnUseInboxLife))
};
