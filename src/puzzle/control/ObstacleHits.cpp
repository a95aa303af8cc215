/*
 * Decides what a hit does to a block and what is shown of it, through a table searched by type and
 * detail. HitRule::Of gives the row of a kind, or the common rule when it has none. The common way
 * takes a life while there is one, and otherwise scores, counts for the goals and clears the cell.
 * Neighbour cells of large pieces pass the hit on to their main block. What must wait for the
 * whole tap or blast is left to DestroyFinishedObstacles, which the status and lives set here
 * steer.
 */
#include "puzzle/control/ObstacleHits.h"

#include <algorithm>
#include <array>

#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/control/WaterLevel.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/views/BalloonHandler.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/BlockScore.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/BubbleMakerHandler.h"
#include "puzzle/views/ButterflyChestHandler.h"
#include "puzzle/views/ColorSlots.h"
#include "puzzle/views/CupsHandler.h"
#include "puzzle/views/LayerHandler.h"

// A new kind of obstacle is a row in the table at the end, and a function where it does what no other does.

namespace {

using enum BlockBlocker;

// ---- tools ----

// Takes one life. False when none was left.
bool WearDown(const Hit& hit) {
  BlockInfo& info = hit.block->info;
  // A block with blockLife 2 takes three hits: the first two leave 1 and 0 and return true, the
  // third returns false, and callers such as HitCommon then remove the block.
  if (info.blockLife <= 0) return false;
  --info.blockLife;
  if (info.Is(JAM) && info.blockLife == 0 && info.blockColor == BlockColor::RANDOM) hit.block->SetRandomColor(false);
  hit.ctrl.Rebuild(hit.block);
  // It was hit in this turn, so it does not recover in it.
  hit.block->flytrapStatus = FlytrapStatus::CHANGE;
  hit.block->crystalStatus = CrystalStatus::CHANGE;
  return true;
}

void AddScore(const Hit& hit) { hit.ctrl.AddScore(BlockScore::GetScore(hit.block->info)); }

void CountGoals(const Hit& hit, Vec3 offset = {}, float size = 1) {
  hit.ctrl.goals.Count(hit.block->info, hit.block->Object().WorldPosition(), offset, size);
}

void Remove(const Hit& hit) { hit.ctrl.grid->BlockDestroy(hit.block->point); }

void RemoveLarge(const Hit& hit) {
  const auto [x, y] = hit.block->point;
  // The block's point is the corner with the lowest x and y: (3, 4) clears (3, 4), (4, 4), (4, 5)
  // and (3, 5).
  for (const Point cell : {Point{x, y}, Point{x + 1, y}, Point{x + 1, y + 1}, Point{x, y + 1}})
    hit.ctrl.grid->BlockDestroy(cell);
}

// ---- what most kinds do ----

bool HitCommon(const Hit& hit) {
  if (WearDown(hit)) return true;
  // Copied, because the kind is still asked for after Remove has taken the block off the grid.
  const BlockInfo info = hit.block->info;
  AddScore(hit);
  CountGoals(hit, {}, info.Is(BlockType::SINKER) ? 0.86f : 1);
  Remove(hit);
  // GrowCloud lets a new cloud grow only while this count is below one.
  if (info.Is(CLOUD)) ++hit.ctrl.cloudCount;
  if (info.Is(BlockType::WATER)) hit.ctrl.water->Rise();
  if (info.Is(BlockType::EMPTYWATER)) hit.ctrl.water->Sink();
  return true;
}

// Blocks that pop in the same frame sound as one, the next ones a little different.
void PlayPop() { BlockSound::Play(BlockType::NORMAL, World::Current().clock.Frame() % 3); }

void ShowCommon(const Hit& hit) {
  if (hit.block->info.Is(BlockType::NORMAL)) PlayPop();
  BlockAnimation::Crash(hit.block->info, hit.block->point, InFront(hit.block));
}

// ---- large pieces ----

bool HitMainBlock(const Hit& hit) {
  // The colour travels along, so a coloured strike on a neighbour cell of a mushroom house still
  // takes the bottle of that colour.
  hit.ctrl.DestroyBlock(hit.ctrl.grid->MainBlock(hit.block), true, hit.rootColor);
  return true;
}

// Each hit takes a thing off the tray.
bool HitCups(const Hit& hit) {
  AddScore(hit);
  // Counted on every hit and before WearDown rebuilds the block, so the picture starts from the
  // thing that this hit takes. With blockLife 3 there are four hits that count, and the fourth
  // also clears the cells.
  hit.ctrl.goals.Count(hit.block->info, hit.block->Child<CupsHandler>()->GetLast()->WorldPosition());
  if (!WearDown(hit)) RemoveLarge(hit);
  return true;
}

void ShowAcorn(const Hit& hit) {
  hit.block->StartShakeAnimation();
  BlockAnimation::AcornCrash(InFront(hit.block->Child<CupsHandler>()->GetLast()));
  if (hit.block->info.blockLife <= 0) BlockAnimation::MushroomHouseCrash(InFront(hit.block));
  ShowCommon(hit);
}

// A bottle that is wanted flies to its goal in one piece.
void ShowColorPotion(const Hit& hit) {
  const BlockInfo& info = hit.block->info;
  hit.block->StartShakeAnimation();
  if (!hit.ctrl.Goals().Want(info))
    BlockAnimation::CrystalCrash(InFront(hit.block->Child<CupsHandler>()->GetLast()), BlockColor(info.blockColor));
  ShowCommon(hit);
}

bool HitBigSinker(const Hit& hit) {
  AddScore(hit);
  // The picture starts half a cell along x and y from the block's own place, towards the middle of
  // the four cells.
  CountGoals(hit, {Coordinate::Now().sizeX / 2, Coordinate::Now().size / 2, 0}, 1.64f);
  RemoveLarge(hit);
  return true;
}

bool HitHive(const Hit& hit) {
  if (WearDown(hit)) return true;
  AddScore(hit);
  CountGoals(hit, {Coordinate::Now().size / 2, Coordinate::Now().size / 2, 0}, 2);
  RemoveLarge(hit);
  return true;
}

// A hit without a colour takes any bottle. It scores also when that bottle is gone.
bool HitMushroom(const Hit& hit) {
  const auto& [ctrl, block, rootColor] = hit;
  const Ref<MushroomHandler> house = block->Child<MushroomHandler>();
  const BlockColor color = rootColor == BlockColor::RANDOM ? house->GetRandomColor() : rootColor;
  AddScore(hit);
  // When the house does not accept the colour, nothing is counted or shown, and the layer of the
  // cell feels nothing either.
  if (!block->SetMushroomColor(color)) return false;

  const Vec3 bottle = house->GetCrushObject(color)->WorldPosition();
  // Count reads the colour from the block's info, so the bottle's colour has to be written there
  // first.
  block->info.blockColor = +color;
  ctrl.goals.Count(block->info, bottle);
  BlockAnimation::MushroomCrash(bottle + Vec3{0, 0, -5}, color);
  // The bottles decide when the house goes; blockLife plays no part here.
  if (block->IsDestroyMushroom()) {
    BlockAnimation::MushroomHouseCrash(InFront(block));
    RemoveLarge(hit);
  } else {
    block->StartShakeAnimation();
  }
  return true;
}

// ---- one cell ----

bool HitNothing(const Hit&) { return false; }

// It goes when its last gem is in.
bool HitBrooch(const Hit& hit) {
  // False is returned on both ways, so a hit on a brooch never reaches the layer below.
  if (!hit.block->IsDestroyBrooch()) return false;
  AddScore(hit);
  CountGoals(hit);
  Remove(hit);
  return false;
}

bool HitRafflesia(const Hit& hit) {
  // Every hit scores, but only the last counts for a goal: with blockLife 1, the first hit scores
  // and leaves 0, and the second scores and counts through HitCommon.
  if (hit.block->info.blockLife <= 0) return HitCommon(hit);
  AddScore(hit);
  return WearDown(hit);
}

bool HitCrystal(const Hit& hit) {
  // Follows the common way, but gives no score of its own.
  if (WearDown(hit)) return true;
  CountGoals(hit);
  Remove(hit);
  return true;
}

// The last hit lets a special out.
bool HitLamp(const Hit& hit) {
  if (WearDown(hit)) return true;
  // The + 1 takes POP into the draw.
  const int kind = World::Current().random.Range(+BlockItem::COL, +BlockItem::POP + 1);
  // The lamp turns into the special in place, so its cell is not emptied in between. Only POP gets
  // a colour of its own in the next step.
  hit.block->info = BlockInfo(+BlockType::ITEM, kind, 0, +BlockColor::RANDOM);
  if (kind == BlockItem::POP) hit.block->SetRandomColor(false);
  hit.ctrl.Rebuild(hit.block);
  return true;
}

// A worn piece of a picture blanket waits for the others.
bool HitMarvane(const Hit& hit) {
  // Each life taken counts for the goal. A piece at 0 counts no more and stays on the board until
  // DestroyFinishedObstacles takes the blanket as a whole.
  if (WearDown(hit)) CountGoals(hit);
  return true;
}

void ShowJam(const Hit& hit) {
  BlockInfo& info = hit.block->info;
  if (info.blockColor == BlockColor::RANDOM) {
    // The highest colour in the level's blockInfo serves as the number of colours: 4 gives a draw
    // from 1 to 4. The list must not be empty, since max needs an element.
    const int colors = std::ranges::max(hit.ctrl.Level().blockInfo, {}, &BlockInfo::blockColor).blockColor;
    info.blockColor = World::Current().random.Range(1, colors + 1);
  }
  ShowCommon(hit);
}

// It spills bubbles over the cells around it, and the goal grows by them.
bool HitBath(const Hit& hit) {
  BlockGrid& grid = *hit.ctrl.grid;
  const LayerList targets = grid.GetTargetBathBubbles(hit.block->point);
  // All bubbles start from the place of the first target. With no targets the loop does not run,
  // so front() is not asked of an empty list.
  for (const Ref<LayerHandler>& layer : targets) layer->PlayBath(targets.front()->Object().WorldPosition(), 0.3f);
  // CountBubbles only raises a goal, so a board with fewer bubbles than are still wanted changes
  // nothing.
  hit.ctrl.goals.CountBubbles(grid.GetBubbleCount());
  CountGoals(hit);
  Remove(hit);
  return true;
}

void ShowBath(const Hit& hit) {
  BlockAnimation::Crash(hit.block->info, hit.block->point, InFront(hit.block) + Vec3{0, 0, -5});
}

void ShowTeddyBear(const Hit& hit) {
  if (hit.ctrl.IsWon()) return;
  ZDSoundHelper::Play("special");
  ShowCommon(hit);
}

// ---- those that stay and give one thing for each hit, as long as somebody wants it ----

int Wanting(const Hit& hit, BlockBlocker kind) { return hit.ctrl.Goals().CountWanting(kind); }

bool HitBalloon(const Hit& hit) {
  // Scoring comes before Count, which lowers the goals: if the last wanted balloon were counted
  // first, nobody would want one any more and the score would be lost.
  for (int i = 0; i < Wanting(hit, BALLOON); ++i) AddScore(hit);
  hit.ctrl.goals.Count(BlockInfo(+BlockType::BLOCKER, +BALLOON, 0, 0), hit.block->Object().WorldPosition(),
                       {0, 0.55f, 0}, 0.88f, 0.767f);
  return true;
}

void ShowBalloon(const Hit& hit) {
  for (int i = 0; i < Wanting(hit, BALLOON); ++i) hit.block->Child<BalloonHandler>()->Play({});
  ShowCommon(hit);
}

bool HitButterfly(const Hit& hit) {
  const Vec3 place = hit.block->Object().WorldPosition();
  // DestroyFinishedObstacles sets this status once a butterfly goal is met. Until then a hit sends
  // off a butterfly and the chest stays.
  if (hit.block->butterflyStatus == ButterflyStatus::DESTROY) {
    BlockAnimation::ButterflyChestCrash(place);
    Remove(hit);
    return true;
  }
  hit.ctrl.goals.Count(BlockInfo(+BlockType::BLOCKER, +BUTTERFLY, 0, 0), place, {0, Coordinate::Now().sizeY / 1.5f, 0});
  return true;
}

void ShowButterfly(const Hit& hit) {
  for (int i = 0; i < Wanting(hit, BUTTERFLY); ++i) hit.block->Child<ButterflyChestHandler>()->Play({});
  ShowCommon(hit);
}

// It blows one bubble for each hit, and shuts for good when the board holds as many as the goal needs.
bool HitBubbleMaker(const Hit& hit) {
  BlockGrid& grid = *hit.ctrl.grid;
  const int wanted = hit.ctrl.Goals().BubblesLeft();
  int bubbles = grid.GetBubbleCount();
  // With 5 wanted and 4 on the board, one more is blown, the count becomes 5 and the makers shut
  // in this same hit. Without a free target the count stays at 4 and they remain open.
  const LayerList targets = wanted > bubbles ? grid.GetTargetPotionBubbles() : LayerList();
  if (!targets.empty()) {
    Draw(targets)->PlayBubblePotion(hit.block->Object().WorldPosition());
    hit.block->Child<BubbleMakerHandler>()->Play({});
    ++bubbles;
  }
  if (wanted <= bubbles) grid.DisappearBubbleMaker();
  return true;
}

// ---- the table ----

constexpr HitRule Blocker(BlockBlocker kind, bool (*hit)(const Hit&), void (*show)(const Hit&) = ShowCommon) {
  return {BlockType::BLOCKER, +kind, hit, show};
}

constexpr HitRule common{BlockType::NONE, 0, HitCommon, ShowCommon};
// Each pair of type and detail stands here once, so the order of the rows does not matter.
constexpr std::array rules{
    HitRule{BlockType::SINKER, +BlockSinker::BIGSINKER, HitBigSinker, ShowCommon},
    Blocker(ACORN, HitCups, ShowAcorn),
    Blocker(ACORNNEIGHBOR, HitMainBlock),
    Blocker(BALLOON, HitBalloon, ShowBalloon),
    Blocker(BATH, HitBath, ShowBath),
    Blocker(BROOCH, HitBrooch),
    Blocker(BUBBLEMAKER, HitBubbleMaker),
    Blocker(BUTTERFLY, HitButterfly, ShowButterfly),
    Blocker(COLORPOTION, HitCups, ShowColorPotion),
    Blocker(COLORPOTIONNEIGHBOR, HitMainBlock),
    Blocker(CRYSTAL, HitCrystal),
    Blocker(HIVE, HitHive),
    Blocker(HIVENEIGHBOR, HitMainBlock),
    Blocker(JAM, HitCommon, ShowJam),
    Blocker(LAMP, HitLamp),
    Blocker(MARVANE, HitMarvane),
    Blocker(MUSHROOM, HitMushroom),
    Blocker(MUSHROOMNEIGHBOR, HitMainBlock),
    Blocker(RAFFLESIA, HitRafflesia),
    Blocker(STRAWBERRYCLOSE, HitNothing),
    Blocker(TEDDYBEAR, HitCommon, ShowTeddyBear),
};

}  // namespace

