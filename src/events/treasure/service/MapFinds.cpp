/*
 * Turns levels won with new stars into pieces of the treasure map. A win first raises a stored
 * count, and then the reporter asks the server for one piece after another, lowering the count
 * after each answer.
 */
#include "events/treasure/service/MapFinds.h"

#include "events/UntoldFinds.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "foundation/Flag.h"

static UntoldFinds Pieces() { return UntoldFinds("TreasureHunt_UntoldPieces"); }

void MapFinds::Start() {
  OnLevelWon().Add([](LevelWon& won) { Instance().KeepMapPiece(won); });
}

// It unfolds row by row, the fullest one first, and its centre last. -1: all is found.
static int NextPiece() {
  const std::vector<TreasureHuntInfo::PieceInfo>& pieces = TreasureHuntManager::Instance().info.pieceList;
  const auto hidden = [&pieces](std::vector<int> row) {
    std::erase_if(row, [&](int place) { return pieces.at(static_cast<std::size_t>(place)).IsFound(); });
    return row;
  };
  const std::vector<int> top = hidden({0, 1, 2}), middle = hidden({3, 5}), bottom = hidden({6, 7, 8});
  const std::vector<int>* row = &top;
  // Sizes count hidden places. After one find on top they are 2, 2 and 3, so the middle is next;
  // then 2, 1 and 3 lead to the bottom.
  if (top.size() < 3 && !middle.empty() && middle.size() >= top.size())
    row = &middle;
  else if (top.size() < 3 && !bottom.empty() && bottom.size() >= middle.size())
    row = &bottom;
  // An empty row here means that all eight outer places are found, since an empty top gives way to
  // any other row with something hidden.
  if (row->empty()) return hidden({4}).empty() ? -1 : 4;
  return row->at(static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(row->size()))));
}

// New stars find one, until all are found.
void MapFinds::KeepMapPiece(LevelWon& won) {
  const TreasureHuntManager& hunt = TreasureHuntManager::Instance();
  // HasData() has to be asked before NextPiece(), whose at() throws on an empty list.
  if (won.NewStars() == 0 || !hunt.NeedToShowBanner() || !hunt.info.HasData() || NextPiece() < 0) return;
  Pieces().Add(1);
  won.finds.push_back({"icon_map"});
  ReportMapPieces().Forget();
}

Task<void> MapFinds::ReportMapPieces() {
  // A win during a running report only raises the count; the loop reads it afresh on each pass and
  // takes the new piece along.
  if (isReportingPieces_) co_return;
  const Flag reporting(isReportingPieces_);
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
  for (UntoldFinds pieces = Pieces(); pieces.Count() > 0; pieces = Pieces()) {
    const int piece = NextPiece();
    // With no piece left the count still goes down, so surplus finds are dropped.
    hunt.getPiece = piece >= 0;
    if (piece >= 0 && !co_await hunt.RequestGetTreasureMapPiece(piece)) {
      hunt.getPiece = false;
      break;
    }
    pieces.Add(-1);
  }
}
