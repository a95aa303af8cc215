/*
 * Keeps the length of the streak in the player's game data, and in the preferences a mark that it
 * has grown. Start hooks Lengthen to won levels; Lengthen, Lose and Restore all write through
 * SetLength, which counts the update index up with each change.
 */
#include "events/streak/service/WinningStreak.h"

#include "engine/data/Preferences.h"
#include "player/Root.h"
#include "session/Course.h"
#include "session/LevelWon.h"

static constexpr const char* hasGrown = "winningstreak_needshoweffect";

static const Data::GameDataRecord& Record() { return Root::Data().gamedata.record(); }

static void SetLength(int length) {
  const auto game = Root::Data().gamedata.Change();
  game->carrotLevel = length;
  ++game->carrotUpdateIndex;
}

int WinningStreak::Length() { return Record().carrotLevel; }
bool WinningStreak::IsKnown() { return Record().isCarrotUnlock; }
bool WinningStreak::HelpsIn(int stage) {
  const bool isWon = Root::Data().levelData[static_cast<std::size_t>(stage)].record().isClear;
  return Length() >= 1 && (Course::Current().isLeague || !isWon);
}
bool WinningStreak::IsAtStake() { return Course::Current().isLeague || Record().isLastLevelPlay; }

static void Lengthen(LevelWon& won) {
  // Stages count from 0: stage 39 is level 40, the first that counts.
  const bool counts = won.isLeague || won.stage + 1 >= WinningStreak::firstLevel;
  // A full streak returns before the mark is set, so a further win announces no growth.
  if (!counts || !WinningStreak::IsAtStake() || WinningStreak::Length() >= WinningStreak::longest) return;
  Root::Data().gamedata.Change()->isCarrotUnlock = true;
  SetLength(WinningStreak::Length() + 1);
  engine::Preferences::SetInt(hasGrown, 1);
}

void WinningStreak::Start() { OnLevelWon().Add(Lengthen); }

void WinningStreak::Lose() {
  if (IsAtStake()) SetLength(0);
}

void WinningStreak::Restore(int length) {
  if (length == Length()) return;
  if (length > 0) Root::Data().gamedata.Change()->isCarrotUnlock = true;
  SetLength(length);
}

// The length is asked too, because Lose leaves the mark as it is.
bool WinningStreak::HasGrown() { return Length() >= 1 && engine::Preferences::GetInt(hasGrown) == 1; }
void WinningStreak::Notice() { engine::Preferences::SetInt(hasGrown, 0); }
