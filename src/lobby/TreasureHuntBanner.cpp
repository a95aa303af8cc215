/*
 * Shows the progress of the treasure hunt and plays the arrival of a new piece. The manager's
 * getPiece flag ties it together: while it is set, the bar leaves that piece out and no present is
 * announced. CoCollect clears it after the arrival, and leaving the lobby clears it too, so an
 * arrival that was not played does not wait for the next visit.
 */
#include "lobby/TreasureHuntBanner.h"

#include <fmt/format.h>

#include "events/EventQuestions.h"
#include "events/service/TreasureHuntManager.h"
#include "ui/screens/Question.h"

static TreasureHuntManager& Hunt() { return TreasureHuntManager::Instance(); }

// Without the piece that nobody has seen arrive.
static float Progress() {
  // The flag counts as 0 or 1: with 5 pieces and one still to arrive, the bar stands at 4. The
  // cast comes before the division and keeps the fraction.
  return static_cast<float>(Hunt().GetCurrentPieceCount() - Hunt().getPiece) / TreasureHuntManager::pieceCount;
}

void TreasureHuntBanner::CreateImpl() {
  // The end time is part of the key, so a hunt with another end gets another season. It is read
  // when the function is called, not when the banner is created.
  AddSeason("HiddenTreasure", [] { return fmt::format("HiddenTreasure_{}", Hunt().info.eventEndTime / 1000); });
}

void TreasureHuntBanner::OnLobbyEnter() {
  Hunt().OnTreasureInfoChanged.Add(Ref(this), &TreasureHuntBanner::OnTreasureHuntInfoChanged);
  CollectingBanner::OnLobbyEnter();
}

void TreasureHuntBanner::OnLobbyExit() {
  Hunt().OnTreasureInfoChanged.Remove(Ref(this), &TreasureHuntBanner::OnTreasureHuntInfoChanged);
  Hunt().getPiece = false;
}

void TreasureHuntBanner::ForceRefresh() {
  Show(IsOffered(TreasureHuntQuestion{}.screen, Hunt().NeedToShowBanner()));
  SetProgress(Progress());
  SetPlate(HasPresent());
}

// A box can be opened. One that the last piece has brought is a surprise until it is there.
bool TreasureHuntBanner::HasPresent() const { return !Hunt().getPiece && Hunt().IsTreasureBoxOpenTime(); }

Routine TreasureHuntBanner::CoCollect(int begunBefore) {
  if (!IsActive() || !Hunt().getPiece) co_return;
  co_await CoReceive(1, begunBefore);
  // Must come before Progress(), which would otherwise still leave the piece out, and the bar
  // would not grow.
  Hunt().getPiece = false;
  CoGrowTo(Progress());
}

void TreasureHuntBanner::OnClickBanner() { Ask(TreasureHuntQuestion{}); }
