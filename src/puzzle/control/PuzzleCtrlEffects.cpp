// What a hit looks and sounds like, where that depends on more than the block, and the board's shake.

#include <algorithm>

#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/control/Specials.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BalloonHandler.h"
#include "puzzle/views/BlockAnimation.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/ButterflyChestHandler.h"
#include "puzzle/views/CupsHandler.h"

// The goals decide whether something is given out or just jolts.
void PuzzleCtrl::CrushAnimation(const Ref<BlockHandler>& crushBlock) {
  using enum BlockBlocker;
  BlockInfo& info = crushBlock->info;
  Vec3 place = InFront(crushBlock);
  if (info.Is(BlockType::NORMAL)) BlockSound::Play(BlockType::NORMAL, 0);
  if (info.Is(ACORN)) {
    crushBlock->StartShakeAnimation();
    BlockAnimation::AcornCrash(InFront(crushBlock->Child<CupsHandler>()->GetLast()));
    if (info.blockLife <= 0) BlockAnimation::MushroomHouseCrash(place);
  } else if (info.Is(COLORPOTION)) {
    crushBlock->StartShakeAnimation();
    if (!grid->IsMissionBlock(*level_, missions, info))
      BlockAnimation::CrystalCrash(InFront(crushBlock->Child<CupsHandler>()->GetLast()), BlockColor(info.blockColor));
  } else if (info.Is(BALLOON)) {
    // One play for each open balloon goal: with two open goals the handler plays twice, with none
    // it does not play, and the shared crash below still runs either way.
    for (std::size_t i = 0; i < OpenGoals(BALLOON).size(); ++i) crushBlock->Child<BalloonHandler>()->Play({});
  } else if (info.Is(BUTTERFLY)) {
    for (std::size_t i = 0; i < OpenGoals(BUTTERFLY).size(); ++i) crushBlock->Child<ButterflyChestHandler>()->Play({});
  } else if (info.Is(TEDDYBEAR)) {
    // Leaves the whole method, so during such a clear neither the sound nor the crash at the end
    // is played.
    if (isClearBlocker_) return;
    ZDSoundHelper::Play("special");
  } else if (info.Is(JAM) && info.blockColor == BlockColor::RANDOM) {
    // The highest colour in the level's block list bounds the draw. Range leaves out its upper
    // end, so a highest colour of 5 gives Range(1, 6), which is 1 to 5. As info is a reference,
    // the block keeps the drawn colour and the crash below shows it.
    const int colors = std::ranges::max(level_->blockInfo, {}, &BlockInfo::blockColor).blockColor;
    info.blockColor = World::Current().random.Range(1, colors + 1);
  } else if (info.Is(BATH)) {
    place.z -= 5;
  }
  BlockAnimation::Crash(info, crushBlock->point, place);
}

void PuzzleCtrl::CrushItemAnimation(UseItem item, Vec3 position) {
  const Vec3 place = position + Vec3{0, 0, -10};
  if (item == UseItem::DRILL) {
    BlockAnimation::DrillCrash(place);
    ShakeMap(ZadiVarerConstant::Instance().timing.crushAnimationDuration);
    return;
  }
  // The board's own placement is undone first, so the cell comes out right wherever the board
  // stands, even in the middle of a shake.
  const Point cell = Coordinate::WorldToPuzzle(Object().WorldPlacement().Undo(position));
  BlockAnimation::RocketCrash(cell, place, item == UseItem::COL ? BlockItem::COL : BlockItem::ROW, true);
}

// ---- the shake ----

Routine PuzzleCtrl::ShakeMap(float delay) {
  struct Jolt {
    Vec3 board, top, bottom;
  };
  static constexpr Jolt jolts[] = {
      {{-0.1f, 0.1f}, {0, -0.1f}, {0.1f, 0}},
      {{0.1f, -0.1f}, {0.1f, 0.1f}, {0.05f, 0}},
      {{0, 0.1f}, {-0.1f, -0.1f}, {0, -0.05f}},
  };
  co_await Seconds(delay);
  // Taken after the delay, so a shake that still waits is not counted; held until the board is
  // back at rest.
  const Hold shake(shakes_);
  for (const Jolt& jolt : jolts) {
    // Each jolt is measured from the resting place, not from the last jolt, so offsets never add
    // up.
    Object().SetPosition(originPosition_ + jolt.board);
    topRoot->SetPosition(jolt.top);
    bottomRoot->SetPosition(jolt.bottom);
    co_await Seconds(0.07f);
  }
  RestScreen();
}

void PuzzleCtrl::RestScreen() {
  Object().SetPosition(originPosition_);
  topRoot->SetPosition({});
  bottomRoot->SetPosition({});
}
