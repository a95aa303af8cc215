/*
 * Holds the figures of one attempt in three parts: what gathers on the way, how it began and how
 * it ended. The small setters only write into data_, where the figures wait until they are sent or
 * kept. The parts are plain described structs, because a paused attempt is stored as one object
 * and read back by a later logger.
 */
#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <vector>

#include "platform/ApplicationEventHelper.h"

namespace CommonLog {

struct ClearMissionInfo {
  std::string Name;
  int Count = 0;
};
// A new member must be named here too, or code that walks the described members passes over it.
BOOST_DESCRIBE_STRUCT(ClearMissionInfo, (), (Name, Count))

enum class WinInfo : int { CANCEL = -1, FAIL = 0, WIN = 1 };

// Follows one attempt at a level and tells of it at its end. An attempt that a pause interrupted, and that never went
// on, is told of by the next logger.
class ClearInfoLogger : public IApplicationEventListener {
 public:
  using Missions = std::vector<ClearMissionInfo>;

  // Starts no attempt; it only settles one that was kept.
  ClearInfoLogger();

  // Comes before the other steps: pauses are not heard until then, and without a start the record
  // lacks its time, moves and missions.
  void StartProcessWith(int previousStar, bool isFirstTryLevel, int givenMove, Missions startMissions);
  // The figures in data_ stay after sending and would add up further, so each attempt wants its
  // own logger.
  void FinishProcessWith(WinInfo winInfo, int currentStar, int leftMove, Missions finishMissions, int endScore);
  // How it stands before a pause, which may be the end.
  void PauseProcessWith(int currentStar, int leftMove, Missions currentMissions, int endScore);
  // True keeps a copy with a provisional end; false drops both and the attempt goes on.
  void OnApplicationPause(bool isPaused) override;

  // ---- on the way ----

  void SetFailReason(std::string text) { data_.main.failReason = std::move(text); }
  void SetDynamicDifficulty(std::string text) { data_.main.dynamicDifficulty = std::move(text); }
  void SetAssetBundleVersion(std::string text) { data_.main.assetBundleVersion = std::move(text); }
  void SetCustom(std::string text) { data_.main.customData = std::move(text); }
  void SetNarrowness(float narrowness);
  // Tells of it at once.
  void SendNarrowness(WinInfo winInfo, float narrowness);
  void AddUsedItem(std::string itemId) { data_.main.usedItems.push_back(std::move(itemId)); }
  void AddInventoryItem(const std::string& itemId);
  // Adds up over the attempt: 5 and then 3 give 8.
  void OnEarnMoveCount(int moveCount) { data_.main.earnMoveCount += moveCount; }
  void OnContinue() { ++data_.main.continueCount; }

 private:
  struct Main {
    int earnMoveCount = 0, continueCount = 0;
    // The stage is filled in only for a kept copy; while it is empty, Send takes the current one.
    std::string assetBundleVersion, dynamicDifficulty, stageName, narrowness;
    std::vector<std::string> usedItems, inventoryItems;
    std::string failReason, customData;
    BOOST_DESCRIBE_CLASS(Main, (),
                         (earnMoveCount, continueCount, assetBundleVersion, dynamicDifficulty, stageName, narrowness,
                          usedItems, inventoryItems, failReason, customData),
                         (), ())
  };
  // Sent with the stars of before only when this is not a first try.
  struct Start {
    int previousStar = 0;
    bool isFirstTry = false;
    int givenMove = 0;
    Missions missions;
    double at = 0;  // game seconds
    BOOST_DESCRIBE_CLASS(Start, (), (previousStar, isFirstTry, givenMove, missions, at), (), ())
  };
  // Its defaults serve as the end of an attempt that a pause cuts off: cancelled, with no stars
  // and no score.
  struct Finish {
    WinInfo winInfo = WinInfo::CANCEL;
    int currentStar = 0, leftMove = 0;
    Missions missions;
    int endScore = 0;
    // From the same clock as the start, so the difference is the play time in game seconds.
    double at = 0;
    BOOST_DESCRIBE_CLASS(Finish, (), (winInfo, currentStar, leftMove, missions, endScore, at), (), ())
  };
  // Stored and read back whole. An empty half tells Send that the start or the end was never
  // noted, which zeros could not.
  struct Attempt {
    Main main;
    std::optional<Start> onStart;
    std::optional<Finish> onFinish;
    BOOST_DESCRIBE_CLASS(Attempt, (), (main, onStart, onFinish), (), ())
  };

  static void Send(const Attempt& attempt);
  void Keep();

  Attempt data_;
};

}  // namespace CommonLog
