#pragma once

#include <functional>
#include <string>

#include "gamelog/LogHelperDataSource.h"

namespace Data {
struct LevelGameData;
}
struct Clearinfo;

// What the game tells those who count it of its wallet, its offers and its levels.
class LogHelper {
  using Source = LogHelperDataSource;

 public:
  // ---- the wallet ----

  // Joins the events of one sale or reward.
  static std::string GetTransactionId();
  // Something was earned or used. `retryCount` belongs to the places that have one, such as the second continue.
  static void CustomMercanLog(const std::string& transactionId, Source::Status status, Source::Where where,
                              const std::string& itemName, float itemCount, int retryCount = 0);
  static void CustomMercanLog(const std::string& transactionId, Source::Status status, const std::string& where,
                              const std::string& itemName, float itemCount);
  // Something was bought, at its price in the store.
  static void CustomMercanBuyLog(const std::string& transactionId, Source::Status status, Source::Where where,
                                 const std::string& itemName, float itemCount, const std::string& itemPrice);
  // What so much of an item is worth. A thousand millions below nothing for one without a price.
  static float ConvertDollar(const std::string& itemName, float itemCount);

  // ---- an offer, from its first sight to its end ----

  static void StartChanceTimer();
  // The player has begun to act on it: to buy, to watch.
  static void StartActionTimer();
  static float GetChanceTime();
  static float GetActionTime();  // 0 when the player did nothing
  static void CustomChanceInfoLog(Source::ChanceStatus chanceStatus, Source::ChanceType chanceType,
                                  Source::ChanceZone chanceZone, const std::string& location, float chanceTime,
                                  Source::ChanceResult chanceResult, float actionTime, int retryCount = 0);

  // ---- a level ----

  static void StartClearTimer();
  // Adds its time and its level.
  static void CustomClearInfoLog(Clearinfo record);
  // The level in play, or the one that the player has come to.
  static std::string GetLevelLogText();
  // The play screen is open.
  static bool IsInGameEvent();

  // Names the level of the champions league in play: "season_target_current". Start-up gives it.
  static std::function<std::string()>& leagueLevelText();
};

class QelvoLogEvent {
 public:
  // A level as the session's events name it.
  static std::string Log(const Data::LevelGameData& currentLevel);
};
