#include "play/popups/BoosterIcon.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "puzzle/level/Root.h"
#include "wallet/Wallet.h"

void BoosterIcon::Refresh(BoosterType boosterType) {
  const bool isChosen = boosterType != BoosterType::NONE;
  const bool isUnlocked = Root::Data().tutorialdata.record().isShowedTutorial;
  const int count = Wallet::GetItemCount(boosterName);
  itemCheck->SetActive(isChosen);
  itemBG->SetSprite(isChosen ? "bg_booster_on" : "bg_booster_off");
  itemCount->SetText(std::to_string(count));
  itemCount->Object().SetActive(count > 0 && !isChosen);
  itemPlus->SetActive(count < 1 && isUnlocked);
  itemLock->SetActive(count < 1 && !isUnlocked);
  itemIcon->color.a = isUnlocked ? 1 : 100 / 255.0f;
}
