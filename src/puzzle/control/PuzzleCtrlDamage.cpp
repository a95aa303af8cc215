// The one place where a hit takes effect: what it does to each kind of block, and to the layer of its cell.

#include <algorithm>
#include <array>

#include "foundation/Guard.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/BlockScore.h"
#include "puzzle/views/BubbleMakerHandler.h"
#include "puzzle/views/ColorSlots.h"
#include "puzzle/views/CupsHandler.h"
#include "puzzle/views/LayerHandler.h"
#include "puzzle/views/PuzzleMission.h"
#include "puzzle/views/PuzzleProgress.h"
#include "rewards/CollectionSystem.h"

using enum BlockBlocker;

// A kind that does not simply wear down.
struct PuzzleCtrl::HitRule {
  BlockType type;
  // Compared only together with the type, so a sinker and an obstacle may share a number.
  int detail;
  // The result tells DestroyBlock whether the hit goes on to the layer of the cell.
  bool (PuzzleCtrl::*hit)(const Ref<BlockHandler>& block, BlockColor rootColor);
};

// Gives null for a kind without an entry, and DestroyBlock then uses HitCommon. The table is
// static, so the pointer stays good after the call.
const PuzzleCtrl::HitRule* PuzzleCtrl::RuleOf(const BlockInfo& info) {
  static constexpr auto blocker = [](BlockBlocker kind, auto hit) { return HitRule{BlockType::BLOCKER, +kind, hit}; };
  // A kind needs an entry only if HitCommon does not suit it. STRAWBERRYCLOSE has one so that a
  // hit neither wears it down nor reaches its layer.
  static constexpr std::array rules{
      HitRule{BlockType::SINKER, +BlockSinker::BIGSINKER, &PuzzleCtrl::HitBigSinker},
      blocker(STRAWBERRYCLOSE, &PuzzleCtrl::HitNothing),
      blocker(ACORNNEIGHBOR, &PuzzleCtrl::HitMainBlock),
      blocker(COLORPOTIONNEIGHBOR, &PuzzleCtrl::HitMainBlock),
      blocker(HIVENEIGHBOR, &PuzzleCtrl::HitMainBlock),
      blocker(MUSHROOMNEIGHBOR, &PuzzleCtrl::HitMainBlock),
      blocker(ACORN, &PuzzleCtrl::HitCups),
      blocker(COLORPOTION, &PuzzleCtrl::HitCups),
      blocker(HIVE, &PuzzleCtrl::HitHive),
      blocker(BROOCH, &PuzzleCtrl::HitBrooch),
      blocker(MUSHROOM, &PuzzleCtrl::HitMushroom),
      blocker(RAFFLESIA, &PuzzleCtrl::HitRafflesia),
      blocker(CRYSTAL, &PuzzleCtrl::HitCrystal),
      blocker(LAMP, &PuzzleCtrl::HitLamp),
      blocker(MARVANE, &PuzzleCtrl::HitMarvane),
      blocker(BALLOON, &PuzzleCtrl::HitBalloon),
      blocker(BUTTERFLY, &PuzzleCtrl::HitButterfly),
      blocker(BUBBLEMAKER, &PuzzleCtrl::HitBubbleMaker),
      blocker(BATH, &PuzzleCtrl::HitBath),
  };
  const auto rule = std::ranges::find_if(
      rules, [&](const HitRule& rule) { return info.Is(rule.type) && info.detailType == rule.detail; });
  return rule == rules.end() ? nullptr : &*rule;
}

// ---- a hit ----

void PuzzleCtrl::DestroyBlock(Ref<BlockHandler> destroyBlock, bool isAnimation, BlockColor rootColor) try {
  if (!destroyBlock) return;
  // Copied because the hit may remove the block or turn it into something else. A lamp that
  // becomes a special here still counts as an obstacle in DestroyLayer, so a bubble over it stays.
  const BlockInfo before = destroyBlock->info;
  const Point cell = destroyBlock->point;
  CountForWeekday(before);

  bool reachesLayer = true;
  // A cage takes the hit in place of the block: the rule is passed over, reachesLayer stays true,
  // and DestroyLayer wears the cage down.
  if (!IsCaged(cell)) {
    // Shown before the rule runs, while the block still is what was hit.
    if (isAnimation) CrushAnimation(destroyBlock);
    if (before.Is(BlockType::BLOCKER)) PuzzleCtrlEventHandler::onCrashBlocker(BlockBlocker(before.detailType));
    const HitRule* rule = RuleOf(before);
    reachesLayer = rule ? (this->*rule->hit)(destroyBlock, rootColor) : HitCommon(destroyBlock, rootColor);
  }
  // The rule may have removed the block, so it is tested again.
  if (destroyBlock) destroyBlock->status = BlockStatus::NONE;
  if (reachesLayer) DestroyLayer(cell, before);
}
FAILS_WITH()

