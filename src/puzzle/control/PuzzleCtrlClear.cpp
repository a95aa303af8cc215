// The level is won: the moves that are left turn into specials and go off, until the player skips it.

#include <algorithm>

#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/Root.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "rewards/CollectionSystem.h"

bool PuzzleCtrl::AreGoalsMet() const {
  return std::ranges::all_of(goals_, [](const Goal& goal) { return goal->IsSuccess(); });
}

// Begins when the goals are met, once.
Routine PuzzleCtrl::CoClear() {
  if (isClearBlocker_ || !AreGoalsMet()) co_return;
  isClearBlocker_ = true;
  useItem_ = UseItem::NONE;
  grid->StopHintAnimation();
  // Wednesday asks for moves that are left, Friday for levels won at the first go.
  const int day = CollectionSystem::GetDayOfWeek();
  if (day == 3) collectMissionCount = touchLimit;
  if (day == 5 && Root::Data().CurrentEntry().record().failCount == 0) ++collectMissionCount;

  co_await CoWaitingBlockStable();
  const ZadiVarerConstant& tuning = ZadiVarerConstant::Instance();
  co_await Seconds(tuning.timing.clearPreDelay);
  grid->InitBlockState();
  // What the rest of the moves would bring on average, for the player who skips it.
  skipScore_ = scoreInfo_.score + touchLimit * (tuning.score.skipScoreTouchLimitMultiplyValue1 +
                                                tuning.score.skipScoreTouchLimitMultiplyValue2);
  scoreInfo_.touchCount = totalTouchCount;
  PuzzleCtrlEventHandler::onPuzzlePrevClear(scoreInfo_);

  co_await CoJewelBlast();
  co_await CoClearAnimation();
  SetSkippable(false);
  FinishClear(std::max(scoreInfo_.score, skipScore_));
}

// A won level has at least one star.
void PuzzleCtrl::FinishClear(int score) {
  scoreInfo_.score = level_->starCondition.empty() ? score : std::max(score, level_->starCondition.front());
  scoreProgress->SetProgress(scoreInfo_);
  PuzzleCtrlEventHandler::onPuzzleClear(scoreInfo_, totalTouchCount, missions);
}

void PuzzleCtrl::SkipClearAnimation() try {
  SetSkippable(false);
  if (shakes_ > 0) RestScreen();
  StopRoutines();
  BlockAnimation::ClearBonusTimeEffect();
  FinishClear(skipScore_);
}
FAILS_WITH()

Routine PuzzleCtrl::CoJewelBlast() {
  co_await Seconds(ZadiVarerConstant::Instance().timing.jewelBlastDelay);
  ZDSoundHelper::Play("bonustime");
  co_await clearRibbon->CoStartAnimation();
}

// ---- the bonus ----

// Turns moves into specials while there are blocks for them, lets all specials go off, and goes on with the moves that
// are still left.
Routine PuzzleCtrl::CoClearAnimation() {
  const auto& timing = ZadiVarerConstant::Instance().timing;
  do {
    bool anySpecial = false;
    BlockList plain = GetBonusBlocks(anySpecial);
    const bool anyTurned = touchLimit >= 1 && !plain.empty();
    if (!anyTurned && !anySpecial) break;
    while (touchLimit >= 1 && !plain.empty()) {
      --touchLimit;
      PuzzleCtrlEventHandler::onRemainCount(touchLimit, false);
      const auto drawn = plain.begin() + World::Current().random.Range(0, static_cast<int>(plain.size()));
      CoDelayClearChangeBlock(*drawn);
      plain.erase(drawn);
      co_await Seconds(timing.changeItemGap);
    }
    if (anyTurned) co_await Seconds(timing.changeItemMiddleDelay);
    co_await CoFireAll(GetAllSpecials());
    co_await CoMove();
  } while (touchLimit >= 1);

  if (touchLimit >= 1) {
    touchLimit = 0;
    PuzzleCtrlEventHandler::onRemainCount(touchLimit, false);
  }
  co_await Seconds(timing.clearPostDelay);
}

// The plain blocks of the window, and whether it holds specials.
BlockList PuzzleCtrl::GetBonusBlocks(bool& anySpecial) const {
  BlockList plain;
  for (const Point cell : grid->Blocks().Cells()) {
    const Ref<BlockHandler> block = grid->Blocks()[cell];
    if (!grid->IsValidMap(cell.x, cell.y) || !grid->Layers()[cell] || !block) continue;
    if (block->info.Is(BlockType::NORMAL)) plain.push_back(block);
    anySpecial |= block->info.Is(BlockType::ITEM);
  }
  return plain;
}

// Of the whole board, top row first.
BlockList PuzzleCtrl::GetAllSpecials() const {
  BlockList specials;
  for (const Point cell : grid->Blocks().Cells())
    if (const Ref<BlockHandler> block = grid->Blocks()[cell];
        grid->IsExtantBlock(block) && block->info.Is(BlockType::ITEM))
      specials.push_back(block);
  std::ranges::stable_sort(specials, std::greater(), [](const Ref<BlockHandler>& block) { return block->point.y; });
  return specials;
}

// A spark flies from the counter of moves to the block, which shows its new kind when it arrives.
Routine PuzzleCtrl::CoDelayClearChangeBlock(Ref<BlockHandler> changeBlock) {
  const ZadiVarerConstant& tuning = ZadiVarerConstant::Instance();
  changeBlock->info.blockType = +BlockType::ITEM;
  changeBlock->info.detailType = +RandomLine();
  const float flight = tuning.timing.clearChangeBlockDelay;
  BlockAnimation::BonusTime(bonusTimeRoot, remainCountObj->WorldPosition(), changeBlock->Object().WorldPosition(),
                            flight);
  co_await Seconds(flight);
  AddScore(tuning.score.skipScoreTouchLimitMultiplyValue1);
  if (!changeBlock) co_return;
  ZDSoundHelper::Play("createbonus");
  Rebuild(changeBlock);
  changeBlock->BoosterAnimation();
  BlockAnimation::ComposesCrash(changeBlock->Object().WorldPosition());
}
