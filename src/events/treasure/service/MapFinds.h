#pragma once

#include "foundation/Singleton.h"
#include "session/LevelWon.h"

// What levels bring to the treasure hunt: pieces of its map. They are the player's with the win; a server that does not
// answer hears of them after the next one.
class MapFinds : public Singleton<MapFinds> {
 public:
  using LivesLong = void;

  // From now on won levels count.
  static void Start();

 private:
  void KeepMapPiece(LevelWon& won);
  Task<void> ReportMapPieces();

  bool isReportingPieces_ = false;
};
