/*
 * Runs what a tap sets off, as routines that let the pieces fly first and destroy them afterwards.
 * CoNormalMatch crushes a small group at once and sends a larger one through
 * CoComposesNormalMatch, which leaves a special. CoComposesItemMatch first draws the neighbouring
 * specials into the tapped one, then chooses between CoExtendedMatch and the plain blast. Blocks
 * can disappear during a wait, so several references are tested again after it.
 */
#include "puzzle/control/Matches.h"

#include <algorithm>

#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/Blasts.h"
#include "puzzle/control/DoomedBlocks.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/BlockScore.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/Widget.h"

namespace {

constexpr engine::EaseShape pullBack{.amount = 2};

// ---- groups ----

// The special that a group of that many blocks becomes.
BlockItem SpecialOf(std::size_t blocks) {
  // CoNormalMatch sends groups of five or more: 5 and 6 blocks give a line, 7 and 8 a bomb, 9 and
  // more a POP.
  if (blocks >= 9) return BlockItem::POP;
  if (blocks >= 7) return BlockItem::BOMB;
  return RandomLine();
}

// A glow flies along with each block.
void SendGlow(const Ref<SceneObject>& parent, const Ref<BlockHandler>& block, Vec3 target) {
  const Ref<SceneObject> glow = Widget::Create("BlockGlow");
  glow->name = "blockGlow";
  // The glow hangs on the given parent and not on the block, and is destroyed when its own flight
  // ends.
  glow->SetParent(parent, SceneObject::Keep::Local);
  glow->SetScale(block->Object().Scale());
  glow->SetWorldPosition(block->Object().WorldPosition() + Vec3{0, 0, 1});
  MoveInWorldTo(glow, target, ZadiVarerConstant::Instance().timing.composedNormalMatchDuration)
      .Eased(Ease::InBack, pullBack)
      .OnComplete([glow] { World::Current().Destroy(*glow); });
}

// The group flies together where the player tapped, and leaves a special there.
Routine CoComposesNormalMatch(PuzzleCtrl& ctrl, BlockList matchBlocks, Ref<BlockHandler> touchBlock) {
  // Kind, colour, cell and place are noted before the wait, because the tapped block may be gone
  // when the special is built.
  const BlockItem kind = SpecialOf(matchBlocks.size());
  const int color = touchBlock->info.blockColor;
  const Point cell = touchBlock->point;
  const Vec3 target = touchBlock->Object().Position(), targetInWorld = touchBlock->Object().WorldPosition();

  constexpr Vec3 nearer{0, 0, -2};
  constexpr float flight = 0.3f;
  DoomedBlocks doomed;
  for (const Ref<BlockHandler>& block : matchBlocks) {
    const Ref<SceneObject> object = &block->Object();
    block->AnimationComplete();
    doomed.Add(block);
    SendGlow(&ctrl.grid->Object(), block, targetInWorld);
    // Start and target are shifted alike, so the shift in depth stays the same during the whole
    // flight.
    object->SetPosition(object->Position() + nearer);
    MoveTo(object, target + nearer, flight).Eased(Ease::InBack, pullBack);
  }
  // The side blocks join after the flights have begun, so they stay in place and are only crushed
  // along with the group. They also came too late to change the kind of special.
  std::ranges::copy(ctrl.grid->GetMatchSide(matchBlocks), std::back_inserter(matchBlocks));
  co_await Seconds(flight);

  CrushGroup(ctrl, matchBlocks, BlockColor(color));
  BlockSound::Play(BlockType::NORMAL, 3);
  ZDSoundHelper::Play("special");
  ZDSoundHelper::Vibrate(tickOfSpecial);
  // Building comes after the crush, so that the crush does not strike the new special in the same
  // cell.
  ctrl.Build(cell, BlockInfo(+BlockType::ITEM, +kind, 0, color));
  const Ref<BlockHandler> special = ctrl.grid->Blocks()[cell];
  special->action = BlockAction::NONACTION;
  BlockAnimation::ComposesCrash(special->Object().WorldPosition(), &special->Object());
}

// ---- specials ----

// Specials that touch the tapped one fly into it and make it stronger.
Routine CoSetItemComposes(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock) {
  // The tapped special's own score goes into the sum, but the sum is only given when there is at
  // least one partner.
  int score = BlockScore::GetScore(touchBlock->info);
  BlockList partners = ctrl.grid->GetItemCompose(touchBlock, true);
  // The first entry is taken for the tapped special itself, so a list of one means no partners,
  // and the erase below leaves only those that fly.
  if (partners.size() < 2) co_return;
  partners.erase(partners.begin());

  constexpr Vec3 nearer{0, 0, -4};
  constexpr float flight = 0.4f;
  const Vec3 target = touchBlock->Object().Position() + nearer;
  DoomedBlocks doomed;
  std::vector<Vec3> homes;
  for (const Ref<BlockHandler>& partner : partners) {
    const Ref<SceneObject> object = &partner->Object();
    score += BlockScore::GetScore(partner->info);
    doomed.Add(partner);
    // Home is noted before the shift in depth, so a caged partner later returns to exactly where
    // it stood.
    homes.push_back(object->Position());
    object->SetPosition(object->Position() + nearer);
    MoveTo(object, target, flight).Eased(Ease::InBack, pullBack);
  }
  ctrl.AddScore(score);
  co_await Seconds(flight);

  for (std::size_t i = 0; i < partners.size(); ++i) {
    ctrl.DestroyBlock(partners[i], false, BlockColor::RANDOM);
    // A cage gives way in its place.
    if (partners[i]) MoveTo(&partners[i]->Object(), homes[i], flight / 2);
  }
  if (touchBlock) ctrl.Rebuild(touchBlock);
}

// The beam turns the block into a special, or opens its cage.
Routine CoDelayExtendBlock(PuzzleCtrl& ctrl, Ref<BlockHandler> extendBlock, BlockItem item, float delay) {
  co_await Seconds(delay + 0.3f);
  if (!extendBlock) co_return;
  // A caged block loses a layer and stays what it is: it neither counts for a goal here nor
  // becomes a special.
  if (ctrl.grid->IsCaged(extendBlock->point)) {
    ctrl.DestroyLayer(extendBlock->point, extendBlock->info);
    co_return;
  }
  // Counted before PlaceSpecial, while the info still describes the block that is being replaced.
  ctrl.goals.Count(extendBlock->info, extendBlock->Object().WorldPosition());
  // Lines are drawn for each block separately, so one pinwheel can leave both directions on the
  // board.
  ctrl.PlaceSpecial(extendBlock, item == BlockItem::EXTENDBOMB ? BlockItem::BOMB : RandomLine());
  co_await Seconds(0.3f);
  if (extendBlock) BlockAnimation::ComposesCrash(extendBlock->Object().WorldPosition());
}

// A pinwheel with another special: all blocks of its colour become such specials and go off.
Routine CoExtendedMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock) {
  const BlockInfo info = touchBlock->info;
  const Vec3 source = InFront(touchBlock);
  const BlockList targets = ctrl.grid->GetPopTargetBlockLists(info);
  const float crushTime = GatherTime(targets.size());
  BlockAnimation::CubeStateCrash(source, crushTime, BlockColor(info.blockColor));
  for (std::size_t i = 0; i < targets.size(); ++i) {
    const float delay = gatherStep * static_cast<float>(i);
    BlockAnimation::CubeBeam(source, InFront(targets[i]), delay, crushTime);
    // Not awaited, so all conversions run side by side. The third target has i = 2 and changes 2 *
    // gatherStep + 0.3 seconds after the start; the wait below covers them together.
    CoDelayExtendBlock(ctrl, targets[i], BlockItem(info.detailType), delay);
  }
  if (!targets.empty()) co_await Seconds(crushTime);
  // The pinwheel goes before the new specials fire.
  ctrl.DestroyBlock(touchBlock, true, BlockColor::RANDOM);
  co_await CoFireAll(ctrl, targets);
}

}  // namespace

Routine CoNormalMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock) {
  BlockList group = ctrl.grid->GetNormalMatchBlock(touchBlock);
  // The size is tested before the side blocks are added, so four blocks with obstacles beside them
  // still count as four and leave no special.
  if (group.size() >= 5) {
    co_await CoComposesNormalMatch(ctrl, std::move(group), touchBlock);
  } else {
    std::ranges::copy(ctrl.grid->GetMatchSide(group), std::back_inserter(group));
    CrushGroup(ctrl, group, BlockColor(touchBlock->info.blockColor));
  }
}

Routine CoComposesItemMatch(PuzzleCtrl& ctrl, Ref<BlockHandler> touchBlock) {
  co_await CoSetItemComposes(ctrl, touchBlock);
  // Tested after the merge, so that a special which its partners made into an extended one is
  // treated as such.
  const bool isExtended =
      touchBlock && (touchBlock->info.Is(BlockItem::EXTENDCOLROW) || touchBlock->info.Is(BlockItem::EXTENDBOMB));
  if (isExtended)
    co_await CoExtendedMatch(ctrl, touchBlock);
  else
    co_await CoNormalItemMatch(ctrl, touchBlock, UseItem::NONE);
}
