/*
 * Fills the popup from the booster's row in the table, with the picture at that row's own scale.
 */
#include "play/popups/ItemUnlockPopup.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

void ItemUnlockPopup::OnOpen(const ItemUnlockQuestion& question) {
  const PlayBooster& booster = *question.booster;
  name->SetText(booster.name);
  desc->SetText(booster.description);
  icon->SetSprite(booster.picture);
  icon->Object().SetScale(booster.newScale);
}
