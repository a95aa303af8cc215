#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Date.h"
#include "rewards/Claims.h"

// Somebody in a race. The place is that in the table.
struct Racer {
  std::string userId, name;
  int score = 0;
  std::string teamId, teamName;
  int badge = 0;
};

// A season of a race.
struct RaceSeason {
  std::string id;
  std::string ranking;  // by which its server is asked about it
  int number = 0;
  engine::Date start, end, lastTimeToJoin;  // UTC
  bool isJoinable = false;
  bool isOver = false;        // the server has counted
  std::vector<Goods> prizes;  // that of the first place, of the second and so on; the player's own if it waits
  int tier = 0;               // of the players who have come about as far
  int groupSize = 0;          // how many race together; 0 where the server does not say it
  std::vector<Racer> table;   // nobody, for whoever takes no part

  bool IsJoined() const { return !table.empty(); }
};

// What a server of races is asked for, in its own language. Nothing means that there was no answer.
class RaceService {
 public:
  using LivesLong = void;
  virtual ~RaceService() = default;

  // All seasons that concern the player, the oldest first. One that he has raced in stays until it is confirmed:
  // `joined` is that which this device remembers.
  virtual Task<std::optional<std::vector<RaceSeason>>> Look(std::string joined) = 0;
  // The season with its table; without one if the server refuses.
  virtual Task<std::optional<RaceSeason>> Join(RaceSeason season) = 0;
  // The same once the player's score counts there.
  virtual Task<std::optional<RaceSeason>> Tell(RaceSeason season, int score) = 0;
  virtual Task<Answer> AskForPrize(RaceSeason season) = 0;
  // The player has seen the end.
  virtual Task<bool> Confirm(RaceSeason season) = 0;

 protected:
  // `folder` holds the server's requests.
  explicit RaceService(std::string folder) : folder_(std::move(folder)) {}

  static std::string DeviceId();
  // The account is there. The server is told once in each login which device it plays on.
  Task<bool> IsReady();
  bool KnowsDevice() const;

 private:
  const std::string folder_;
  std::string toldToken_;  // of the login in which the server heard of the device
};
