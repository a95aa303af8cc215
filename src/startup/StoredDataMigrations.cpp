/*
 * Brings what older versions stored to where the present code looks for it: countdowns to the
 * TimerManager, loose preferences into the user record, claims into their common place.
 * MigrateStoredData runs the steps in a fixed order, and they share the preferences and the
 * record. It can run at each start, because a step recognizes finished work by a marker key, by a
 * flag in the record, by the old keys being gone or by finding nothing to change. The TimerManager
 * must be initialized first.
 */
#include "startup/StoredDataMigrations.h"

#include <array>

#include "engine/data/Preferences.h"
#include "foundation/PlayerPrefs.h"
#include "lives/HeartSystem.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "rewards/Claims.h"
#include "time/ServerTime.h"
#include "time/TimerManager.h"
#include "time/TimerTypeImpl.h"
#include "utilities/Collections.h"
#include "utilities/UniversalUtility.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using engine::Preferences;

namespace {

// Whole episodes only: if an episode had 20 levels, 50 levels would count as 2.
std::size_t EpisodeCount() { return Root::Data().levelData.size() / PlannerBuild::levelsPerEpisode; }

// Numbers that once had a key each: "DailyCalendar1", "DailyCalendar2" ...
std::string JoinStored(const std::string& key, std::size_t first, std::size_t count) {
  // For "DailyCalendar", 1 and 7 it reads DailyCalendar1 to DailyCalendar7 and gives a text such
  // as "1|1|0|0|0|0|0".
  std::vector<int> numbers;
  for (std::size_t i = first; i < first + count; ++i) numbers.push_back(Preferences::GetInt(key + std::to_string(i)));
  return utility::Join(numbers, '|');
}

// A countdown that had not ended goes on.
void MoveTimers() {
  constexpr const char* done = "TimerMigrated";
  if (Preferences::Has(done)) return;
  // Taken once, so that all countdowns are measured against the same moment.
  const engine::Date now = ServerTime::Instance().GetServerTime(true);
  for (const TimerType* type :
       {&TimerTypeImpl::InfiniteHeart, &TimerTypeImpl::InfiniteColRow, &TimerTypeImpl::InfiniteBomb,
        &TimerTypeImpl::InfinitePop, &TimerTypeImpl::EpisodeMasterPackage_Remain,
        &TimerTypeImpl::HardLevelPackage_Block, &TimerTypeImpl::TeamRequestHeartCooltime}) {
    const std::string startKey = "TIMER_START_" + type->ToString(), endKey = "TIMER_END_" + type->ToString();
    const auto start = engine::Date::ParseAny(Preferences::GetText(startKey)),
               end = engine::Date::ParseAny(Preferences::GetText(endKey));
    // Without two readable dates there is nothing to carry over, and the keys stay as they are.
    if (!start || !end) continue;
    // From 10:00 to 12:00 with now at 11:30, a timer of 1800 seconds is added. One that has ended
    // adds none, but its keys go as well.
    if (*start < now && now < *end)
      TimerManager::Instance().AddTimerSecond(*type, static_cast<int>((*end - now).TotalSeconds()));
    Preferences::Delete(startKey);
    Preferences::Delete(endKey);
  }
  // Set last: if a timer fails, the next start tries again, and those already moved have lost
  // their keys and are not added twice.
  Preferences::SetInt(done, 1);
}

using Data::EarlyUserRecord;

// Only what an older version has left behind: a younger record is right already.
void MoveUserData() {
  // Stands before the check of isConvertPlayerPrefs, so that it also reaches records converted
  // earlier. Deleting the key makes it happen once.
  if (Preferences::Has("StarRushTutorial")) {
    Root::Data().userdata.Change()->isStarRushTutorialComplete = Preferences::GetInt("StarRushTutorial") >= 1;
    Preferences::Delete("StarRushTutorial");
  }
  if (Root::Data().userdata.record().isConvertPlayerPrefs) return;

  // Three ways of storing a flag or value need separate tables. These flags were numbers, where 1
  // or more means true.
  static constexpr std::pair<const char*, bool EarlyUserRecord::*> counted[]{
      {"CompleteEpisodeRewardTutorial", &EarlyUserRecord::isEpisodeRewardTutorialComplete},
      {"CompleteStarRewardTutorial", &EarlyUserRecord::isStarRewardTutorialComplete},
      {"ConvertPostLives", &EarlyUserRecord::isConvertPostLives},
      {"DesignRenewalReward", &EarlyUserRecord::isArtRenewalReward},
      {"FirstPiggyBankEvent", &EarlyUserRecord::isFirstPiggyBankEvent},
      {"PiggyBankRewardStep1", &EarlyUserRecord::isPiggyBankRewardStep1},
      {"PiggyBankRewardStep2", &EarlyUserRecord::isPiggyBankRewardStep2},
      {"TeamTutorial", &EarlyUserRecord::isTeamTutorialComplete},
      {"CollectTutorialComplete", &EarlyUserRecord::isCollectionTutorialComplete}};
  // These were words: exactly "true" counts, anything else is false.
  static constexpr std::pair<const char*, bool EarlyUserRecord::*> spelledOut[]{
      {"IsIapPurchase", &EarlyUserRecord::isIapPurchase},
      {"buyBeginner", &EarlyUserRecord::isBuyBeginner},
      {"firstContinue", &EarlyUserRecord::isFirstContinue},
      {"isShow_unlockdaily", &EarlyUserRecord::isUnlockDailySpin},
      {"unlockdaily", &EarlyUserRecord::isUnlockDaily}};
  static constexpr std::pair<const char*, int EarlyUserRecord::*> numbers[]{
      {"EpisodeMasterPackage_LastEpisode", &EarlyUserRecord::episodeMasterPackageLastEpisode},
      {"PiggyBankCoin", &EarlyUserRecord::piggyBankCoin},
      {"HardLevelPackage_ShownLevel", &EarlyUserRecord::hardLevelPackageShownLevel}};
  static constexpr std::pair<const char*, std::optional<std::string> EarlyUserRecord::*> texts[]{
      {"DailyCalendarDateTime", &EarlyUserRecord::dailyCalendarDateTime},
      {"dailySpineDate", &EarlyUserRecord::dailySpinDate}};
  const auto change = Root::Data().userdata.Change();
  Data::UserRecord& user = *change;
  // Here and below, a missing key leaves the record's own value alone.
  for (const auto& [key, field] : counted)
    if (Preferences::Has(key)) user.*field = Preferences::GetInt(key) >= 1;
  for (const auto& [key, field] : spelledOut)
    if (Preferences::Has(key)) user.*field = Preferences::GetText(key) == "true";
  for (const auto& [key, field] : numbers)
    if (Preferences::Has(key)) user.*field = Preferences::GetInt(key);
  for (const auto& [key, field] : texts)
    if (Preferences::Has(key)) user.*field = Preferences::GetText(key);
  // The first key of a series stands for all of it: if it is there, the whole series is read.
  if (Preferences::Has("package.reward.star.0"))
    user.episodeRewardInfo = JoinStored("package.reward.star.", 0, EpisodeCount());
  if (Preferences::Has("DailyCalendar1")) user.dailyCalendarReward = JoinStored("DailyCalendar", 1, 7);
  // Set after all the reading. The old keys are not deleted here, so an attempt that fails before
  // this can be repeated.
  user.isConvertPlayerPrefs = true;
}

void MoveEventData() {
  if (Root::Data().userdata.record().isConvertEvent) return;
  const auto change = Root::Data().userdata.Change();
  Data::UserRecord& user = *change;
  // The field's present value is the fallback, so a missing key changes nothing.
  const auto move = [](const char* key, std::string& field) { field = Preferences::GetText(key, field); };
  move("SAVE_PLAYHEARTTIME", user.savePlayHeartTime);
  move("SAVE_HEARTTIME", user.saveHeartTime);
  move("DailyFreeCoinCount", user.dailyFreeCoinCountInfo);
  move("CollectPopupOpenDate", user.collectPopupOpenDate);
  move("CollectEventDate", user.collectEventDate);
  move("CollectEventRewardDate", user.collectEventRewardDate);
  user.collectEventTodayMissionCount =
      Preferences::GetInt("CollectEventTodayMissionCount", user.collectEventTodayMissionCount);
  user.isConvertEvent = true;
}

// The store reads these two where they once stood.
void CopyPurchaseFlags() {
  constexpr const char* done = "IapPurchaseMigrated";
  if (Preferences::Has(done)) return;
  const Data::UserRecord& user = Root::Data().userdata.record();
  // Must come after MoveUserData, which reads these same two keys. The other way round, an old
  // "true" would be overwritten by the record's false before it had been moved.
  Preferences::SetText("IsIapPurchase", user.isIapPurchase ? "true" : "false");
  Preferences::SetText("buyBeginner", user.isBuyBeginner ? "true" : "false");
  Preferences::SetInt(done, 1);
}

// Came with the present way of counting lives.
void FillLives() {
  // Sets the flag and learns its old value in one go. As it is set before the lives are given, a
  // failure further on cannot lead to a second gift.
  if (std::exchange(Root::Data().userdata.Change()->isNewHeartTimeUpdateRewarded, true)) return;
  // With a MaxCount of 5 and 2 lives left, 3 are earned; a full or overfull count earns nothing.
  if (const int missing = HeartSystem::MaxCount - Wallet::GetItemCount(Item::Lives); missing > 0)
    Earn({"update_reward"}, {{Item::Lives, missing}});
}

// Once each server's claims had a key of their own.
void MoveClaims() {
  for (const char* source :
       {"gifts", "exchange", "eventShop", "treasureHunt", "starRush", "championsLeague", "teamChest", "teamBattle"}) {
    const std::string key = std::string("Claims.") + source;
    if (!Preferences::Has(key)) continue;
    Claims(source, {}).TakeOver(JsonPlayerPrefs<std::vector<Claim>>(key).Get());
    // Only after the takeover, so that claims are still there for the next start if it fails.
    Preferences::Delete(key);
  }
}

// From which level on the player's friends are collected.
void NoteCollectionLevel() {
  constexpr const char* key = "CollectionUpdateLevel";
  // A negative number means not noted yet. Whoever is at level 40 on the first run keeps 40 here,
  // even after reaching 55.
  if (Preferences::GetInt(key, -1) < 0) Preferences::SetInt(key, PathProgress::LastLevel());
}

}  // namespace

void MigrateStoredData() {
  // MoveUserData comes before CopyPurchaseFlags and SetDefaultEpisodeRewardInfo, since both work
  // on what it puts into the record.
  for (const auto step : {NoteCollectionLevel, FillLives, MoveTimers, MoveUserData, MoveEventData, CopyPurchaseFlags,
                          MoveClaims, SetDefaultEpisodeRewardInfo})
    UniversalUtility::InvokeSafely(step);
}

void SetDefaultEpisodeRewardInfo() {
  // With no levels the episode count is 0, and the resize below would throw away all entries.
  if (Root::Data().levelData.empty()) return;
  const auto& info = Root::Data().userdata.record().episodeRewardInfo;
  std::vector<std::string> entries = utility::Split(info.value_or(""), '|');
  // For three episodes "1|2" becomes "1|2|0", and "1|2|0|1" is cut to "1|2|0".
  entries.resize(EpisodeCount(), "0");
  const std::string kept = utility::Join(entries, '|');
  // The record is changed only if the text differs; a missing text differs from any.
  if (info != kept) Root::Data().userdata.Change()->episodeRewardInfo = kept;
}
