#pragma once

#include <functional>

#include "rewards/EarnAndSpend.h"

// Something that the player is given: a chest, a day of the calendar, a mission that is done. All of them are paid by
// Pay, at once and whole, before anything of it is seen to move. So a crash in the middle of the show costs nobody
// anything, and nobody is paid twice.
struct Present {
  // Says whether it is due, and notes that it was taken.
  std::function<bool()> take;
  // What is in it. Pieces of a friend are `Item::PieceOf` with the friend's key.
  std::function<Goods()> contents;
  Occasion where;

  static Present StarChest();
  static bool IsStarChestFull();
  // Of an episode, from 0.
  static Present EpisodeChest(int episode);
  // With the pieces that its popup shows, and for the day that it shows: midnight may have passed meanwhile.
  static Present WeekdayMission(const Goods& pieces, const std::string& day);
  // From a friend who is complete.
  static Present Friend(int collectionKey);
  // The first friend's pieces, for whoever was far on before there was an album. Due while its guide was not seen.
  static Present ForOldFriends();
  // For what an early version has lost.
  static Present Apology();
};

// Puts some pieces in for the friend whose turn it is, if there is one.
void AddFriendPieces(Goods& goods);

// What the player got: lives went to the mailbox, all else was earned. Nothing if the present was not due.
Goods Pay(const Present& present);
