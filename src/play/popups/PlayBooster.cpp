/*
 * Holds the table of the four boosters and answers from it whether one is unlocked, new or free.
 * The methods are the same for all rows, because each row carries a member pointer to its own
 * tutorial flag and a function for its unlock level.
 */
#include "play/popups/PlayBooster.h"

#include "player/ItemUnlockLevelByDataSet.h"
#include "player/Root.h"
#include "session/Course.h"
#include "wallet/Items.h"

using Data::TutorialRecord;
using Level = PuzzleCtrlInterface;
using UnlockLevel = ItemUnlockLevelByDataSet;

// The values follow the order of the fields in PlayBooster, so a new field must be put at the same
// place in every row.
const std::array<PlayBooster, 4> playBoosters{{
    {UseItem::DRILL, Item::Hammer, &TutorialRecord::isUnlockHammer, UnlockLevel::DRILL, &Level::UseItemDrill, "Hammer",
     "ns_hammer", "Tap any block to\nremove it!", "Clear any block or item!", 1.4f},
    {UseItem::COL, Item::Barrel, &TutorialRecord::isUnlockFirerocketCol, UnlockLevel::COL, &Level::UseItemCol, "Barrel",
     "ns_arrow_col", "Tap any block to remove\neverything in that column!", "Clear every block in a column!", 1.2f},
    {UseItem::ROW, Item::CarrotCar, &TutorialRecord::isUnlockFirerocketRow, UnlockLevel::ROW, &Level::UseItemRow,
     "Carrot Car", "ns_arrow_row", "Tap any block to remove\neverything in that row!", "Clear every block in a row!",
     1.2f},
    {UseItem::SHUFFLE, Item::Cube, &TutorialRecord::isUnlockShuffle, UnlockLevel::SHUFFLE, &Level::UseItemShuffle,
     "Cube", "ns_cube", "Tap any block to\nshuffle all the blocks!", "Shuffle all blocks on the board!", 1.3f},
}};

// Outside an attempt the player's record is not asked, and every booster is open.
bool PlayBooster::IsUnlocked() const {
  return !Course::Current().isAttempt || Root::Data().tutorialdata.record().*unlocked;
}
// The stage counts from 0 and the unlock level from 1, so stage 9 is level 10.
bool PlayBooster::IsNew() const { return Root::Data().currentLevel.stage + 1 == unlockLevel(); }

bool PlayBooster::IsFree() const { return !Course::Current().isAttempt || IsNew(); }

void PlayBooster::Unlock() const { (*Root::Data().tutorialdata.Change()).*unlocked = true; }
