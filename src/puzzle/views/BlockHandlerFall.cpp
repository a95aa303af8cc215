/*
 * Moves a block in fixed steps of a sixtieth of a second and draws it between the last two.
 * CoStartMove sets the fall up through StartMove, then waits frame by frame while Tick lets
 * AdvanceFall take the steps that are due. When a cell is passed, Arrive turns to the next move
 * or, after the last, hands over to Land. They agree through moveType: until ShowWay sets it back
 * to NONE, Tick goes on and the coroutine waits.
 */
#include <algorithm>

#include "engine/draw/Graphic.h"
#include "foundation/Guard.h"
#include "puzzle/level/Coordinate.h"
#include "puzzle/level/MapStatus.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/BlockSound.h"
#include "puzzle/views/GridBound.h"

// How a block gets from cell to cell. It speeds up from its start to its last cell, through corners too, and lands with
// a dip and a squash.

namespace {

constexpr float step = 1.0f / 60;
constexpr float gravityFactor = 2;
constexpr float rowDepth = 0.0002f;  // lower rows lie in front

Vec2 WayOf(int direction) {
  switch (static_cast<DirectionType>(direction)) {
    case DirectionType::DOWN: return {0, -1};
    case DirectionType::UP: return {0, 1};
    case DirectionType::LEFT: return {-1, 0};
    case DirectionType::RIGHT: return {1, 0};
    default: return {};
  }
}

}  // namespace

Routine BlockHandler::CoStartMove(Ref<Component>, Ref<BlockHandler> block, std::vector<Move> moves, float time,
                                  std::function<void()> onComplete) {
  if (moves.empty()) co_return;
  block->StartMove(std::move(moves), time);
  while (block && block->moveType != MoveDirectionType::NONE) co_await EndOfFrame();
  if (block) block->SetWaterAnimation(block->fall_.isRise);
  if (onComplete) onComplete();
}

void BlockHandler::StartMove(std::vector<Move> moves, float time) {
  // Ends a dip that still runs, so that the position read below is the resting one.
  AnimationComplete();
  // The limits stand crosswise to their names: a fall takes that of the water, a rise the normal one.
  const auto& values = ZadiVarerConstant::Instance().generalValues;
  const bool isRise = moves.front().direction == DirectionType::UP && MapStatus::Current() == MapState::WATER;
  fall_.isRise = isRise;
  fall_.longestTime = isRise ? values.blockLimitTimeNormal : values.blockLimitTimeInWater;
  fall_.gravity = (isRise ? values.blockGravityScaleInWater : values.blockGravityScaleNormal) * gravityFactor;
  fall_.dip = WayOf(+moves.back().direction) * (0.02f * static_cast<float>(moves.size()));
  fall_.time = time;
  fall_.ahead = 0;
  fall_.from = fall_.to = Object().Position();
  fall_.next = 0;
  fall_.moves = std::move(moves);
  ShowOnBoard();
  ShowWay(static_cast<MoveDirectionType>(fall_.moves.front().direction));
  SetResting(false);
}

void BlockHandler::Tick() {
  if (moveType == MoveDirectionType::NONE) return SetResting(true);
  // A frame of 1/120 second brings ahead from 0 to -1/120; one step lifts it to 1/120 and the
  // block is drawn half way. The next such frame brings it to 0 and needs no step. A frame of 1/30
  // second takes two.
  fall_.ahead -= World::Current().clock.Delta();
  // A frame of a sixtieth is one step, however it was rounded.
  while (fall_.ahead < -1e-4f && moveType != MoveDirectionType::NONE) {
    AdvanceFall();
    fall_.ahead += step;
  }
  if (moveType == MoveDirectionType::NONE) return;
  Object().SetPosition(fall_.to + (fall_.from - fall_.to) * std::max(fall_.ahead / step, 0.0f));
  ShowOnBoard();
}

