/*
 * Fills the popup from the booster that its question points to, and accompanies opening, leaving
 * and closing with sounds. The pointer is followed without a test, so a question must carry a
 * booster.
 */
#include "play/ItemUnlockPopup.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"

void ItemUnlockPopup::OnOpen(const ItemUnlockQuestion& question) {
  const PlayBooster& booster = *question.booster;
  ZDSoundHelper::Play("panpare");
  name->SetText(booster.name);
  desc->SetText(booster.description);
  icon->SetSprite(booster.picture);
  icon->Object().SetScale(booster.newScale);
}

void ItemUnlockPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

void ItemUnlockPopup::OnClickClose() {
  ZDSoundHelper::Play("button_click");
  Close();
}
