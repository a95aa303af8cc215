/*
 * Slides two curtain halves together, calls change_ once they cover the window, then slides them
 * apart and closes.
 */
#include "events/league/ChampionsLeagueLobbyTransitionOverlay.h"

#include "engine/ui/Animator.h"

void ChampionsLeagueLobbyTransitionOverlay::OnOpen(const LeagueTransitionQuestion& question) {
  change_ = question.change;
  motion->Play("fall");
  Draw(true);
}

void ChampionsLeagueLobbyTransitionOverlay::Draw(bool isShut) {
  // With halves 400 wide in a window of 800, shut is 200 and open is 600.
  const float shut = left->GetRect().Size().x / 2, open = shut + Object().GetRect().Size().x / 2;
  const float from = isShut ? open : shut, to = isShut ? shut : open;
  left->GetRect().SetAnchoredPosition({-from, 0});
  right->GetRect().SetAnchoredPosition({from, 0});
  AnchorTo(left, {-to, 0}, 0.8f).Eased(Ease::InOutSine);
  AnchorTo(right, {to, 0}, 0.8f).Eased(Ease::InOutSine);
}

void ChampionsLeagueLobbyTransitionOverlay::OnRise() { Draw(false); }
