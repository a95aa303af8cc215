#pragma once

#include "foundation/Singleton.h"
#include "wallet/ShopItem.h"

// The boxes under the treasure map. What is in one is drawn and noted before the server is asked for it, and paid once
// the server shows that box as taken: in its answer or, when that was lost, in a later one. So each box pays once.
class TreasureBoxes : public Singleton<TreasureBoxes> {
 public:
  using LivesLong = void;

  // Before the first answer of the server.
  static void Start();
  // The player sees the map. How long a season's boxes took is counted from the first time.
  static void NoteSeason();

  // What the player got out of the box of this piece. Nothing: it stays shut, and the next try finds the same in it.
  Task<Goods> Open(int piece);

 private:
  void PayTaken();

  int opening_ = -1;  // whose goods are shown by whoever opens it
};
