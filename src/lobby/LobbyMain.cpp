#include "lobby/LobbyMain.h"

#include <fmt/format.h>

#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "play/popups/LoseList.h"
#include "play/popups/ReadyPopup.h"
#include "puzzle/level/PlannerBuild.h"
#include "puzzle/level/Root.h"
#include "ui/widgets/AnimationHelpers.h"
#include "wallet/Wallet.h"

void LobbyMain::OnEnter(const OutgameEnterParams& param) {
  isShowPrevLevel_ = param.isClear && param.isPlayedLastLevel && param.prevStar < param.currStar;
  Refresh();
  if (isShowPrevLevel_) CoPlayButtonAnimation();
}

void LobbyMain::Refresh() {
  SetPlayButtonText();
  const int streak = Root::Data().gamedata.record().carrotLevel;
  winningStreakAnimation->Object().SetActive(streak >= 1);
  if (streak >= 1) winningStreakAnimation->Play(StreakClip(streak));
}

// Once every level is won, the last one can be played again until others come.
void LobbyMain::SetPlayButtonText() {
  const int levels = PlannerBuild::LastLevelNumber(), won = Root::Data().LastClearLevelIndex() + 1;
  comingSoon->SetActive(won == levels);
  playText->SetText(fmt::format("Level {}", won == levels || isShowPrevLevel_ ? won : won + 1));
}

Routine LobbyMain::CoPlayButtonAnimation() {
  co_await Seconds(0.5f);  // until the picture of the scene change has gone
  ScaleTo(playButton, {1.2f, 0.8f, 1}, 0.3f).Eased(Ease::Linear);
  co_await Seconds(0.3f);
  isShowPrevLevel_ = false;
  SetPlayButtonText();
  ScaleTo(playButton, 1, 0.5f).Eased(Ease::OutElastic);
  playButtonParticle->Play();
  ZDSoundHelper::Play("crown_appear");
}

void LobbyMain::OnClickPlay() {
  if (ChooseLevel(Root::Data().LastLevel())) Ask(ReadyQuestion{}, Ref(this), &LobbyMain::OnCloseReady);
}

void LobbyMain::OnCloseReady(const ReadyChoice& choice) {
  if (choice.plays && Wallet::GetItemCount("heart") != 0) ChangePlayScene({.useBoosters = choice.boosters}).Forget();
}
