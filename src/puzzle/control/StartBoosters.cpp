/*
 * Queues changes of plain blocks into specials as chains, each a routine with a condition that
 * tells whether enough plain blocks stand ready for it. Begin stores the level's choices and
 * empties the queue, QueueStart or QueueRetryReward fills it, and CoPlaceAll works it off. Targets
 * are drawn from GetValidChangeBlock only when a special is due, because the routines suspend and
 * the board may change between two of them. The chain of the winning streak places nothing itself:
 * its specials come through RevealStreak.
 */
#include "puzzle/control/StartBoosters.h"

#include <algorithm>
#include <array>

#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"

namespace {

// By slot. COL stands for either line.
constexpr std::array kinds{BlockItem::COL, BlockItem::BOMB, BlockItem::POP};

// A line is drawn anew at each call, so two specials of slot 0 may differ in direction. A slot
// past the last one throws.
BlockItem KindOfBooster(std::size_t slot) { return kinds.at(slot) == BlockItem::COL ? RandomLine() : kinds.at(slot); }

}  // namespace

void StartBoosters::Begin(PuzzleCtrl& ctrl, const LevelStart& start) {
  ctrl_ = &ctrl;
  winningStreakLevel_ = start.winningStreak;
  useBoosters_ = start.boosters;
  freeBooster_ = start.hasFreeBooster;
  retryReward_ = {};
  chains_ = {};
}

// ---- placing ----

// Those that find no room hold back all behind them. A won level needs no more.
Routine StartBoosters::CoPlaceAll() {
  // next has to live until its routine has ended, so it is overwritten only after the co_await.
  std::function<Routine()> next;
  while (!IsWon() && chains_.TryRunNextChain(next)) co_await next();
}

bool StartBoosters::IsWon() const { return ctrl_->IsWon() || ctrl_->goals.AreMet(); }

// The plain blocks of the window that can become something else: none once the goals are met.
BlockList StartBoosters::GetValidChangeBlock() const {
  // The empty list stops all placing at once: the conditions of the chains fail, and Draw returns
  // an empty Ref.
  if (IsWon()) return {};
  BlockGrid& grid = *ctrl_->grid;
  BlockList blocks;
  for (const Point cell : grid.Blocks().Cells()) {
    const Ref<BlockHandler> block = grid.Blocks()[cell];
    // The order matters: block->info is read only after IsExtantBlock has accepted the block.
    if (grid.IsValidMap(cell.x, cell.y) && grid.IsExtantBlock(block) && block->info.Is(BlockType::NORMAL) &&
        grid.Layers()[cell] && !grid.IsCaged(cell))
      blocks.push_back(block);
  }
  return blocks;
}

// The special stands before the wait, and the effect follows it. The block may be gone by then,
// hence the second check. The wait also spaces out specials placed in a row.
Routine StartBoosters::CoPlace(Ref<BlockHandler> block, BlockItem kind) {
  ctrl_->PlaceSpecial(block, kind);
  co_await Seconds(ZadiVarerConstant::Instance().timing.boosterGap);
  if (block) BlockAnimation::ComposesCrash(block->Object().WorldPosition());
}

// ---- at the start ----

void StartBoosters::QueueStart() {
  // Builds a condition that counts the plain blocks when it is asked, not when the chain is
  // queued.
  const auto needs = [this](std::size_t blocks) {
    return [this, blocks] { return GetValidChangeBlock().size() >= blocks; };
  };
  // Empty slots don't count: with ITEM, NONE and VIDEO the chain asks for two plain blocks.
  const auto used = static_cast<std::size_t>(
      std::ranges::count_if(useBoosters_, [](BoosterType type) { return type != BoosterType::NONE; }));

  if (freeBooster_) chains_.AddBoosterChain({[this] { return CoChangeFreeBooster(); }, needs(1)});
  if (used > 0) chains_.AddBoosterChain({[this] { return CoChangeBoostersBlock(); }, needs(used)});
  if (winningStreakLevel_ >= 1)
    chains_.AddBoosterChain(
        {[this] { return CoChangeWinningStreakBlock(); }, needs(static_cast<std::size_t>(winningStreakLevel_))});
}

