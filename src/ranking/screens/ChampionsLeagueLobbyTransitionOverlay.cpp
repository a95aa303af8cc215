/*
 * Plays a falling motion, and once the screen is covered runs the change that the question
 * brought, then a sound.
 */
#include "ranking/screens/ChampionsLeagueLobbyTransitionOverlay.h"

#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"

void ChampionsLeagueLobbyTransitionOverlay::OnOpen(const LeagueTransitionQuestion& question) {
  change_ = question.change;
  motion->Play("fall");
}

void ChampionsLeagueLobbyTransitionOverlay::OnCovered() {
  change_();
  ZDSoundHelper::Play("trophy_shine_03");
}
