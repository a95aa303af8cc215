/*
 * Sets the marks of a booster's button from whether it is unlocked, free and owned, so that at
 * most one of them shows.
 */
#include "play/BoosterButton.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "play/popups/PlayBooster.h"
#include "wallet/Wallet.h"

void BoosterButton::Refresh(const PlayBooster& booster) {
  const bool isUnlocked = booster.IsUnlocked(), isFree = booster.IsFree();
  const int owned = Wallet::GetItemCount(booster.id);
  // A locked booster that the player already owns shows no mark, only the faded picture.
  lock->SetActive(!isUnlocked && owned < 1);
  infinite->SetActive(isUnlocked && isFree);
  plus->SetActive(isUnlocked && !isFree && owned < 1);
  count->Object().SetActive(isUnlocked && !isFree && owned >= 1);
  count->SetText(std::to_string(owned));
  picture->color.a = isUnlocked ? 1 : 100 / 255.0f;
}
