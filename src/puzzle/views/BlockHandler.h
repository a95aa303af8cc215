#pragma once

#include <functional>
#include <vector>

#include "engine/controls/Pointer.h"
#include "puzzle/level/LevelRecords.h"
#include "puzzle/level/Move.h"
#include "puzzle/views/BlockChild.h"

namespace engine {
class Collider;
class Crop;
class Image;
}  // namespace engine

class BlockHandler;

// Hears which block the player presses. The object that a block names as its parent carries it.
class BlockTouchListener {
 public:
  virtual void TouchDownBlock(Ref<BlockHandler> block) = 0;

 protected:
  virtual ~BlockTouchListener() = default;
};

// What is seen of one block. It decides nothing: it shows its record, moves along the path that the board gives it, and
// reports presses.
class BlockHandler : public BoardView, public engine::IPointerDown {
 public:
  // Kept here for the board and the controller.
  Point point;
  BlockInfo info;
  std::vector<int> rate;    // the colours' weights, BLUE first
  Ref<SceneObject> parent;  // hears of presses
  BlockStatus status = BlockStatus::NONE;
  BlockStatusChange statusChange = BlockStatusChange::NONE;
  BlockAction action = BlockAction::ACTION;
  FlytrapStatus flytrapStatus = FlytrapStatus::NONE;
  CrystalStatus crystalStatus = CrystalStatus::NONE;
  ButterflyStatus butterflyStatus = ButterflyStatus::NONE;
  MoveDirectionType moveType = MoveDirectionType::NONE;  // NONE at rest
  float moveDelay = 0;                                   // seconds that the next fall waits before it begins

  // Binds the view to its cell and shows the record. A block without a colour draws one, where its kind has one.
  void SetData(Ref<SceneObject> parent, Point point, const BlockInfo& info, const std::vector<int>& rate, bool isEdit);
  // Shows the record as it is now.
  void DoDataExchange() override;
  // The view that this kind of block adds, or nothing: `block->Child<AcornHandler>()`.
  template <class T>
  Ref<T> Child() const {
    return child_ ? child_->Get<T>() : Ref<T>();
  }

  // ---- what a tap would make of it ----

  void InitState() { statusChange = BlockStatusChange::NONE; }
  // A plain block shows the special that its group would leave; a special glows while it touches another (COLROW).
  void SetState(BlockItem state);

  // ---- colours ----

  // Draws one from the weights; `isExclude` leaves the present one out. Without any weight it stays.
  void SetRandomColor(bool isExclude);
  // The colour that a colour pot takes next.
  int GetColorPotColor() const;
  // Puts a gem into a brooch, or takes a bottle out of a mushroom house. False when that colour has no free place.
  bool SetBroochColor(BlockColor color);
  bool SetMushroomColor(BlockColor color);
  bool IsDestroyBrooch() const;
  bool IsDestroyMushroom() const;

  // ---- falling ----

  // Lets a block travel along `moves`, `time` seconds into its fall, and calls back when it rests. It runs on `runner`,
  // so that it calls back also when the block is destroyed on the way. Without any move nothing happens.
  static Routine CoStartMove(Ref<Component> runner, Ref<BlockHandler> block, std::vector<Move> moves, float time,
                             std::function<void()> onComplete);
  // The heroine in the water, or out of it.
  void SetWaterAnimation(bool isWater);
  void Tick() override;

  // ---- short motions ----

  // 1 is the sprite as drawn.
  Tween ShadeTo(float brightness, float seconds);
  void StartHintAnimation();
  void StopHintAnimation();
  void SetDownColor();
  void SetUpColor();
  void StartShakeAnimation();
  // Reveals a special that was just put on the board.
  void BoosterAnimation();
  // Brings every motion of the block to its end.
  void AnimationComplete();
  // The last call before its object is destroyed.
  void Destroy() { AnimationComplete(); }

  void Created() override;
  void OnPointerDown(const engine::PointerEvent& event) override;

 private:
  void ShowChild();
  void ShowSprite();

  void StartMove(std::vector<Move> moves, float time);
  void AdvanceFall();
  void ShowOnBoard();
  void Arrive();
  void Land();
  // Where a block rests in a cell.
  Vec3 RestingPlace(Point cell) const;
  void ShowWay(MoveDirectionType direction);

  bool isEdit_ = false;
  Ref<engine::Collider> boxCollider_;  // the whole cell takes presses
  Ref<BlockChild> child_;
  Ref<SceneObject> specialGlow_, hintGlow_;
  Ref<engine::Crop> crop_;  // at the rail; only blocks that have passed one have it

  // The present fall, in steps of one length at every frame rate. What is seen lies between the last two.
  struct Fall {
    std::vector<Move> moves;  // what is left of them
    std::size_t next = 0;
    float gravity = 0, longestTime = 0;
    float time = 0;   // since it began
    float ahead = 0;  // by how much the last step is early
    Vec3 from, to;    // the last step
    Vec2 dip;         // how the block lands
    bool isRise = false;
  };
  Fall fall_;

  // Parts of the template: what a landing squashes, and what carries the views of special kinds.
  Ref<SceneObject> foot, root;
  Ref<engine::Image> sprite;

  BOOST_DESCRIBE_CLASS(BlockHandler, (), (), (), (foot, root, sprite))
};
