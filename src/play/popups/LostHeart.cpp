/*
 * Shows the number of lives beside an animated heart. Show puts a lost life back into the number,
 * Crack plays the break, and ShowLeft writes the bare wallet count.
 */
#include "play/popups/LostHeart.h"

#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "lives/HeartSystem.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

void LostHeart::Created() { Wallet::itemChangedCallback().Add(Ref(this), &LostHeart::OnChangedItem); }

void LostHeart::OnChangedItem(const InventoryItem& item, int) {
  if (item.id == Item::Lives) ShowLeft();
}

void LostHeart::Show(bool isOneLost) {
  Get<engine::Animator>()->Play(HeartSystem::IsInfinite() ? "infinite" : "whole");
  // The bool adds 0 or 1: with 4 lives left after a loss, 5 is shown first.
  count->SetText(std::to_string(Wallet::GetItemCount(Item::Lives) + isOneLost));
}

void LostHeart::Crack() {
  ZDSoundHelper::Play("crystal");
  Get<engine::Animator>()->Play("crack");
}

void LostHeart::ShowLeft() { count->SetText(std::to_string(Wallet::GetItemCount(Item::Lives))); }
void LostHeart::ShowWhole() { Get<engine::Animator>()->Play("whole"); }
