#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "spare/servers/ServerEntryManager.h"
#include "wallet/Goods.h"

// Times are as the server tells them.
struct RushOrRaceState {
  std::int64_t startTime = 0, endTime = 0, joinEndTime = 0;
  int ranking = -1;
  bool isBreakTime = true;
  int prevRanking = -1;  // before the last change; -1 when there is none to show
};

struct RushOrRaceUser {
  std::string userId;
  int joinIndex = 0, starCount = 0;
  std::int64_t updateTime = 0;
  bool isRewarded = false;
};

struct RushOrRaceBoard {
  std::string uId;
  int tier = 0;
  std::int64_t startTime = 0, endTime = 0;
  std::vector<RushOrRaceUser> users;  // in the order in which they were first told

  const RushOrRaceUser* Find(const std::string& userId) const;
  // From 0 on; -1 for whoever is not there. Among equals the one who had the stars first is ahead.
  int RankingOf(const std::string& userId) const;
};

// Rushes for stars, one after another, each on a board with others. There are two kinds, which have other names at the
// server. Any answer of that may tell how the rush stands, whoever asked.
class RushOrRaceManager {
 public:
  using LivesLong = void;

  enum class Type : int { Rush, Race };
  // From now on it hears of its kind, until it is cleared.
  void Initialize(Type type);
  void Clear();

  std::optional<RushOrRaceState> state;
  std::optional<RushOrRaceBoard> board;  // as long as the player is on it
  std::vector<Goods> rewards;            // by the index that a claim answers with
  int openLevel = std::numeric_limits<int>::max();
  Event<const RushOrRaceState&> onStateChanged;
  Event<const std::optional<RushOrRaceBoard>&> onBoardChanged;

  // False when the server could not be asked.
  Task<bool> RequestGetConstData();
  Task<bool> RequestGetCurrentState(std::string userId);
  // The index of what was won.
  Task<std::optional<int>> RequestGetReward(std::string userId);

 private:
  using Bytes = ServerEntryManager::Bytes;
  void HearState(const Bytes& bytes);
  void HearBoard(const Bytes& bytes);
  const RushOrRaceUser* Me() const { return board ? board->Find(userId_) : nullptr; }

  std::string api_, userId_;
  std::vector<int> listeners_;
};