Routine StartBoosters::CoChangeFreeBooster() {
  co_await Seconds(ZadiVarerConstant::Instance().timing.boosterFirstDelay);
  // The upper bound is exclusive, as in Draw, so the slot is 0, 1 or 2.
  const auto slot = static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(kinds.size())));
  if (const Ref<BlockHandler> block = Draw(GetValidChangeBlock())) co_await CoPlace(block, KindOfBooster(slot));
}

Routine StartBoosters::CoChangeBoostersBlock() {
  co_await Seconds(ZadiVarerConstant::Instance().timing.boosterFirstDelay);
  for (std::size_t slot = 0; slot < useBoosters_.size(); ++slot) {
    if (useBoosters_[slot] == BoosterType::NONE) continue;
    const Ref<BlockHandler> block = Draw(GetValidChangeBlock());
    if (!block) co_return;
    co_await CoPlace(block, KindOfBooster(slot));
    // Reported per slot and only once its special stands, so a slot that found no block is not
    // reported.
    PuzzleCtrlEventHandler::Current().onPlaceBooster(slot);
  }
}

// ---- the winning streak ----

// The screen plays its animation and asks for each special when it is due.
Routine StartBoosters::CoChangeWinningStreakBlock() {
  // Indexed by the streak's level, from 1 for bronze to 3 for gold; a higher one throws.
  // QueueStart queues no chain for level 0.
  static const std::array<std::string, 4> grades{"", "bronze", "silver", "gold"};
  co_await Seconds(0.2f);
  PuzzleCtrlEventHandler::Current().onPlayWinningStreak(grades.at(static_cast<std::size_t>(winningStreakLevel_)));
  co_await Seconds(1.5f);
}

void StartBoosters::RevealStreak(Vec3 startPos, int idx) {
  // Hides the list of the same name above: here the first special is always a ROW, not a random
  // line. An idx outside 0 to 2 throws before a block is touched.
  static constexpr std::array kinds{BlockItem::ROW, BlockItem::BOMB, BlockItem::POP};
  const BlockItem kind = kinds.at(static_cast<std::size_t>(idx));
  const Ref<BlockHandler> block = Draw(GetValidChangeBlock());
  if (!block) return;
  // From now on nobody else takes it.
  block->info.blockType = +BlockType::ITEM;
  // Keeps the kind for CoRevealStreak, which reads it back after its wait.
  block->info.detailType = +kind;
  // Not awaited, so several specials can be on their way at the same time.
  CoRevealStreak(block, startPos);
}

Routine StartBoosters::CoRevealStreak(Ref<BlockHandler> block, Vec3 startPos) {
  BlockAnimation::BonusTime(&Object(), startPos, block->Object().WorldPosition(), 0.5f);
  co_await Seconds(0.35f);
  if (!block) co_return;
  ctrl_->PlaceSpecial(block, BlockItem(block->info.detailType));
  ctrl_->grid->SetBlockState(ctrl_->Level().stage, false);
}

// ---- after a continue ----

// One more kind with each continue, from the fourth on two of each.
void StartBoosters::SetRetryReward(int retryCount) {
  // With three slots, a count of 1 gives 1, 0, 0 and a count of 3 gives 1, 1, 1. From 4 on, and
  // for a negative count, it is 2, 2, 2. Zero gives nothing.
  retryReward_.fill(0);
  const bool isMany = retryCount < 0 || retryCount > static_cast<int>(retryReward_.size());
  for (std::size_t slot = 0; slot < retryReward_.size(); ++slot)
    if (isMany || static_cast<int>(slot) < retryCount) retryReward_[slot] = isMany ? 2 : 1;
}

void StartBoosters::QueueRetryReward() {
  chains_ = {};
  chains_.AddBoosterChain(
      {[this] { return CoChangeContinueBooster(); }, [this] { return !GetValidChangeBlock().empty(); }});
}

// Goes slot by slot, with both specials of a slot before the next one, and draws a new block for
// each.
Routine StartBoosters::CoChangeContinueBooster() {
  co_await Seconds(ZadiVarerConstant::Instance().timing.boosterFirstDelay);
  for (std::size_t slot = 0; slot < retryReward_.size(); ++slot)
    for (int i = 0; i < retryReward_[slot]; ++i) {
      const Ref<BlockHandler> block = Draw(GetValidChangeBlock());
      if (!block) co_return;
      co_await CoPlace(block, KindOfBooster(slot));
    }
}
