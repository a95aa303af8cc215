#include "puzzle/control/Blasts.h"

#include <algorithm>
#include <cmath>

#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/BoardShake.h"
#include "puzzle/control/DoomedBlocks.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/ObstacleRules.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"

namespace {

bool Contains(const BlockList& list, const Ref<BlockHandler>& block) {
  return std::ranges::find(list, block) != list.end();
}

// ---- one blast ----

// When each block goes, in seconds from the blast's start.
struct Schedule {
  float start = 0;    // of the nearest
  float perCell = 0;  // for each cell of distance
  float end = 0;      // when the blast is over
};

Schedule ScheduleOf(const BlockInfo& source, UseItem item) {
  if (item == UseItem::DRILL) return {0.5f, 0, 1};
  if (item != UseItem::NONE) return {0.06f, 0.05f, 0.6f};
  if (!source.Is(BlockType::ITEM)) return {};
  switch (BlockItem(source.detailType)) {
    case BlockItem::COL:
    case BlockItem::ROW:
    case BlockItem::COLROW: return {0.06f, 0.05f, 0.6f};
    case BlockItem::BIGCOLROW: return {1.06f, 0.05f, 1.6f};
    case BlockItem::BOMB: return {0.2f};
    case BlockItem::BIGBOMB: return {2.06f};
    case BlockItem::BIGPOP: return {2, 0.05f};
    default: return {};
  }
}

// How far a blast runs before it reaches a cell. Boosters run through the whole window: from the top, or from the left.
int BlastDistance(const BlockGrid& grid, Point cell, Point source, const BlockInfo& info, UseItem item) {
  if (item == UseItem::DRILL) return 0;
  if (item == UseItem::COL) return grid.currentPositionY + 5 - cell.y;
  if (item == UseItem::ROW) return cell.x - grid.currentPositionX + 4;
  const Point way = cell - source;
  if (info.Is(BlockItem::BIGPOP)) return std::abs(way.x) + std::abs(way.y);
  return std::abs(way.x + way.y);
}

// The blocks that the blast destroys. A large piece is hit once, however many of its cells are reached.
BlockList CollectTargets(PuzzleCtrl& ctrl, const BlockList& blast, DoomedBlocks& doomed) {
  using enum BlockBlocker;
  BlockList targets;
  for (Ref<BlockHandler> block : blast) {
    const bool isCaged = ctrl.grid->IsCaged(block->point);
    if (!isCaged && !ctrl.grid->IsExtantBlock(block)) continue;
    const BlockInfo info = block->info;
    if (!isCaged && info.Is(BlockType::ITEM)) {
      ctrl.DestroyBlock(block, true, BlockColor::RANDOM);
      continue;
    }
    if (!isCaged && !info.Is(ACORNNEIGHBOR)) block = ctrl.grid->MainBlock(block);  // an acorn tree feels each cell
    if (!block) continue;
    const bool isOnce = IsHitOnce(block->info) || (info.Is(JAM) && info.blockLife > 0);
    if (!isCaged && isOnce && Contains(targets, block)) continue;
    if (!isCaged && info.Is(JAM) && info.blockLife > 0) block->SetRandomColor(false);
    targets.push_back(block);

    if (info.blockLife < 1 && (isCaged || (!isOnce && !Lasts(info)))) doomed.Add(block);
  }
  return targets;
}

// The blocks go together, with the obstacles beside them, when the last beam has reached its own.
Routine CoPopCrash(PuzzleCtrl& ctrl, BlockInfo source, Vec3 place, BlockList targets) {
  const float crushTime = GatherTime(targets.size());
  BlockAnimation::CubeStateCrash(place, crushTime, BlockColor(source.blockColor));
  for (std::size_t i = 0; i < targets.size(); ++i)
    BlockAnimation::CubeBeam(place, InFront(targets[i]), gatherStep * static_cast<float>(i), crushTime);
  if (targets.empty()) co_return;
  co_await Seconds(crushTime);

  std::erase_if(targets, [](const Ref<BlockHandler>& block) { return !block; });  // another blast was faster
  std::ranges::copy(ctrl.grid->GetMatchSide(targets), std::back_inserter(targets));
  CrushGroup(ctrl, targets, BlockColor(source.blockColor));
}

// The hand feels a bomb when it bursts, and other specials when they set off.
Routine CoVibrate(PuzzleCtrl&, BlockInfo source, float burst) {
  if (!source.Is(BlockType::ITEM)) co_return;
  const bool isBomb = source.Is(BlockItem::BOMB) || source.Is(BlockItem::BIGBOMB);
  if (isBomb) co_await Seconds(burst);
  ZDSoundHelper::Vibrate(isBomb ? thumpOfBomb : tickOfSpecial);
}

// Destroys each block when the blast reaches it. The first one is the blast's source, which goes at once.
Routine CoItemMatchCrash(PuzzleCtrl& ctrl, BlockList matchBlocks, UseItem item) {
  if (matchBlocks.empty() || !ctrl.grid->IsExtantBlock(matchBlocks.front())) co_return;
  const Point center = matchBlocks.front()->point;
  const Vec3 place = InFront(matchBlocks.front());
  BlockInfo source;  // that of a special, unless a booster is at work
  if (item == UseItem::NONE) source = matchBlocks.front()->info;

  DoomedBlocks doomed;
  const BlockList targets = CollectTargets(ctrl, matchBlocks, doomed);
  const Schedule schedule = ScheduleOf(source, item);
  if (source.Is(BlockType::ITEM)) PuzzleCtrlEventHandler::Current().onBlast(BlockItem(source.detailType));
  CoVibrate(ctrl, source, schedule.start);
  if (source.Is(BlockItem::POP)) {
    co_await CoPopCrash(ctrl, source, place, targets);
    co_return;
  }
  if (source.Is(BlockItem::BIGBOMB)) ctrl.shake->CoShake(schedule.start);
  if (source.Is(BlockItem::BIGPOP)) BlockAnimation::CubeDoubleCrash(place);

  std::vector<std::pair<float, Ref<BlockHandler>>> due;
  for (const Ref<BlockHandler>& target : targets) {
    const int distance = BlastDistance(*ctrl.grid, target->point, center, source, item);
    due.emplace_back(schedule.start + schedule.perCell * static_cast<float>(distance), target);
  }
  std::ranges::stable_sort(due, {}, [](const auto& entry) { return entry.first; });

  const double begin = World::Current().clock.GameSeconds();
  const auto left = [begin](float time) {
    return time - static_cast<float>(World::Current().clock.GameSeconds() - begin);
  };
  constexpr float rounding = 1e-4f;
  for (const auto& [time, target] : due) {
    if (left(time) > rounding) co_await Seconds(left(time));
    ctrl.DestroyBlock(target, true, BlockColor::RANDOM);
  }
  if (left(schedule.end) > rounding) co_await Seconds(left(schedule.end));
}

// ---- one after the other ----

// Those that shake the whole board let the next one wait until they are over.
bool IsHeavy(const BlockInfo& info) {
  return info.Is(BlockItem::BIGPOP) || info.Is(BlockItem::BIGCOLROW) || info.Is(BlockItem::BIGBOMB);
}
bool IsPlainSpecial(const BlockInfo& info) { return info.Is(BlockType::ITEM) && info.detailType <= +BlockItem::POP; }

void ShowBooster(PuzzleCtrl& ctrl, UseItem item, Vec3 position) {
  const Vec3 place = position + Vec3{0, 0, -10};
  if (item == UseItem::DRILL) {
    BlockAnimation::DrillCrash(place);
    ctrl.shake->CoShake(ZadiVarerConstant::Instance().timing.crushAnimationDuration);
    return;
  }
  // Barrel and cart roll through the whole window, wherever they were called, as far as the blast is.
  const BlockGrid& grid = *ctrl.grid;
  const Point halfway{grid.currentPositionX, grid.currentPositionY + 1};
  const Vec3 middle = grid.Object().WorldPlacement().Apply(Coordinate::PuzzleToWorld(halfway));
  if (item == UseItem::COL)
    BlockAnimation::RocketCrash({place.x, middle.y, place.z}, BlockItem::COL, true);
  else
    BlockAnimation::RocketCrash({middle.x, place.y, place.z}, BlockItem::ROW, true);
}

}  // namespace