// A bubble bursts with what is in it, but not with obstacles.
static bool BurstsBubble(const BlockInfo& info) {
  // Both are block types of their own, so the test for BLOCKER below would let them burst a
  // bubble.
  if (info.Is(BlockType::WATER) || info.Is(BlockType::EMPTYWATER)) return false;
  return !info.Is(BlockType::BLOCKER) || info.Is(CHAMELEON);
}

void PuzzleCtrl::DestroyLayer(Point cell, const BlockInfo& info) {
  const Ref<LayerHandler> layer = grid->Layers()[cell];
  if (!layer) return;
  LayerInfo& record = layer->info;
  // Only a cage, or a bubble whose content bursts it, gets past this line; a hit leaves other
  // layers as they are.
  if (!IsCaged(cell) && !(record.layerType == LayerType::BUBBLE && BurstsBubble(info))) return;

  BlockAnimation::Crash(record, InFront(layer));
  // A layer with layerLife 1 takes two hits: the first lowers it to 0 and the second scores,
  // counts for the goals and clears the type.
  if (record.layerLife >= 1) {
    --record.layerLife;
  } else {
    // Score and goals read the record, so they come before its type is cleared.
    AddScore(BlockScore::GetLayerScore(record));
    for (const Goal& goal : goals_)
      if (goal->missionInfo.missionType == MissionType::LAYER)
        goal->UpdateMission(record, layer->Object().WorldPosition(), {}, 0, 1);
    record.layerType = +LayerType::NONE;
  }
  grid->CreateLayer(cell, record, false);
}

// Obstacles that go together, when all is destroyed that a tap or a blast takes.
void PuzzleCtrl::SetAfterProcessing() try {
  // Once a butterfly goal is met, the chests leave the board. They go through DestroyBlock like
  // other hits, so a caged one only has its cage worn down.
  for (const Goal& goal : goals_) {
    if (!goal->IsSuccess() || !goal->IsButterflyMission()) continue;
    for (const Ref<BlockHandler>& butterfly : grid->GetButterfly()) {
      // Must be set before the hit: HitButterfly removes a chest only in this state, and otherwise
      // treats the hit as one more butterfly asked for.
      butterfly->butterflyStatus = ButterflyStatus::DESTROY;
      DestroyBlock(butterfly, true, BlockColor::RANDOM);
    }
  }
  // A blanket goes as a whole, once no piece has a life left. Pieces that are already gone do not
  // hold it back, and returning true also drops it from the grid's list.
  std::erase_if(grid->Marvanes(), [this](const BlockList& blanket) {
    if (std::ranges::any_of(blanket, [](const auto& piece) { return piece && piece->info.blockLife >= 1; }))
      return false;
    for (const Ref<BlockHandler>& piece : blanket) {
      if (!piece) continue;
      BlockAnimation::MarvaneCrash(InFront(piece));
      Remove(piece);
    }
    return true;
  });
}
FAILS_WITH()

// ---- what most kinds do ----

// Takes one life. False when none was left.
bool PuzzleCtrl::WearDown(const Ref<BlockHandler>& block) {
  // A block with blockLife 2 gives true twice, going to 1 and then 0, and false on the third hit.
  // So a life of 0 means that the next hit is the last, and the caller must do the removing.
  BlockInfo& info = block->info;
  if (info.blockLife <= 0) return false;
  --info.blockLife;
  // A jam without a colour gets one as it reaches its last state, before Rebuild makes the block
  // anew from its info.
  if (info.Is(JAM) && info.blockLife == 0 && info.blockColor == BlockColor::RANDOM) block->SetRandomColor(false);
  Rebuild(block);
  // It was hit in this turn, so it does not recover in it.
  block->flytrapStatus = FlytrapStatus::CHANGE;
  block->crystalStatus = CrystalStatus::CHANGE;
  return true;
}

