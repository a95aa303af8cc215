/*
 * Draws a booster slot from whether it is chosen, whether its free countdown runs, how many the
 * wallet holds and whether boosters are open yet.
 */
#include "play/popups/BoosterIcon.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "player/Root.h"
#include "session/Director.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Wallet.h"

bool BoosterIcon::AreOpen() {
  Data::Root& root = Root::Data();
  // LastLevel() counts from 0 and openLevel from 1, hence the + 1: a value of 8 is level 9 and
  // opens them.
  return root.tutorialdata.record().isShowedTutorial || root.StarCount() > Director::STARCHEST_COUNT ||
         root.LastLevel() + 1 >= openLevel;
}

bool BoosterIcon::IsInfinite() const { return TimerManager::Instance().IsRunning(TimerTypeImpl::Named(timerTypeText)); }

void BoosterIcon::Refresh(BoosterType boosterType) {
  // Kept so that OnTimerEnd can redraw the slot with the same choice.
  boosterType_ = boosterType;
  const bool isChosen = boosterType != BoosterType::NONE, isInfinite = IsInfinite();
  const bool isUnlocked = AreOpen();
  const int count = Wallet::GetItemCount(boosterName);
  itemCheck->SetActive(isChosen);
  itemBG->SetSprite(isChosen ? "bg_booster_on" : "bg_booster_off");
  itemInfinity->SetActive(isInfinite && !isChosen);
  itemInfinityRemainTimeText->SetActive(isInfinite);
  itemCount->SetText(std::to_string(count));
  // Count, plus and lock exclude one another, and a running countdown hides all three.
  itemCount->Object().SetActive(!isInfinite && count > 0 && !isChosen);
  itemPlus->SetActive(!isInfinite && count < 1 && isUnlocked);
  itemLock->SetActive(!isInfinite && count < 1 && !isUnlocked);
  itemIcon->color.a = isInfinite || isUnlocked ? 1 : 100 / 255.0f;
}