// New blocks come out from under the rail, and those that cross a gap pass below it.
void BlockHandler::ShowOnBoard() {
  const auto open = GridBound::OpenPart(Object().Position());
  const bool isCut = open && open->width > 0;
  Object().alpha = open && !isCut ? 0 : 1;
  if (!isCut && !crop_) return;
  if (!crop_) crop_ = &foot->Add<engine::Crop>();
  crop_->SetEnabled(isCut);
  if (!isCut) return;
  engine::Rect& shape = foot->MakeRect();
  shape.SetSize({open->width, open->height});
  const Vec2 low = Vec2{open->x, open->y} - foot->Position().XY();
  // The pivot is a share of the size: with the foot at 0, an opening that starts at -0.5 and is
  // 0.4 high gives 1.25, so the rectangle spans -0.5 to -0.1.
  shape.SetPivot({-low.x / open->width, -low.y / open->height});
}

void BlockHandler::AdvanceFall() {
  fall_.time += step;
  if (fall_.time < moveDelay) return;
  // Beyond longestTime the speed stays level. Until then a step grows with time * (time + 1),
  // which is 0.11 at 0.1 seconds and 0.24 at 0.2.
  const float time = std::min(fall_.time - moveDelay, fall_.longestTime);
  const Vec2 way = WayOf(static_cast<int>(moveType));
  const Vec2 moved = way * Vec2{Coordinate::Now().sizeX, Coordinate::Now().sizeY} * (fall_.gravity * time * (time + 1));

  const Vec3 target = RestingPlace(fall_.moves[fall_.next].point);
  fall_.from = fall_.to;
  // In front of all blocks that rest.
  fall_.to = {fall_.to.x + moved.x, fall_.to.y + moved.y, target.z - 1};
  // Measured along the way, so positive means past the cell: falling to y = 3 and now at 2.9 gives
  // -0.1 * -1 = 0.1. Exactly on the cell gives 0 and waits for the next step.
  const Vec2 beyond = (fall_.to - target).XY() * way;
  if (beyond.x + beyond.y > 0) Arrive();
}

void BlockHandler::Arrive() {
  const Move reached = fall_.moves[fall_.next++];
  // It keeps its speed, also when it began late.
  fall_.time -= moveDelay;
  moveDelay = 0;
  if (fall_.next == fall_.moves.size()) {
    Object().SetPosition(RestingPlace(reached.point));
    ShowOnBoard();
    ShowWay(MoveDirectionType::NONE);
    return Land();
  }
  const auto direction = static_cast<MoveDirectionType>(fall_.moves[fall_.next].direction);
  // Straight on, the overshoot is kept and the motion stays even. At a corner the block is set on
  // the cell first, so that it does not travel on beside its new row or column.
  if (direction == moveType) return;
  fall_.to = RestingPlace(reached.point);
  ShowWay(direction);
}

void BlockHandler::Land() {
  constexpr float seconds = 0.2f;
  const Ref<SceneObject> self = &Object();
  const Vec3 place = self->Position();
  Sequence::Begin()
      .Append(MoveTo(self, place + AtDepth(fall_.dip, 0), seconds * 0.4f).Eased(Ease::OutQuad))
      .Append(MoveTo(self, place, seconds * 0.6f).Eased(Ease::InOutSine))
      .Named(Ref<engine::Living>(self));

  // Killing the squash before runs its OnKill, so the new one starts from scale 1.
  World::Current().tweens.Kill(Ref<engine::Living>(foot));
  Sequence::Begin()
      .Append(ScaleTo(foot, {1.05f, 0.95f, 1}, seconds * 0.3f).Eased(Ease::OutCirc))
      .AppendCall([] { BlockSound::Play("bubble_shoot"); })
      .Append(ScaleTo(foot, 1, seconds * 0.7f).Eased(Ease::InOutBounce))
      .OnKill([foot = foot] { foot->SetScale(1); })
      .Named(Ref<engine::Living>(foot));
}

Vec3 BlockHandler::RestingPlace(Point cell) const {
  const Vec3 place = Coordinate::PuzzleToWorld(cell);
  // Row 5 gives -0.006, and an ITEM there -3.006.
  const float depth = -0.005f - rowDepth * static_cast<float>(cell.y) - (info.Is(BlockType::ITEM) ? 3.0f : 0.0f);
  return AtDepth(place.XY(), depth);
}

void BlockHandler::ShowWay(MoveDirectionType direction) {
  moveType = direction;
  if (child_) child_->ShowWay(direction);
}

void BlockHandler::SetWaterAnimation(bool isWater) {
  if (child_) child_->SetWater(isWater);
}
