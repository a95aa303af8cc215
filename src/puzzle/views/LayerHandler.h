#pragma once

#include "puzzle/level/LevelRecords.h"
#include "puzzle/views/BoardEffect.h"

namespace engine {
class Image;
}  // namespace engine

// What is seen of one cell's layer: bubble, cage, trap, dust, and the gate through which sinkers leave.
class LayerHandler : public BoardView {
 public:
  LayerInfo info;
  LayerAction layerAction = LayerAction::NONE;  // BUBBLE while a bubble flies here

  void SetData(const LayerInfo& info, bool isEdit);
  // Shows the record as it is now.
  void DoDataExchange() override;

  // A bubble flies here from a bath, in that time, or from a bubble maker; when it lands, the layer is a bubble.
  void PlayBath(Vec3 startPosition, float time);
  void PlayBubblePotion(Vec3 startPosition);

  // The gate lies where blocks leave the cell: below it, or wherever wind and water drive them.
  void TurnSinkerHole(DirectionType way);
  // A sinker drops into the gate of this cell.
  void PlaySinkerHole();
  // The picture of the gate, or nothing.
  Ref<SceneObject> GetSinkerHole() const;

  // The last call before its object is destroyed.
  void Destroy() {}

 private:
  void ShowUpper();
  void ShowSinkerHole();
  Routine CoTakeBubble(float seconds);

  bool isEdit_ = false;
  Ref<SceneObject> upper_, sinkerHole_;

  // Part of the template.
  Ref<engine::Image> sprite;

  BOOST_DESCRIBE_CLASS(LayerHandler, (), (), (), (sprite))
};
