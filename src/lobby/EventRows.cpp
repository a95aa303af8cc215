/*
 * Holds the fixed table of events that EventRows hands out. An entry joins a name, texts and a
 * screen with plain functions that ask the managers anew at each call, so the table itself holds
 * no state that could grow stale. The helpers above it serve entries whose answer takes more than
 * a short lambda or is used more than once. Functions that an event lacks are null and must be
 * tested before a call; LuckySpin lacks even `open`, and its isRunning is never true.
 */
#include "lobby/EventRows.h"

#include <algorithm>
#include <array>

#include "events/EventQuestions.h"
#include "events/service/EventShopImpl.h"
#include "events/service/EventShopManager.h"
#include "events/service/TreasureHuntManager.h"
#include "lobby/StarRushBanner.h"
#include "net/ServerTime.h"
#include "outgame/OpenAndCollect.h"
#include "play/popups/WinningStreakPopup.h"
#include "puzzle/level/Root.h"
#include "ranking/ChampionsLeagueManager.h"
#include "ranking/ChampionsLeagueQuestions.h"
#include "ranking/StarRushQuestions.h"
#include "ranking/TeamEvents.h"
#include "rewards/ChestQuestions.h"
#include "rewards/CollectionSystem.h"
#include "rewards/Present.h"
#include "rewards/screens/PresentQuestions.h"

