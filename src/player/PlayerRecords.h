/*
 * Holds the player's state as plain values whose defaults describe somebody who has just begun.
 * Each struct is followed by a BOOST_DESCRIBE_STRUCT list, which gives generic code the names and
 * the order of its members. A member that is left out of its list still compiles but stays
 * invisible to such code. The defaulted comparisons do not use the lists: they compare base and
 * members as declared.
 */
#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// The player's records. Their members stand in stored texts by name and in this order. Old texts do not hold the newer
// ones, which then keep their defaults.
namespace Data {

// A countdown that outlives the program; milliseconds since 1970.
struct Timer {
  // TimerDatasource finds an entry by this number and overwrites the first match when it saves, so
  // that a key has one entry.
  int key = 0;
  // Two fixed moments rather than a remaining time, so nothing has to be updated while the
  // countdown runs. TimerDatasource adds an entry with the key alone and fills in both right
  // after.
  std::int64_t startTimestamp = 0, endTimestamp = 0;

  friend bool operator==(const Timer&, const Timer&) = default;
};
BOOST_DESCRIBE_STRUCT(Timer, (), (key, startTimestamp, endTimestamp))

// An entry of the player's mailbox.
struct PostSystem {
  // An unset text and an empty one are different values: records that differ only in this compare
  // as unequal.
  std::optional<std::string> uId, message, itemId;
  int itemCount = 0;

  friend bool operator==(const PostSystem&, const PostSystem&) = default;
};
BOOST_DESCRIBE_STRUCT(PostSystem, (), (uId, message, itemId, itemCount))

// The older half of UserRecord: a described record has at most 50 members.
struct EarlyUserRecord {
  bool isConvertPlayerPrefs = false;
  bool isEpisodeRewardTutorialComplete = false;
  bool isStarRewardTutorialComplete = false;
  bool isConvertPostLives = false;
  bool isArtRenewalReward = false;
  // Starts at 1, unlike the other numbers here, which start at 0.
  int episodeMasterPackageLastEpisode = 1;
  bool isFirstPiggyBankEvent = false;
  bool isPiggyBankRewardStep1 = false;
  bool isPiggyBankRewardStep2 = false;
  bool isPiggyBankRewardStep3 = false;
  bool isPiggyBankRewardStep4 = false;
  int hardLevelPackageShownLevel = 0;
  bool isTeamTutorialComplete = false;
  std::optional<std::string> dailyCalendarDateTime;
  // Seven fields parted by bars, each 0 at the start. Code that splits the text can count on seven
  // only as long as writers keep that form.
  std::string dailyCalendarReward = "0|0|0|0|0|0|0";
  std::optional<std::string> dailySpinRewardDate;
  bool isIapPurchase = false;
  bool isBuyBeginner = false;
  std::optional<std::string> dailySpinDate;
  bool isFirstContinue = false;
  bool isUnlockDailySpin = false;
  bool isUnlockDaily = false;
  std::optional<std::string> episodeRewardInfo;
  bool isCollectionTutorialComplete = false;
  int piggyBankCoin = 0;
  bool isStarRushTutorialComplete = false;
  bool dataSyncBugFixReward = false;
  // Unset until TimerDatasource first touches it, which creates an empty list even for a mere
  // lookup. Unset and empty both mean that no countdown is stored, yet they compare as unequal.
  std::optional<std::vector<Timer>> timers;
  // Month 0 and day 0 exist in no calendar, so the default equals no real day. As text of fixed
  // width it also sorts before every real date in that form.
  std::string collectPopupOpenDate = "0000-00-00";
  std::string collectEventDate = "0000-00-00";
  std::string collectEventRewardDate = "0000-00-00";
  int collectEventTodayMissionCount = 0;

  friend bool operator==(const EarlyUserRecord&, const EarlyUserRecord&) = default;
};
// The 32 members here and the 21 of UserRecord make 53, which is more than one list can take. A
// new member belongs in the struct and in its list alike.
BOOST_DESCRIBE_STRUCT(EarlyUserRecord, (),
                      (isConvertPlayerPrefs, isEpisodeRewardTutorialComplete, isStarRewardTutorialComplete,
                       isConvertPostLives, isArtRenewalReward, episodeMasterPackageLastEpisode, isFirstPiggyBankEvent,
                       isPiggyBankRewardStep1, isPiggyBankRewardStep2, isPiggyBankRewardStep3, isPiggyBankRewardStep4,
                       hardLevelPackageShownLevel, isTeamTutorialComplete, dailyCalendarDateTime, dailyCalendarReward,
                       dailySpinRewardDate, isIapPurchase, isBuyBeginner, dailySpinDate, isFirstContinue,
                       isUnlockDailySpin, isUnlockDaily, episodeRewardInfo, isCollectionTutorialComplete, piggyBankCoin,
                       isStarRushTutorialComplete, dataSyncBugFixReward, timers, collectPopupOpenDate, collectEventDate,
                       collectEventRewardDate, collectEventTodayMissionCount))

// What the player has seen, earned and been given. Each member belongs to the feature that it names.
struct UserRecord : EarlyUserRecord {
  bool isConvertEvent = false;
  // A date and a count in one text, parted by a bar. The default joins a day that never was with a
  // count of 0.
  std::string dailyFreeCoinCountInfo = "0000-00-00|0";
  // "NONE" marks the start value here, which is neither empty nor a number; code that parses the
  // text has to test for it first.
  std::string savePlayHeartTime = "NONE";
  std::string saveHeartTime = "NONE";
  bool isTeamChestTutorialComplete = false;
  int teamChestPrevStarCount = 0;
  std::optional<std::string> teamChestPrevUID;
  bool isTeamRushTutorialComplete = false;
  std::string dailyBonusSpinCountInfo = "0000-00-00|0";
  bool isEventShopTutorialComplete = false;
  bool isTreasureHuntTutorialComplete = false;
  bool isDailySpinBonusComplete = false;
  // The capital letter is part of the stored name. With another spelling, existing texts would no
  // longer fill this member and it would fall back to "NONE".
  std::string DailySpinPaidCoinDate = "NONE";
  bool piggyUpgrade = false;
  bool isFirstPiggyUpgrade = false;
  bool isNewHeartTimeUpdateRewarded = false;
  // A number with 0 as its start value, beside the text in savePlayHeartTime; the two are stored
  // separately, and a change to one does not reach the other.
  std::int64_t newSavePlayHeartTime = 0;
  std::int64_t newSaveHeartTime = 0;
  bool isChampionsLeagueTutorialComplete = false;
  // Not the same flag as isCollectionTutorialComplete in the base: both are stored, and setting
  // one leaves the other as it is.
  bool collectionTutorialComplete = false;
  std::string collectionInfo;

