#include "play/popups/LostHeart.h"

#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"
#include "rewards/HeartSystem.h"
#include "wallet/Wallet.h"

Routine LostHeart::Show() {
  const Ref<engine::Animator> animator = Get<engine::Animator>();
  const bool isInfinite = HeartSystem::IsInfinite();
  animator->Play(isInfinite ? "infinite" : "whole");
  if (isInfinite) co_return;
  count->SetText(std::to_string(Wallet::GetItemCount("heart") + 1));
  co_await Seconds(0.8f);
  ZDSoundHelper::Play("crystal");
  animator->Play("crack");
}

void LostHeart::ShowLeft() { count->SetText(std::to_string(Wallet::GetItemCount("heart"))); }
void LostHeart::ShowWhole() { Get<engine::Animator>()->Play("whole"); }
