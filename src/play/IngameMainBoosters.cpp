// The play screen's boosters: armed with a press, spent with a tap on the board.

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "play/IngameMain.h"
#include "play/ItemUnlockPopup.h"
#include "puzzle/level/ItemUnlockLevelByDataSet.h"
#include "puzzle/level/Root.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Wallet.h"

// One row of the table below. Pointers to the unlock flag, the level function and the arming
// method let the same loops serve every booster.
struct IngameMain::Booster {
  UseItem item;
  const char* id;  // in the wallet
  bool Data::TutorialRecord::*unlocked;
  int (*unlockLevel)();  // where it is free
  bool (PuzzleCtrl::*arm)();
  const char *picture, *title, *hint;

  bool IsUnlocked() const { return Root::Data().tutorialdata.record().*unlocked; }
  // Stages count from 0 and unlock levels from 1: a booster with unlock level 10 is free at stage
  // 9 and at no other.
  bool IsFree() const { return Root::Data().currentLevel.stage + 1 == unlockLevel(); }
};

// The order is a contract: row i belongs to items[i], and OnClickItem receives the same index from
// its button.
const std::array<IngameMain::Booster, 4> IngameMain::boosters{
    {{UseItem::DRILL, "item_drill", &Data::TutorialRecord::isUnlockHammer, ItemUnlockLevelByDataSet::DRILL,
      &PuzzleCtrl::UseItemDrill, "ns_hammer", "Hammer", "Tap any block to\nremove it!"},
     {UseItem::COL, "item_col", &Data::TutorialRecord::isUnlockFirerocketCol, ItemUnlockLevelByDataSet::COL,
      &PuzzleCtrl::UseItemCol, "ns_arrow_col", "Barrel", "Tap any block to remove\neverything in that column!"},
     {UseItem::ROW, "item_row", &Data::TutorialRecord::isUnlockFirerocketRow, ItemUnlockLevelByDataSet::ROW,
      &PuzzleCtrl::UseItemRow, "ns_arrow_row", "Carrot Car", "Tap any block to remove\neverything in that row!"},
     {UseItem::SHUFFLE, "item_shuffle", &Data::TutorialRecord::isUnlockShuffle, ItemUnlockLevelByDataSet::SHUFFLE,
      &PuzzleCtrl::UseItemShuffle, "ns_cube", "Cube", "Tap any block to\nshuffle all the blocks!"}}};

void IngameMain::UnlockPassedBoosters() {
  Data::Tutorial& tutorial = Root::Data().tutorialdata;
  // An unlock level equal to LastLevel() is left alone, so that CloseRibbonPopup can still
  // introduce that booster. One save after the loop covers all flags.
  for (const Booster& booster : boosters)
    if (Root::Data().LastLevel() > booster.unlockLevel()) tutorial.record().*booster.unlocked = true;
  tutorial.SaveContext();
}

// The dark backdrop is itself the record of whether something is armed. SetItemCheck switches it,
// so hiding it elsewhere would also change this answer.
bool IngameMain::IsArmed() const { return itemBlackBg->IsActiveItself(); }

int IngameMain::SetItemActive() try {
  for (std::size_t i = 0; i < boosters.size(); ++i) {
    const bool isUnlocked = boosters[i].IsUnlocked();
    items.at(i)->lock->SetActive(!isUnlocked);
    items[i]->infinite->SetActive(isUnlocked && boosters[i].IsFree());
    items[i]->picture->color.a = isUnlocked ? 1 : 100 / 255.0f;
  }
  return Success;
}
FAILS_WITH(Fail)

int IngameMain::SetItemCount() try {
  for (std::size_t i = 0; i < boosters.size(); ++i) {
    const int count = Wallet::GetItemCount(boosters[i].id);
    // Plus and number exclude each other: none in the wallet shows the plus, one or more the
    // number. A locked or free booster shows neither, as SetItemActive gives it a lock or the
    // infinite sign.
    const bool isShown = boosters[i].IsUnlocked() && !boosters[i].IsFree();
    items.at(i)->plus->SetActive(isShown && count < 1);
    items[i]->count->Object().SetActive(isShown && count >= 1);
    items[i]->count->SetText(std::to_string(count));
  }
  return Success;
}
FAILS_WITH(Fail)