// Serves the kinds that have no entry in the table, and the last hit on a rafflesia. Points and
// goals come only with the hit that removes the block; the layer is reached either way.
bool PuzzleCtrl::HitCommon(const Ref<BlockHandler>& block, BlockColor) {
  if (WearDown(block)) return true;
  // Copied because the kind is still asked for after Remove.
  const BlockInfo info = block->info;
  AddScore(BlockScore::GetScore(info));
  CountGoals(info, block->Object().WorldPosition(), {}, info.Is(BlockType::SINKER) ? 0.86f : 1);
  Remove(block);
  if (info.Is(CLOUD)) ++cloudCount_;
  if (info.Is(BlockType::WATER) || info.Is(BlockType::EMPTYWATER)) {
    // The two kinds send the water opposite ways, and the direction is set before SetWater is
    // called.
    SetDirection(info.Is(BlockType::WATER) ? DirectionType::UP : DirectionType::DOWN, 1);
    SetWater(false);
  }
  return true;
}

// ---- what the others do ----

bool PuzzleCtrl::HitNothing(const Ref<BlockHandler>&, BlockColor) { return false; }

// The main block gets a full hit of its own, with its own cage check and layer; returning true
// then lets the hit reach the layer of this part too. Each part that is hit passes one on, so
// hitting two parts of a piece strikes it twice.
bool PuzzleCtrl::HitMainBlock(const Ref<BlockHandler>& block, BlockColor rootColor) {
  DestroyBlock(MainBlock(block), true, rootColor);
  return true;
}

// Each hit takes a thing off the tray.
bool PuzzleCtrl::HitCups(const Ref<BlockHandler>& block, BlockColor) {
  // Points and goals come with each hit, before the life is taken, while the thing that flies off
  // is still the last on the tray. A tray with blockLife 3 gives four: three hits wear it down to
  // 0 and the fourth removes it.
  AddScore(BlockScore::GetScore(block->info));
  CountGoals(block->info, block->Child<CupsHandler>()->GetLast()->WorldPosition());
  if (!WearDown(block)) RemoveLarge(block);
  return true;
}

bool PuzzleCtrl::HitBigSinker(const Ref<BlockHandler>& block, BlockColor) {
  AddScore(BlockScore::GetScore(block->info));
  // The offset of half a cell each way leads from the main cell to the middle of the two by two
  // piece.
  CountGoals(block->info, block->Object().WorldPosition(), {Coordinate::sizeX / 2, Coordinate::size / 2, 0}, 1.64f);
  RemoveLarge(block);
  return true;
}

bool PuzzleCtrl::HitHive(const Ref<BlockHandler>& block, BlockColor) {
  // Unlike a tray, a hive gives points and counts for goals only with its last hit.
  if (WearDown(block)) return true;
  AddScore(BlockScore::GetScore(block->info));
  CountGoals(block->info, block->Object().WorldPosition(), {Coordinate::size / 2, Coordinate::size / 2, 0}, 2);
  RemoveLarge(block);
  return true;
}

// It goes when its last gem is in.
bool PuzzleCtrl::HitBrooch(const Ref<BlockHandler>& block, BlockColor) {
  // Both ways out return false, so a hit on a brooch does not reach the layer of its cell, even
  // when the brooch goes.
  if (!block->IsDestroyBrooch()) return false;
  AddScore(BlockScore::GetScore(block->info));
  CountGoals(block->info, block->Object().WorldPosition());
  Remove(block);
  return false;
}

// A hit without a colour takes any bottle. It scores also when that bottle is gone.
bool PuzzleCtrl::HitMushroom(const Ref<BlockHandler>& block, BlockColor rootColor) {
  const Ref<MushroomHandler> house = block->Child<MushroomHandler>();
  const BlockColor color = rootColor == BlockColor::RANDOM ? house->GetRandomColor() : rootColor;
  AddScore(BlockScore::GetScore(block->info));
  // False here means that no bottle of this colour was taken: no goal counts, and the layer is
  // spared as well.
  if (!block->SetMushroomColor(color)) return false;

  const Vec3 bottle = house->GetCrushObject(color)->WorldPosition();
  // The goals are given the block's info, so it must carry the colour of the bottle that was
  // taken.
  block->info.blockColor = +color;
  CountGoals(block->info, bottle);
  BlockAnimation::MushroomCrash(bottle + Vec3{0, 0, -5}, color);
  if (block->IsDestroyMushroom()) {
    BlockAnimation::MushroomHouseCrash(InFront(block));
    RemoveLarge(block);
  } else {
    block->StartShakeAnimation();
  }
  return true;
}

