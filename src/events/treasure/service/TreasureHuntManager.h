#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "foundation/Singleton.h"

enum class TreasureBoxType : std::int8_t { None, SmallBox, BigBox };

// What the server last said of the treasure hunt: new stars find pieces of a map, and some of them hide a box.
struct TreasureHuntInfo {
  struct PieceInfo {
    TreasureBoxType treasureBox = TreasureBoxType::None;
    bool isRewarded = false;  // its box was opened
    int opened = 0;           // below 0: hidden; 0: found since the map was last seen; above 0: seen

    bool IsFound() const { return opened >= 0; }
    bool HasWaitingBox() const { return treasureBox != TreasureBoxType::None && !isRewarded; }
  };
  std::string seasonUId;
  // Milliseconds since 1970; 0 as long as nothing is known.
  std::int64_t eventStartTime = 0, eventEndTime = 0, nextEventStartTime = 0;
  bool isRewarded = false;
  std::vector<PieceInfo> pieceList;

  bool HasData() const { return !pieceList.empty(); }
};

// The client of the treasure hunt, and what the game asks about it.
class TreasureHuntManager : public Singleton<TreasureHuntManager> {
 public:
  using LivesLong = void;

  static constexpr int OPEN_LEVEL = 35;  // levels won
  static constexpr int pieceCount = 9;

  TreasureHuntInfo info;
  // After each answer of the server.
  Event<const TreasureHuntInfo&> OnTreasureInfoChanged;
  // The last level has found a piece that the lobby has still to show.
  bool getPiece = false;

  // ---- questions in the player's name. False: nobody answered, and nothing has changed ----

  Task<bool> RequestGetTreasureHuntState();
  Task<bool> RequestGetTreasureMapPiece(int pieceIdx);
  // Takes the box. Its goods are the game's business.
  Task<bool> RequestGetTreasureBoxReward(int pieceIdx);

  // ---- the player's map ----

  int GetCollectedPieceCount() const;  // seen
  int GetCurrentPieceCount() const;    // found
  bool IsCollectedAllPiece() const { return GetCollectedPieceCount() >= pieceCount; }
  bool IsRemainReward() const;         // some box was not opened, found or not
  bool IsTreasureBoxOpenTime() const;  // a box that was found waits
  bool IsEventRemainTime() const;

  bool NeedToShowBanner() const;
  // Whoever has found all may still open the boxes after the end.
  bool NeedToShowEventsListItem() const;
};
