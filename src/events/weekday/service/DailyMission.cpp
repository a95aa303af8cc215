/*
 * Turns what happens in levels into progress of the day's mission and keeps it in the player's
 * record. The listeners that Start adds gather hits and blasts in collected_; after a win,
 * CountWin lets BroughtBy choose the amount and AddMissionCount stores it. Progress and reward
 * each carry a date text, and only a text equal to today's makes them count. Whatever changes them
 * calls CheckBadge afterwards, so that the dot agrees with the record.
 */
#include "events/weekday/service/DailyMission.h"

#include <array>

#include "analytics/AnalyticsHelper.h"
#include "player/Root.h"
#include "puzzle/control/PuzzleCtrlEventHandler.h"
#include "session/LevelWon.h"
#include "time/ServerTime.h"
#include "ui/screens/BadgeManager.h"

// Indexed by GetDayOfWeek, so Sunday comes first and the order must match the Weekday values
// below. The descriptions repeat the counts as words or digits: whoever changes a count changes
// its text too.
static constexpr std::array<DailyMission::Mission, 7> missions{{
    {"Starry Sunday", "Clear three levels with\n3 stars and claim your reward!", 3, "img_mission_sun", "icon_sun"},
    {"Blueming Monday", "Collect a total of 150 blue colored\nblocks and claim your reward!", 150, "img_mission_mon",
     "icon_mon"},
    {"Shooting Tuesday", "Launch a total of 50 rockets\nand claim your reward!", 50, "img_mission_tue", "icon_tue"},
    {"Saving Wednesday", "Collect a total of 15 remaining moves\nand claim your reward!", 15, "img_mission_wed",
     "icon_wed"},
    {"Explosive Thursday", "Use a total of 20 bombs\nand claim your reward!", 20, "img_mission_thu", "icon_thu"},
    {"Challenging Friday", "Clear three levels on the first attempt\nand claim your reward!", 3, "img_mission_fri",
     "icon_fri"},
    {"Spinning Saturday", "Combine windmills three times and\nclaim your reward!", 3, "img_mission_sat", "icon_sat"},
}};

static engine::Date Now() { return ServerTime::LocalNow(); }
static const Data::UserRecord& User() { return Root::Data().userdata.record(); }
static auto Change() { return Root::Data().userdata.Change(); }

const DailyMission::Mission& DailyMission::GetMission() { return missions[static_cast<std::size_t>(GetDayOfWeek())]; }

// These texts are stored and later compared for equality. With another format no stored date would
// match, so today's progress would start again and a reward already taken would look open.
std::string DailyMission::GetStrTodayDate() { return Now().Text("yyyy-MM-dd"); }
int DailyMission::GetDayOfWeek() { return Now().DayOfWeek(); }

bool DailyMission::IsTutorialComplete() { return User().isCollectionTutorialComplete; }
void DailyMission::FinishTutorial() { Change()->isCollectionTutorialComplete = true; }

// The lobby may stand since yesterday, whose count would complete today's mission.
int DailyMission::GetCurrentMissionCount() {
  // A count of 150 stored yesterday reads as 0 here, though the record still holds it until
  // ResetCollectEvent writes the new day.
  return User().collectEventDate == GetStrTodayDate() ? User().collectEventTodayMissionCount : 0;
}
bool DailyMission::IsRewardComplete() { return User().collectEventRewardDate == GetStrTodayDate(); }
bool DailyMission::IsTodayOpenPopup() { return User().collectPopupOpenDate == GetStrTodayDate(); }
void DailyMission::SaveCollectionPopupOpenDate() { Change()->collectPopupOpenDate = GetStrTodayDate(); }

// ---- what levels bring ----