bool PuzzleCtrl::HitRafflesia(const Ref<BlockHandler>& block, BlockColor rootColor) {
  // HitCommon scores the last hit itself, so it is called before the points below. With blockLife
  // 2, three hits score once each.
  if (block->info.blockLife <= 0) return HitCommon(block, rootColor);
  AddScore(BlockScore::GetScore(block->info));
  return WearDown(block);
}

bool PuzzleCtrl::HitCrystal(const Ref<BlockHandler>& block, BlockColor) {
  if (WearDown(block)) return true;
  // The last hit counts for the goals but adds no points.
  CountGoals(block->info, block->Object().WorldPosition());
  Remove(block);
  return true;
}

// The last hit lets a special out.
bool PuzzleCtrl::HitLamp(const Ref<BlockHandler>& block, BlockColor) {
  if (WearDown(block)) return true;
  // The upper end of Range is left out, so the 1 is added to let POP be drawn too.
  const int kind = World::Current().random.Range(+BlockItem::COL, +BlockItem::POP + 1);
  block->info = BlockInfo(+BlockType::ITEM, kind, 0, +BlockColor::RANDOM);
  // A POP needs a real colour before Rebuild; the other kinds keep RANDOM.
  if (kind == BlockItem::POP) block->SetRandomColor(false);
  Rebuild(block);
  return true;
}

// A worn piece of a picture blanket waits for the others.
bool PuzzleCtrl::HitMarvane(const Ref<BlockHandler>& block, BlockColor) {
  // Each life taken counts for the goals, so a piece with blockLife 2 counts twice. Later hits
  // change nothing on it; SetAfterProcessing removes it with its blanket.
  if (WearDown(block)) CountGoals(block->info, block->Object().WorldPosition());
  return true;
}

// Gives the unmet goals that ask for this very obstacle, in a list of its own that stays as it is
// while the caller updates them.
std::vector<PuzzleCtrl::Goal> PuzzleCtrl::OpenGoals(BlockBlocker kind) const {
  std::vector<Goal> open;
  std::ranges::copy_if(goals_, std::back_inserter(open), [kind](const Goal& goal) {
    const MissionInfo& info = goal->missionInfo;
    return info.missionType == MissionType::BLOCK && info.type == BlockType::BLOCKER && info.detailType == kind &&
           !goal->IsSuccess();
  });
  return open;
}

// Baskets and chests stay and give one thing for each hit, as long as somebody wants it.
bool PuzzleCtrl::HitBalloon(const Ref<BlockHandler>& block, BlockColor) {
  // With no open goal the hit gives neither points nor a balloon. The goal gets a fresh record
  // with no life or colour, not that of the basket.
  for (const Goal& goal : OpenGoals(BALLOON)) {
    AddScore(BlockScore::GetScore(block->info));
    goal->UpdateMission(BlockInfo(+BlockType::BLOCKER, +BALLOON, 0, 0), block->Object().WorldPosition(), {0, 0.55f, 0},
                        0.767f, 0.88f);
  }
  return true;
}

bool PuzzleCtrl::HitButterfly(const Ref<BlockHandler>& block, BlockColor) {
  const Vec3 place = block->Object().WorldPosition();
  // SetAfterProcessing sets this state once the goal is met; until then the chest survives its
  // hits.
  if (block->butterflyStatus == ButterflyStatus::DESTROY) {
    BlockAnimation::ButterflyChestCrash(place);
    Remove(block);
    return true;
  }
  for (const Goal& goal : OpenGoals(BUTTERFLY))
    goal->UpdateMission(BlockInfo(+BlockType::BLOCKER, +BUTTERFLY, 0, 0), place, {0, Coordinate::sizeY / 1.5f, 0}, 0,
                        1);
  return true;
}

// It blows one bubble for each hit, and shuts for good when the board holds as many as the goal needs.
bool PuzzleCtrl::HitBubbleMaker(const Ref<BlockHandler>& block, BlockColor) {
  const auto wanting = std::ranges::find_if(goals_, [](const Goal& goal) {
    return goal->missionInfo.missionType == MissionType::LAYER && goal->missionInfo.type == LayerType::BUBBLE;
  });
  // Only the first bubble goal is looked at. Without one, nothing is wanted, no bubble is blown
  // and the makers disappear at the first hit.
  const int wanted = wanting == goals_.end() ? 0 : (*wanting)->count;
  int bubbles = grid->GetBubbleCount();
  const LayerList targets = wanted > bubbles ? grid->GetTargetPotionBubbles() : LayerList();
  if (!targets.empty()) {
    const int drawn = World::Current().random.Range(0, static_cast<int>(targets.size()));
    targets[static_cast<std::size_t>(drawn)]->PlayBubblePotion(block->Object().WorldPosition());
    block->Child<BubbleMakerHandler>()->Play({});
    // Counted by hand, so that the test below includes the bubble just blown. With 10 wanted and 9
    // on the board, this hit blows the tenth and shuts the makers.
    ++bubbles;
  }
  if (wanted <= bubbles) grid->DisappearBubbleMaker();
  return true;
}

