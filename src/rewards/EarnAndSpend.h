#pragma once

#include <optional>

#include "gamelog/LogHelperDataSource.h"
#include "wallet/Goods.h"

// Why goods come or go.
struct Occasion {
  const char* name = "";                                 // for the wallet's log, and on letters
  std::optional<LogHelperDataSource::Where> event = {};  // for the game's events; without it they stay silent
  LogHelperDataSource::Status earned = LogHelperDataSource::Status::Earn;
  int number = 0;  // of places that are counted

  // The second continue: Where::Continue.Number(2).
  constexpr Occasion Number(int which) const { return {name, event, earned, which}; }
};

namespace Where {

using Event = LogHelperDataSource::Where;

// ---- presents ----
inline constexpr Occasion StarChest{"Star Reward", Event::StarChest};
inline constexpr Occasion StarsForChest{"Star Reward"};
inline constexpr Occasion EpisodeChest{"Episode Reward", Event::EpisodeChest};
inline constexpr Occasion LumisCalendar{"Daily Calendar", Event::Daily_LumisCalendar};
inline constexpr Occasion DailySpin{"dailyspin", Event::Daily_DailySpin};
inline constexpr Occasion DailyMission{"", Event::Event_DailyMission};
inline constexpr Occasion FindingTreasure{"FindingTreasure", Event::FindingTreasure};
inline constexpr Occasion EventShop{"", Event::Event_RezidUderuv};
inline constexpr Occasion FirstBoosters{"UnlockItem", Event::ReadyBoosterUnlockReward};
inline constexpr Occasion Mailbox{"PostSystem", Event::LivesSceneInventory};
inline constexpr Occasion StarRush{"StarRush"};
inline constexpr Occasion ChampionsLeague{};
inline constexpr Occasion TeamChest{"event_teamchest", Event::Event_TeamChest};
inline constexpr Occasion TeamBattle{"event_teamrush", Event::Event_TeamRush};
inline constexpr Occasion TeamFirstJoin{"TeamFirstJoin", Event::TeamFirstJoin};
inline constexpr Occasion TeamCreate{"TeamCreate", Event::TeamCreate};
inline constexpr Occasion Album{};
inline constexpr Occasion StudioGift{"frostel"};
inline constexpr Occasion Apology{"DataSyncBugFixReward", Event::UpdateNoticeReward};

// ---- levels and lives ----
inline constexpr Occasion LevelClear{"LevelClear"};
inline constexpr Occasion LeagueClear{"CL_LevelClear"};
inline constexpr Occasion LevelFail{"LevelFail", Event::LevelFail};
inline constexpr Occasion LevelLeftOpen{"LastSessionCharged", Event::LevelFail};
inline constexpr Occasion HeartTimeCharge{"LifeCharged", Event::HeartTimeCharge};
inline constexpr Occasion InGameBooster{"PlaySceneUseItem", Event::InGameBooster};
inline constexpr Occasion ReadyBooster{"", Event::ReadyBooster};

// ---- for coins, or for a video ----
inline constexpr Occasion Continue{"Continue", Event::Continue};
inline constexpr Occasion ItemStore{"ItemStorePopup", Event::ItemStorePopup};
inline constexpr Occasion RefillLives{"RefillLives", Event::RefillLives};
inline constexpr Occasion RefillLivesVideo{"RefillLivesVideo", Event::RefillLives,
                                           LogHelperDataSource::Status::Earn_ad};
inline constexpr Occasion FreeCoins{"RewardAdFreeCoin", Event::MetaReward, LogHelperDataSource::Status::Earn_ad};

}  // namespace Where

// Goods become the player's, and everybody who counts them hears of it: pieces of a friend go to the album, the piggy
// bank's coins into it, all else to the wallet.
void Earn(const Occasion& where, const Goods& goods);

// Takes a price, whole or not at all, and gives what it buys. False, and nothing has changed, when there is too little.
// The events of several calls belong together under one `transaction`.
bool Spend(const Occasion& where, const Goods& price, const Goods& bought = {}, std::string transaction = {});