int IngameMain::SetItemCheck(UseItem item) try {
  // UseItem::NONE is in no row, so the search ends at end() and everything below returns to its
  // unarmed look.
  const auto armed = std::ranges::find(boosters, item, &Booster::item);
  const bool isArmed = armed != boosters.end();
  itemBlackBg->SetActive(isArmed);
  itemTutorial->SetActive(isArmed);
  // The bars step back; the armed booster stays in the light.
  top->SetActive(!isArmed);
  bottom->alpha = isArmed ? 0.35f : 1;
  for (std::size_t i = 0; i < boosters.size(); ++i) {
    const bool isThis = boosters[i].item == item;
    items.at(i)->check->SetActive(isThis);
    // Keeping the world position leaves the button where it is on the screen while it changes
    // parents.
    items[i]->Object().SetParent(isThis ? activeIngameBoosterArea : deactiveIngameBoosterArea,
                                 SceneObject::Keep::World);
  }
  // Nothing may read `armed` before this test, since it points past the table when no booster was
  // found.
  if (!isArmed) return Success;
  itemIcon->SetSprite(armed->picture);
  itemTitle->SetText(armed->title);
  itemTutorialText->SetText(armed->hint);
  return Success;
}
FAILS_WITH(Fail)

void IngameMain::OnClickItem(int booster) try {
  if (puzzleCtrl->IsTouchBlocker()) return;
  ZDSoundHelper::Play("button_click");
  const Booster& clicked = boosters.at(static_cast<std::size_t>(booster));
  // The lock is tested before the wallet, so a locked booster names its level even if the player
  // owns some.
  if (!clicked.IsUnlocked()) {
    constexpr int opensAtLevel = 3;
    MessageSystem::Instance()->ShowMessage(opensAtLevel, std::to_string(clicked.unlockLevel()));
  } else if (IsArmed() || clicked.IsFree() || Wallet::GetItemCount(clicked.id) >= 1) {
    // The arming method's answer decides the look: true marks the clicked booster, false clears
    // the mark.
    SetItemCheck(((*puzzleCtrl).*clicked.arm)() ? clicked.item : UseItem::NONE);
  } else {
    MessageSystem::Instance()->ShowMessage("You have none left.");
  }
}
FAILS_WITH()

// On a level that introduces a booster, all of them are free.
void IngameMain::OnUseItem(UseItem item, bool) {
  // The wallet is charged here and not when arming, so a booster that is put away unused costs
  // nothing.
  const auto used = std::ranges::find(boosters, item, &Booster::item);
  if (used != boosters.end() && std::ranges::none_of(boosters, &Booster::IsFree))
    Wallet::Use(used->id, 1, "PlaySceneUseItem");
  // Follows the charge, so that the number shown is the one left.
  SetItemCount();
  SetItemCheck(UseItem::NONE);
}

// The level waits until a booster that it brings has been shown.
int IngameMain::CloseRibbonPopup() try {
  // Shared by both ways out: run at once when there is nothing to introduce, otherwise handed to
  // the popup's question.
  const auto begin = [this] {
    puzzleCtrl->SetCloseReadyRibbon();
    SetItemActive();
    SetItemCount();
  };
  const auto brought =
      std::ranges::find_if(boosters, [](const Booster& one) { return one.IsFree() && !one.IsUnlocked(); });
  if (brought == boosters.end()) {
    begin();
    return Success;
  }
  Data::Tutorial& tutorial = Root::Data().tutorialdata;
  // Set and saved before the popup is asked for. `begin` then finds the booster unlocked when it
  // refreshes the buttons, and a later start does not introduce it again.
  tutorial.record().*(brought->unlocked) = true;
  tutorial.SaveContext();
  // Only queues the question; the method returns while the board is still waiting for `begin`.
  Ask(ItemUnlockQuestion{.item = brought->item}, Ref(this), begin, Turn::Queued);
  return Success;
}
FAILS_WITH(Fail)