// It spills bubbles over the cells around it, and the goal grows by them.
bool PuzzleCtrl::HitBath(const Ref<BlockHandler>& block, BlockColor) {
  const LayerList targets = grid->GetTargetBathBubbles(block->point);
  // All bubbles start from the place of the first target. With no targets the loop does not run,
  // so front() is not asked of an empty list.
  for (const Ref<LayerHandler>& layer : targets) layer->PlayBath(targets.front()->Object().WorldPosition(), 0.3f);
  for (const Goal& goal : goals_)
    if (goal->missionInfo.missionType == MissionType::LAYER) goal->IncreaseBubbleMission(grid->GetBubbleCount());
  CountGoals(block->info, block->Object().WorldPosition());
  Remove(block);
  return true;
}

// ---- tools ----

void PuzzleCtrl::Rebuild(const Ref<BlockHandler>& block) {
  // The block is made anew from its own info at its own point, so callers change the info first
  // and then call this.
  grid->CreateBlock(&Object(), block->point, block->info, currentRate_, false, false);
}

void PuzzleCtrl::Remove(const Ref<BlockHandler>& block) { grid->BlockDestroy(block->point); }

void PuzzleCtrl::RemoveLarge(const Ref<BlockHandler>& block) {
  // The block must be the main one, at the lowest x and y: from (3, 4) the cells are (3, 4), (4,
  // 4), (4, 5) and (3, 5). The point is copied first, because the first cell cleared is that of
  // the block itself.
  const auto [x, y] = block->point;
  for (const Point cell : {Point{x, y}, Point{x + 1, y}, Point{x + 1, y + 1}, Point{x, y + 1}})
    grid->BlockDestroy(cell);
}

// The block itself, or the main one of the large piece that it belongs to.
Ref<BlockHandler> PuzzleCtrl::MainBlock(const Ref<BlockHandler>& block) const {
  // Each kind that the table sends to HitMainBlock must stand here as well. Otherwise its part
  // would be returned as its own main block, and DestroyBlock and HitMainBlock would call each
  // other without end.
  for (const auto& [part, main] : {std::pair{ACORNNEIGHBOR, ACORN},
                                   {COLORPOTIONNEIGHBOR, COLORPOTION},
                                   {HIVENEIGHBOR, HIVE},
                                   {MUSHROOMNEIGHBOR, MUSHROOM}})
    if (block->info.Is(part)) return grid->GetTwoByTwoRoot(block->point, BlockType::BLOCKER, +main);
  return block;
}

bool PuzzleCtrl::IsCaged(Point cell) const {
  // A cell without a layer is not caged.
  const Ref<LayerHandler> layer = grid->Layers()[cell];
  return layer && (layer->info.layerType == LayerType::CAGE || layer->info.layerType == LayerType::CAGEAROUND);
}

// Monday asks for blue blocks, Tuesday for line specials, Thursday for bombs.
void PuzzleCtrl::CountForWeekday(const BlockInfo& info) {
  // Called before the cage check, so it counts hits and not removals: a caged block counts, and
  // one with several lives counts each time. Blue is asked of the colour alone, whatever the
  // block's type.
  const int day = CollectionSystem::GetDayOfWeek();
  const bool counts = (day == 1 && info.blockColor == BlockColor::BLUE) ||
                      (day == 2 && (info.Is(BlockItem::COL) || info.Is(BlockItem::ROW))) ||
                      (day == 4 && info.Is(BlockItem::BOMB));
  if (counts) ++collectMissionCount;
}

void PuzzleCtrl::AddScore(int points) {
  scoreInfo_.score += points;
  scoreProgress->SetProgress(scoreInfo_);
}

// Compares only the type of mission; the goal gets the info and has to tell from it whether the
// block is its own. Callers that remove the block call this first, while its position can still be
// read.
void PuzzleCtrl::CountGoals(const BlockInfo& info, Vec3 start, Vec3 offset, float size) {
  for (const Goal& goal : goals_)
    if (goal->missionInfo.missionType == MissionType::BLOCK) goal->UpdateMission(info, start, offset, 0, size);
}
