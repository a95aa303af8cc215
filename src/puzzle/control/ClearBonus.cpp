#include "puzzle/control/ClearBonus.h"

#include <algorithm>

#include "engine/controls/Input.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/Blasts.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"

namespace {

// The plain blocks of the window, and whether it holds specials.
BlockList GetBonusBlocks(BlockGrid& grid, bool& anySpecial) {
  BlockList plain;
  for (const Point cell : grid.Blocks().Cells()) {
    const Ref<BlockHandler> block = grid.Blocks()[cell];
    if (!grid.IsValidMap(cell.x, cell.y) || !grid.Layers()[cell] || !block) continue;
    if (block->info.Is(BlockType::NORMAL)) plain.push_back(block);
    anySpecial |= block->info.Is(BlockType::ITEM);
  }
  return plain;
}

// Of the whole board, top row first.
BlockList GetAllSpecials(BlockGrid& grid) {
  BlockList specials;
  for (const Point cell : grid.Blocks().Cells())
    if (const Ref<BlockHandler> block = grid.Blocks()[cell];
        grid.IsExtantBlock(block) && block->info.Is(BlockType::ITEM))
      specials.push_back(block);
  std::ranges::stable_sort(specials, std::greater(), [](const Ref<BlockHandler>& block) { return block->point.y; });
  return specials;
}

}  // namespace

void ClearBonus::Begin(PuzzleCtrl& ctrl) {
  ctrl_ = &ctrl;
  constexpr int beginnersLevels = 3;
  clearRibbon->Init(Ref<SkipListener>(this, *this), ctrl.Level().stage < beginnersLevels);
}

void ClearBonus::SetSkippable(bool isSkippable) {
  if (std::exchange(isSkippable_, isSkippable) != isSkippable)
    PuzzleCtrlEventHandler::Current().onToggleIsSkippable(isSkippable);
}

void ClearBonus::Tick() {
  if (isSkippable_ && engine::Input::Current().PressEnded()) ctrl_->SkipBonus();
}

// Turns moves into specials while there are blocks for them, lets all specials go off, and goes on with the moves that
// are still left.
Routine ClearBonus::CoClearAnimation() {
  const auto& timing = ZadiVarerConstant::Instance().timing;
  co_await Seconds(timing.jewelBlastDelay);
  ZDSoundHelper::Play("bonustime");
  co_await clearRibbon->CoStartAnimation();

  // Specials may leave others, such as those out of lamps.
  for (int rounds = 0; ctrl_->touchLimit >= 1 || rounds < 8; ++rounds) {
    bool anySpecial = false;
    BlockList plain = GetBonusBlocks(*ctrl_->grid, anySpecial);
    const bool anyTurned = ctrl_->touchLimit >= 1 && !plain.empty();
    if (!anyTurned && !anySpecial) break;
    while (ctrl_->touchLimit >= 1) {
      std::erase_if(plain, [](const Ref<BlockHandler>& block) { return !block; });
      if (plain.empty()) break;
      SetMoves(ctrl_->touchLimit - 1);
      const auto drawn = plain.begin() + World::Current().random.Range(0, static_cast<int>(plain.size()));
      CoDelayClearChangeBlock(*drawn);
      plain.erase(drawn);
      co_await Seconds(timing.changeItemGap);
    }
    if (anyTurned) co_await Seconds(timing.changeItemMiddleDelay);
    co_await CoFireAll(*ctrl_, GetAllSpecials(*ctrl_->grid));
    co_await ctrl_->CoMove();
  }

  if (ctrl_->touchLimit >= 1) SetMoves(0);
  SetSkippable(false);  // nothing is left that a tap could skip
  co_await Seconds(timing.clearPostDelay);
}

void ClearBonus::SetMoves(int left) {
  ctrl_->touchLimit = left;
  PuzzleCtrlEventHandler::Current().onRemainCount(left, false);
}

// A spark flies from the counter of moves to the block, which shows its new kind when it arrives.
Routine ClearBonus::CoDelayClearChangeBlock(Ref<BlockHandler> block) {
  const ZadiVarerConstant& tuning = ZadiVarerConstant::Instance();
  block->info.blockType = +BlockType::ITEM;
  block->info.detailType = +RandomLine();
  const float flight = tuning.timing.clearChangeBlockDelay;
  constexpr Vec3 lowerEdge{0, -0.62f, 0};  // of the tile with the number
  BlockAnimation::BonusTime(&Object(), remainCountObj->WorldPosition() + lowerEdge, block->Object().WorldPosition(),
                            flight);
  co_await Seconds(flight);
  ctrl_->AddScore(tuning.score.skipScoreTouchLimitMultiplyValue1);
  if (!block) co_return;
  ZDSoundHelper::Play("createbonus");
  ctrl_->PlaceSpecial(block, BlockItem(block->info.detailType));
  BlockAnimation::ComposesCrash(block->Object().WorldPosition());
}
