#pragma once

#include "foundation/Singleton.h"
#include "puzzle/level/LevelData.h"

// What levels bring to the events of the week: bears for the event shop, pieces of the treasure map. They are the
// player's with the win; a server that does not answer hears of them after the next one.
class EventFinds : public Singleton<EventFinds> {
 public:
  using LivesLong = void;

  // Bears that the shop still takes; none while it is closed.
  static int WantedBears();
  // The level as it is played: while the shop takes bears, one of them comes in now and then.
  static Data::LevelData WithBears(Data::LevelData level);

  void KeepBears(int count);
  // False when there is none left to find.
  bool KeepMapPiece();

 private:
  Task<void> ReportBears();
  Task<void> ReportMapPieces();

  bool isReportingBears_ = false, isReportingPieces_ = false;
};
