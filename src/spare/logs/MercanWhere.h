/*
 * Gives callers ready texts for the `where` argument, as constants that several source files can
 * include without clashing definitions.
 */
#pragma once

// Places for MercanTransactionLogger. They go out in small letters.
namespace CommonLog::MercanWhere {

// SendLog puts the text through LowerCase, so two values that differ only in their capitals would
// become one place in the reports. A new value must differ in more than that.
inline constexpr const char* SHOP = "shop";
inline constexpr const char* MAINSCENE = "mainscene";
inline constexpr const char* PACKAGESCENE = "packagescene";
inline constexpr const char* LEVELSCENE = "levelscene";
inline constexpr const char* PLAYSCENE = "playscene";
inline constexpr const char* TEAMSCENE = "teamscene";
inline constexpr const char* READY = "ready";
inline constexpr const char* CLEAR = "clear";
inline constexpr const char* FAIL = "fail";
inline constexpr const char* LIFE = "life";
inline constexpr const char* SYNC = "sync";
inline constexpr const char* QUEST = "quest";
inline constexpr const char* DAILY_REWARD = "daily_reward";
// The numbered places and the plain CONTINUE further down are separate values. A report on all of
// them has to add up four texts.
inline constexpr const char* CONTINUE_1 = "continue_1";
inline constexpr const char* CONTINUE_2 = "continue_2";
inline constexpr const char* CONTINUE_3 = "continue_3";
// From here to SEASON_SUMMER_SERIA the values are in capitals, but they are sent as "event_unlock"
// and so on. Whoever compares a constant with a sent event must lower it first.
inline constexpr const char* EVENT_UNLOCK = "EVENT_UNLOCK";
inline constexpr const char* EVENT_SURPRISE = "EVENT_SURPRISE";
inline constexpr const char* EVENT_DAILYFREE7 = "EVENT_DAILYFREE7";
inline constexpr const char* EVENT_FREEBOOSTER = "EVENT_FREEBOOSTER";
inline constexpr const char* IAP_BEGINNER = "IAP_BEGINNER";
inline constexpr const char* IAP_WEEKEND = "IAP_WEEKEND";
inline constexpr const char* IAP_DONTGIVEUP1 = "IAP_DONTGIVEUP1";
inline constexpr const char* IAP_DONTGIVEUP2 = "IAP_DONTGIVEUP2";
inline constexpr const char* SEASON_SUMMER_CHALLENGEREWARD = "SEASON_SUMMER_CHALLENGEREWARD";
inline constexpr const char* SEASON_SUMMER_NIGHT = "SEASON_SUMMER_NIGHT";
inline constexpr const char* SEASON_SUMMER_SERIA = "SEASON_SUMMER_SERIA";
inline constexpr const char* NOTIFICATION = "notification";
// Not the same place as DAILY_REWARD: one is sent as "daily", the other as "daily_reward".
inline constexpr const char* DAILY = "daily";
inline constexpr const char* CONTINUE = "continue";
inline constexpr const char* IAP = "iap";
inline constexpr const char* BANK = "bank";
inline constexpr const char* PREMIUMPASS = "premiumpass";
inline constexpr const char* SEASON = "season";
inline constexpr const char* EVENT = "event";
inline constexpr const char* WELCOME = "welcome";
inline constexpr const char* ETC = "etc";

}  // namespace CommonLog::MercanWhere
