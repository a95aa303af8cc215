#pragma once

#include <boost/describe.hpp>
#include <string>

#include "engine/data/EnumName.h"
#include "engine/data/Text.h"

// The name of a value of a described enumeration, as events have it.
template <class Enum>
std::string LowerName(Enum value) {
  return engine::LowerCase(engine::NameOf(value));
}

// The events that have a form of their own. Members go out as v1, v2 … in this order.

// Something of the wallet came or went.
struct MercanRecord {
  static constexpr auto event = "Mercan";
  std::string transactionId, status, where, level, item, count, price, balance, purchaseCount;
};
BOOST_DESCRIBE_STRUCT(MercanRecord, (),
                      (transactionId, status, where, level, item, count, price, balance, purchaseCount))

// The player was offered something, and what became of it.
struct Chanceinfo {
  static constexpr auto event = "Chanceinfo";
  std::string status, outcome, type, zone, location, chanceTime, result, actionTime;
};
BOOST_DESCRIBE_STRUCT(Chanceinfo, (), (status, outcome, type, zone, location, chanceTime, result, actionTime))

// A level has ended.
struct Clearinfo {
  static constexpr auto event = "Clearinfo";
  std::string clearNumber, seconds, level, stars, narrowness, moves, missions, continueCount, failure, score, levelSet,
      difficulty;
};
BOOST_DESCRIBE_STRUCT(Clearinfo, (),
                      (clearNumber, seconds, level, stars, narrowness, moves, missions, continueCount, failure, score,
                       levelSet, difficulty))

// ---- the same events as the loggers of single offers and attempts tell them ----

namespace CommonLog {

struct ChanceRecord {
  static constexpr auto event = "Chanceinfo";
  std::string classification, status, how, where, detailLocation, chanceTime, userCondition, holdingTime, stageName,
      customContent;
};
BOOST_DESCRIBE_STRUCT(ChanceRecord, (),
                      (classification, status, how, where, detailLocation, chanceTime, userCondition, holdingTime,
                       stageName, customContent))

struct ClearRecord {
  static constexpr auto event = "Clearinfo";
  std::string winInfo, playTime, stageName, stars, narrowness, moves, missions, continueCount, failReason, endScore,
      assetBundleVersion, dynamicDifficulty, usedItems, inventoryItems, customData;
};
BOOST_DESCRIBE_STRUCT(ClearRecord, (),
                      (winInfo, playTime, stageName, stars, narrowness, moves, missions, continueCount, failReason,
                       endScore, assetBundleVersion, dynamicDifficulty, usedItems, inventoryItems, customData))

}  // namespace CommonLog
