#pragma once

#include "foundation/Singleton.h"
#include "puzzle/level/LevelData.h"
#include "session/LevelWon.h"

// What levels bring to the event shop: bears. They are the player's with the win; a server that does not answer hears
// of them after the next one.
class EventFinds : public Singleton<EventFinds> {
 public:
  using LivesLong = void;

  // From now on won levels count.
  static void Start();

  // Bears that the shop still takes; none while it is closed.
  static int WantedBears();
  // The level as it is played: while the shop takes bears, one of them comes in now and then.
  static Data::LevelData WithBears(Data::LevelData level);

 private:
  void KeepBears(LevelWon& won);
  Task<void> ReportBears();

  bool isReportingBears_ = false;
};
