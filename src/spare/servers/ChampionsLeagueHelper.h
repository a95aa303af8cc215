#pragma once

#include "engine/data/Date.h"
#include "foundation/Host.h"

// What the first champions league meant to the player: its seasons of 14 days, and what he has seen of it.
namespace ChampionsLeagueHelper {

// Of the table, else of the season. The end is known without network, too.
engine::Date GetCurrentLeagueStartTime();
engine::Date GetCurrentLeagueEndTime();
int OneBasedSeasonIndex();
bool IsExpireIn30m();

// Asks for season and table; whoever shows them hears when they may have changed.
Task<> ReadyLeagueData();
Event<>& OnUpdateChampionsLeague();

// So many levels must be won; whoever was shown the league stays in it.
void SetUnlockLevel(int level);
bool IsAvailable();

// Once in a player's life.
bool DidShowTutorial();
void FinishTutorial();
// Once a season.
bool DidShowInfoPopupThisSeason();
void OnShowInfoPopup();
bool DidShowLeaderBoardThisSeason();
void OnShowLeaderBoard();
// Whether the player has looked at the league since the last prize.
bool DidEnterChampionsLeaguePage();
void OnEnterChampionsLeague();
// After the prize: all of these begin anew.
void OnReset();

}  // namespace ChampionsLeagueHelper
