#pragma once

#include "events/shop/EventShopQuestion.h"
#include "ui/screens/Question.h"

class CountdownText;
class EventShopGoodsItem;
class RewardItemHandler;
namespace engine {
class Animator;
class Image;
class Particles;
class Text;
}  // namespace engine

// The shop that changes bears for goods, one by one, or sells them all at once for money. Each that is bought flies
// into a gauge, and the full gauge opens a chest. All of it is the player's before it moves.
class EventShopPopup : public Screen<EventShopQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;
  void OnPreExit() override;

  Routine OnClickBuyGoods(int place);
  Routine OnClickBuyInApp();
  Routine OnClickClose();
  // Takes home what was in the chest.
  void OnClaimReward();
  void OnTimeOver();

 private:
  void OnOpen(const EventShopQuestion& question) override;
  void RefreshAllUI();
  void RefreshRewardProgress();
  void RefreshProgressSpeech();
  void ShowTimeLeft();

  Routine CoFly(std::size_t place, float delay = 0);
  void PlaySoundCollectIn();
  Routine CoFillGauge();
  Routine CheckGift();
  Routine CoShowGift(Goods goods);
  void ClosePopup();

  std::string referrer_;
  float currGiftCount_ = 0;      // as the gauge shows it
  float targetGiftCount_ = 0;    // where it is going
  float progressSpeedRate_ = 1;  // goods a second
  int flights_ = 0;              // on their way into it
  bool isGaugeRunning_ = false, isTimerFinished_ = false;
  bool isSelling_ = false;  // the store stands in front
  double soundEnd_ = 0;

  Ref<engine::Text> teddyCoin, engageText, speechText, rewardCount;
  Ref<CountdownText> timeText;
  std::vector<Ref<EventShopGoodsItem>> goodsItems;
  Ref<SceneObject> rewardProgressGo, buyAll;
  Ref<engine::Image> rewardProgressImg;
  Ref<SceneObject> buyEffectBaseNode, buyEffect, gaugeEnd;
  std::vector<Ref<SceneObject>> buyEffectRoutes;  // a place on the way of each goods
  Ref<engine::Particles> checkParticle, giftBurst;
  Ref<SceneObject> chestEffect, claim;
  Ref<engine::Animator> chestEffectAnim;
  Ref<RewardItemHandler> gift;
  BOOST_DESCRIBE_CLASS(EventShopPopup, (UIBase),
                       (OnClickBuyGoods, OnClickBuyInApp, OnClickClose, OnClaimReward, OnTimeOver), (),
                       (teddyCoin, timeText, engageText, speechText, rewardCount, goodsItems, rewardProgressGo, buyAll,
                        rewardProgressImg, buyEffectBaseNode, buyEffect, gaugeEnd, buyEffectRoutes, checkParticle,
                        giftBurst, chestEffect, claim, chestEffectAnim, gift))
};
