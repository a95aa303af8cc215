/*
 * Opens the screens of the team's chest and battle and gives their rows their words.
 */
#include "ranking/TeamEvents.h"

#include "outgame/OpenAndCollect.h"

using Battle = TeamEvents::BattleState;

Task<> TeamChest::Open(From) { return OpenAndCollect(TeamChestQuestion{}); }
LiveEvent::Row TeamChest::GetRow() const {
  return {.title = "Team Chest", .description = "Fill the chest together with your team!", .isFull = true};
}

Task<> TeamBattle::Open(From) { return OpenAndCollect(TeamBattleQuestion{}); }
// A battle has a row only while it is open, joined or not; the other three states give none.
bool TeamBattle::HasRow() const {
  const Battle state = TeamEvents::Instance().battle;
  return state == Battle::OpenButNotJoined || state == Battle::OpenAndJoined;
}
LiveEvent::Row TeamBattle::GetRow() const {
  return {.title = "Team Battle", .description = "Win levels and lead your team to victory!"};
}