namespace {

// ---- the weekday's mission ----

EventWords MissionOfToday() {
  const CollectionSystem::Mission& mission = CollectionSystem::GetMission();
  // The words are a copy, so the mission itself keeps its line breaks.
  EventWords words{mission.title, mission.description};
  std::ranges::replace(words.description, '\n', ' ');  // a row breaks them by itself
  return words;
}

bool HasMission() {
  return !CollectionSystem::IsRewardComplete() && CollectionSystem::IsTutorialComplete() &&
         ServerTime::Instance().IsValidServerTime();
}
// True from reaching the goal until the reward is taken; from then on both this and HasMission are
// false.
bool IsMissionDone() { return !CollectionSystem::IsRewardComplete() && CollectionSystem::IsMissionComplete(); }

// ---- the event shop ----

// An empty table counts as well.
bool CanTakeGoods() {
  const EventShopInfo& info = EventShopManager::Instance().info;
  const auto isBought = [](const EventShopInfo::Goods& goods) { return goods.isBought; };
  const auto isPayable = [&](const EventShopInfo::Goods& goods) {
    return !goods.isBought && goods.cost <= info.eventCoin;
  };
  // Once isRewarded is set, nothing counts any more. Before that, either all shown goods are
  // bought, or at least one that is not bought can be paid: with 50 coins a good at 40 is enough,
  // while one at 60 alone is not.
  return !info.isRewarded &&
         (std::ranges::all_of(info.Shown(), isBought) || std::ranges::any_of(info.Shown(), isPayable));
}

// ---- the treasure hunt ----

TreasureHuntManager& Hunt() { return TreasureHuntManager::Instance(); }

// ---- the star chest ----

Task<> OpenChest() {
  // The chest is looked at when the row is pressed, so one entry serves both screens, though its
  // `screen` names only the notice.
  if (Present::IsStarChestFull()) return OpenAndCollect(ChestOpenQuestion{});
  return OpenAndCollect(ChestNoticeQuestion{});
}

// ---- races and teams ----

// Its row comes much later than its sign.
bool HasStarRush() {
  constexpr int openLevel = 9999;
  // The level is tested first, so the state of the race is not asked for below openLevel.
  return Root::Data().LastLevel() >= openLevel && StarRushBanner::CurrentState() != StarRushBanner::State::None;
}

// Waits for nothing: as a coroutine it merely wraps the plain call in the Task<> that `open` has
// to return.
Task<> OpenStarRush() {
  StarRushBanner::OpenStarRushPopup();
  co_return;
}

ChampionsLeagueManager& League() { return ChampionsLeagueManager::Instance(); }
Task<> OpenLeague() {
  // The states are compared by their order: Joinable and whatever follows it lead to the board,
  // the earlier ones to the notice.
  if (League().state >= ChampionsLeagueManager::State::Joinable) return OpenAndCollect(ChampionsLeagueBoardQuestion{});
  return OpenAndCollect(ChampionsLeagueNoticeQuestion{});
}

using Battle = TeamEvents::BattleState;
Battle TeamBattle() { return TeamEvents::Instance().battle; }
// An open battle counts as running whether or not the player has joined it.
bool IsBattleOpen() { return TeamBattle() == Battle::OpenButNotJoined || TeamBattle() == Battle::OpenAndJoined; }

// ---- all of them ----

bool Never() { return false; }
// Like Never, it fills places in the table whose answer is fixed, because isRunning and
// isRewardable have no null default.
bool Always() { return true; }

// The values go by position: after `open` come wordsOfToday, isAfterReward, end and season, and an
// entry that needs a later one writes nullptr for those it skips, as ChampionsLeague does twice
// before its end. The lambdas must capture nothing, or they would not turn into function pointers.
// Collection leaves its words empty and supplies them through MissionOfToday. Without a season,
// the league's last two functions give an empty date and an empty text instead of reading what is
// not there.
const std::array rows{
    EventRow{"Collection",
             {},
             DailyMissionQuestion{}.screen,
             HasMission,
             IsMissionDone,
             [] { return OpenAndCollect(DailyMissionQuestion{}); },
             MissionOfToday},
    EventRow{"RezidUderuv",
             {"Event Shop", "Trade the bears that you find in levels!"},
             EventShopQuestion{}.screen,
             EventShopImpl::NeedToShowBanner,
             CanTakeGoods,
             [] { return OpenAndCollect(EventShopQuestion{}); },
             nullptr,
             [] { return EventShopManager::Instance().info.isRewarded; }},
    EventRow{"HiddenTreasure",
             {"Treasure Hunt", "New stars find pieces of the map!"},
             TreasureHuntQuestion{}.screen,
             [] { return Hunt().NeedToShowEventsListItem(); },
             [] { return Hunt().IsTreasureBoxOpenTime(); },
             [] { return OpenAndCollect(TreasureHuntQuestion{.referrer = "eventSceneBanner"}); },
             nullptr,
             [] { return Hunt().IsCollectedAllPiece() && !Hunt().IsRemainReward(); }},
    EventRow{"StarRush",
             {"Star Rush", "Race for stars against other players!"},
             StarRushBoardQuestion{}.screen,
             HasStarRush,
             Never,
             OpenStarRush},
    EventRow{"ChampionsLeague",
             {"Rorozo Dedavo", "Climb the table with every level you win!"},
             ChampionsLeagueBoardQuestion{}.screen,
             [] { return League().state == ChampionsLeagueManager::State::Progress; },
             Never,
             OpenLeague,
             nullptr,
             nullptr,
             [] { return League().season ? League().season->end : engine::Date{}; },
             [] { return League().season ? League().season->id : std::string(); }},
    EventRow{"TeamChest",
             {"Team Chest", "Fill the chest together with your team!"},
             TeamChestQuestion{}.screen,
             [] { return TeamEvents::Instance().hasChest; },
             Always,
             [] { return OpenAndCollect(TeamChestQuestion{}); },
             nullptr,
             nullptr,
             nullptr,
             [] { return std::string("TeamChest_"); }},
    EventRow{"TeamRush",
             {"Team Battle", "Win levels and lead your team to victory!"},
             TeamBattleQuestion{}.screen,
             IsBattleOpen,
             [] { return TeamBattle() == Battle::HasUnrewardedEvent; },
             [] { return OpenAndCollect(TeamBattleQuestion{}); },
             nullptr,
             nullptr,
             nullptr,
             [] { return "TeamRush_" + TeamEvents::Instance().battleEnd.Text(); }},
    EventRow{"StarChest",
             {"Star Chest", "Collect 20 stars and open the chest!"},
             ChestNoticeQuestion{}.screen,
             Always,
             Present::IsStarChestFull,
             OpenChest},
    EventRow{"LuckySpin", {"Lucky Spin", "Spin the wheel once a day!"}, "LuckySpinPopup", Never, Never, nullptr},
    EventRow{"WinningStreak",
             {"Winning Streak", "Win in a row and start with specials!"},
             WinningStreakQuestion{}.screen,
             [] { return Root::Data().gamedata.record().isCarrotUnlock; },
             Never,
             [] {
               // The level is read at the press, so the popup gets the value of that moment.
               return OpenAndCollect(
                   WinningStreakQuestion{.carrotLevel = Root::Data().gamedata.record().carrotLevel});
             }},
};

}  // namespace

// The span looks into the array above, which lives as long as the program runs, so callers may
// keep it. The array is filled during start-up, so static initialisers in other files must not
// rely on it.
std::span<const EventRow> EventRows() { return rows; }