void CrushGroup(PuzzleCtrl& ctrl, const BlockList& group, BlockColor color) {
  for (const Ref<BlockHandler>& block : group) {
    if (!block) continue;
    const bool isOpen = !ctrl.grid->IsCaged(block->point);
    if (isOpen && block->info.Is(BlockBlocker::BROOCH) && !block->SetBroochColor(color)) continue;
    if (isOpen && block->info.Is(BlockBlocker::JAM)) block->info.blockColor = +color;
    ctrl.DestroyBlock(block, true, color);
  }
}

// Wave by wave: specials that a blast reaches go off in the next one. A booster serves for the first wave.
Routine CoNormalItemMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock, UseItem item) {
  const Ref<BlockGrid> grid = ctrl.grid;
  if (!grid->IsExtantBlock(touchBlock)) co_return;
  std::vector<Routine> blasts;
  for (BlockList wave{touchBlock}, reached; !wave.empty(); wave = std::exchange(reached, {})) {
    for (const Ref<BlockHandler>& source : wave) {
      if (!grid->IsExtantBlock(source)) continue;
      const BlockInfo info = source->info;
      BlockList blast;
      for (const Ref<BlockHandler>& block :
           item == UseItem::NONE ? grid->GetItemMatchBlock(source) : grid->GetUseItemMatchBlock(source, item)) {
        const bool isSource = block == source && item == UseItem::NONE;
        if (isSource || grid->IsCaged(block->point))
          blast.push_back(block);
        else if (!block->info.Is(BlockType::ITEM)) {
          if (!Contains(blast, block)) blast.push_back(block);
        } else if (!Contains(reached, block) && (item != UseItem::NONE || !Contains(wave, block))) {
          reached.push_back(block);
        }
      }
      if (item != UseItem::NONE) ShowBooster(ctrl, item, source->Object().WorldPosition());
      if (item == UseItem::COL || item == UseItem::ROW) co_await Seconds(0.5f);
      if (item == UseItem::DRILL && IsPlainSpecial(info)) co_await Seconds(0.3f);

      Routine crash = CoItemMatchCrash(ctrl, std::move(blast), item);
      if (item == UseItem::DRILL || info.Is(BlockItem::POP) || IsHeavy(info))
        co_await crash;
      else
        blasts.push_back(crash);
    }
    item = UseItem::NONE;
    if (!reached.empty()) co_await Seconds(0.2f);
  }
  for (Routine& blast : blasts) co_await blast;
}

Routine CoFireAll(PuzzleCtrl& ctrl, BlockList specials) {
  // What came out of a cage has not become one.
  std::erase_if(specials, [](const Ref<BlockHandler>& block) { return !block || !block->info.Is(BlockType::ITEM); });
  if (specials.size() > 2) std::shuffle(specials.begin(), specials.end() - 1, World::Current().random);
  std::vector<Routine> blasts;
  for (const Ref<BlockHandler>& special : specials) {
    blasts.push_back(CoNormalItemMatch(ctrl, special, UseItem::NONE));
    if (special) co_await Seconds(0.2f);
  }
  for (Routine& blast : blasts) co_await blast;
}
