#pragma once

#include <optional>

#include "engine/data/Date.h"
#include "foundation/Singleton.h"

enum class JoinResultType : int {
  Success,
  AlreadyJoined,
  FailUnknownReasonCase,
  FailInvalidInput,
  FailNoRankingAvailable,
  FailCannotRegisterToThisRanking,
  FailServerException,
  FailGetRankingsIsNull,
  FailRegisterIsNull,
  FailCouldNotFindTargetRanking,
  FailInitialize,
  FailUnknownResultCase
};

// How the player stands in a race.
struct RankelMyData {
  int rank = 0;
  bool isAlive = false;  // it still runs for the player
};

// A race; UTC.
struct RankingDocument {
  engine::Date endTime, lastTimeToJoin;
  bool isJoinable = false;
};

// The star rush: a race for stars against a few others. What is known of it is kept here; no server runs one yet.
class RankelRushHelper : public Singleton<RankelRushHelper> {
 public:
  std::optional<RankelMyData> myData;
  std::optional<RankingDocument> targetRanking;

  // What is kept was fetched anew.
  Event<> OnRefreshedInfo;
  // The answer to the player's wish to take part.
  Event<JoinResultType> OnReceiveJoinResponse;
  // Stars were counted.
  Event<> OnReceiveSubmitResponse;
};