const HitRule& HitRule::Of(const BlockInfo& info) {
  // Both type and detail must fit, so a sinker other than BIGSINKER falls through to the common
  // rule.
  const auto rule = std::ranges::find_if(
      rules, [&](const HitRule& rule) { return info.Is(rule.type) && info.detailType == rule.detail; });
  return rule == rules.end() ? common : *rule;
}

// ---- after a tap or a blast ----

void DestroyFinishedObstacles(PuzzleCtrl& ctrl) try {
  const bool anyButterflyGoalMet =
      std::ranges::any_of(ctrl.Goals().list, [](const Goal& goal) { return goal.IsMet() && goal.IsOf(BUTTERFLY); });
  if (anyButterflyGoalMet)
    for (const Ref<BlockHandler>& butterfly : ctrl.grid->GetButterfly()) {
      // Must be set before DestroyBlock, because HitButterfly would otherwise count another
      // butterfly and leave the chest standing.
      butterfly->butterflyStatus = ButterflyStatus::DESTROY;
      ctrl.DestroyBlock(butterfly, true, BlockColor::RANDOM);
    }
  // A blanket goes when no piece has a life left: 0, 0, 1 keeps it, 0, 0, 0 clears it, and missing
  // pieces do not hold it back. Returning true also drops it from the list, so it is not cleared
  // twice.
  std::erase_if(ctrl.grid->Marvanes(), [&ctrl](const BlockList& blanket) {
    if (std::ranges::any_of(blanket, [](const auto& piece) { return piece && piece->info.blockLife >= 1; }))
      return false;
    for (const Ref<BlockHandler>& piece : blanket) {
      if (!piece) continue;
      BlockAnimation::MarvaneCrash(InFront(piece));
      ctrl.grid->BlockDestroy(piece->point);
    }
    return true;
  });
}
FAILS_WITH()