namespace {

// Unscoped, so that the values compare directly with the int of GetDayOfWeek: Sunday is 0,
// Saturday 6.
enum Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// Three days ask for what is hit, one for what is combined; the others for how a level is won.
bool CountsToday(const BlockInfo& hit) {
  switch (DailyMission::GetDayOfWeek()) {
    case Monday: return hit.blockColor == BlockColor::BLUE;
    case Tuesday: return hit.Is(BlockItem::COL) || hit.Is(BlockItem::ROW);
    case Thursday: return hit.Is(BlockItem::BOMB);
    default: return false;
  }
}

// Sunday and Friday bring 1 or 0, since a comparison becomes the number; Wednesday brings all
// moves left at once. The other four days hand over what the listeners gathered: 37 blue blocks
// hit on Monday give 37.
int BroughtBy(const LevelWon& won) {
  switch (DailyMission::GetDayOfWeek()) {
    case Sunday: return won.star == 3;
    case Wednesday: return won.movesLeft;
    case Friday: return Root::Data().CurrentEntry().record().failCount == 0;
    default: return DailyMission::Instance().Collected();
  }
}

// Only first wins count.
void CountWin(LevelWon& won) {
  // For a level that had stars before, AddMissionCount is not called at all, so such a win is not
  // logged for the mission either.
  if (won.prevStar == 0) DailyMission::Instance().AddMissionCount(BroughtBy(won));
}

}  // namespace

// Nothing here looks for listeners added earlier, so this is to run once; hits would otherwise be
// added twice.
void DailyMission::Start() {
  PuzzleCtrlEventHandler& level = PuzzleCtrlEventHandler::Current();
  level.onBegin.Add([] { Instance().BeginLevel(); });
  level.onHit.Add([](const BlockInfo& hit) { Instance().collected_ += CountsToday(hit); });
  // The day is asked at each blast, not at the level's start. The comparison adds 1 or 0.
  level.onBlast.Add(
      [](BlockItem kind) { Instance().collected_ += kind == BlockItem::BIGPOP && GetDayOfWeek() == Saturday; });
  OnLevelWon().Add(CountWin);
}

// Drops what the last level left, including a gain not yet shown. The weekday is kept for
// Collected: with 40 blocks from a level begun on Monday (1) and won on Tuesday (2), it answers 0.
void DailyMission::BeginLevel() {
  collected_ = countGap = 0;
  weekday_ = GetDayOfWeek();
  isAnimation = false;
}

void DailyMission::AddMissionCount(int addCount) {
  // Without a known server time there is no day to book on. Zero passes, so that a win without
  // progress still reaches the log below.
  if (!ServerTime::Instance().IsValidServerTime() || addCount < 0) return;
  // Has to come before the checks and the addition: the gain would otherwise be added to an older
  // day's count, under a date that makes it read as 0.
  ResetCollectEvent();
  // The win that completes the mission may overshoot, as 140 and 25 make 165 of 150; from the next
  // win on, the count stays as it is.
  if (IsMissionComplete() || IsRewardComplete() || !IsTutorialComplete()) return;
  if (addCount > 0) {
    countGap = addCount;
    isAnimation = true;
    Change()->collectEventTodayMissionCount += addCount;
    CheckBadge();
  }
  // Read after the addition, so the logged count already contains addCount.
  AnalyticsHelper::LogEvent("CollectionEvent", Now().Text("dddd"), GetMission().count, GetCurrentMissionCount(),
                            Root::Data().currentLevel.stage + 1, addCount);
}

// May be called as often as one likes: once the date is today's, it returns without touching the
// count. The badge is checked last because yesterday's finished mission can no longer be claimed.
void DailyMission::ResetCollectEvent() {
  if (!ServerTime::Instance().IsValidServerTime() || User().collectEventDate == GetStrTodayDate()) return;
  Change()->collectEventDate = GetStrTodayDate();
  Change()->collectEventTodayMissionCount = 0;
  CheckBadge();
}

// Does not ask whether the mission is complete; that is the caller's part. The day must have the
// form of GetStrTodayDate, or IsRewardComplete will not recognise it.
bool DailyMission::SaveRewardDate(const std::string& day) {
  if (User().collectEventRewardDate == day) return false;
  Change()->collectEventRewardDate = day;
  CheckBadge();
  return true;
}

// Clears the dot as well as setting it. While the server time is unknown the dot stays off, since
// the dates cannot be judged.
void DailyMission::CheckBadge() {
  const bool isDayKnown = ServerTime::Instance().IsValidServerTime();
  BadgeManager::Instance().ShowDot("dailymission/rewardable",
                                   isDayKnown && IsTutorialComplete() && IsMissionComplete() && !IsRewardComplete());
}