  // Compares the EarlyUserRecord part as well, so a change to an older member also makes two
  // records unequal.
  friend bool operator==(const UserRecord&, const UserRecord&) = default;
};
// The base has to be named here for generic code to find the inherited members; without it, only
// these 21 would be described.
BOOST_DESCRIBE_STRUCT(UserRecord, (EarlyUserRecord),
                      (isConvertEvent, dailyFreeCoinCountInfo, savePlayHeartTime, saveHeartTime,
                       isTeamChestTutorialComplete, teamChestPrevStarCount, teamChestPrevUID,
                       isTeamRushTutorialComplete, dailyBonusSpinCountInfo, isEventShopTutorialComplete,
                       isTreasureHuntTutorialComplete, isDailySpinBonusComplete, DailySpinPaidCoinDate, piggyUpgrade,
                       isFirstPiggyUpgrade, isNewHeartTimeUpdateRewarded, newSavePlayHeartTime, newSaveHeartTime,
                       isChampionsLeagueTutorialComplete, collectionTutorialComplete, collectionInfo))

struct OptionsRecord {
  std::string currentVersion = "1.0.0";
  bool bgm = true;     // music
  bool sfx = true;     // sounds
  bool notice = true;  // notifications

  friend bool operator==(const OptionsRecord&, const OptionsRecord&) = default;
};
BOOST_DESCRIBE_STRUCT(OptionsRecord, (), (currentVersion, bgm, sfx, notice))

struct TutorialRecord {
  // The one flag here that starts out set; the others go from false to true.
  bool isFirstHeartZero = true;
  bool isShowedTutorial = false;
  bool isReviewed = false;
  int ratePopupCount = 0;
  bool isUnlockHammer = false;
  bool isUnlockFirerocketCol = false;
  bool isUnlockFirerocketRow = false;
  bool isUnlockShuffle = false;

  friend bool operator==(const TutorialRecord&, const TutorialRecord&) = default;
};
BOOST_DESCRIBE_STRUCT(TutorialRecord, (),
                      (isFirstHeartZero, isShowedTutorial, isReviewed, ratePopupCount, isUnlockHammer,
                       isUnlockFirerocketCol, isUnlockFirerocketRow, isUnlockShuffle))

struct GameDataRecord {
  bool isPlaying = false;
  std::optional<std::vector<PostSystem>> postSystem;
  int carrotLevel = 0;  // steps of the winning streak
  // Unsigned, so counting past the highest value wraps round to 0 instead of being undefined.
  std::uint32_t carrotUpdateIndex = 0;
  bool isLastLevelPlay = true;
  bool isCarrotUnlock = false;  // the winning streak is open
  int lastHotTimeReceiveDate = 0;
  std::vector<std::string> takenPosts;  // the last ones, by their ids

  friend bool operator==(const GameDataRecord&, const GameDataRecord&) = default;
};
BOOST_DESCRIBE_STRUCT(GameDataRecord, (),
                      (isPlaying, postSystem, carrotLevel, carrotUpdateIndex, isLastLevelPlay, isCarrotUnlock,
                       lastHotTimeReceiveDate, takenPosts))

// What the player reached in one level.
struct LevelRecord {
  int bestScore = 0;
  // ProcessOfferPack writes 0 to 3 here.
  int starCount = 0;
  // Independent of `locked`: after ProcessOfferPack a won level is open and clear, while the next
  // one to play is open and not clear.
  bool isClear = false;
  bool locked = true;
  int failCount = 0;
  bool isShowTutorial = true;

  friend bool operator==(const LevelRecord&, const LevelRecord&) = default;
};
BOOST_DESCRIBE_STRUCT(LevelRecord, (), (bestScore, starCount, isClear, locked, failCount, isShowTutorial))

}  // namespace Data
