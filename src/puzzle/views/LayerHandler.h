#pragma once

#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"

namespace engine {
class Image;
}

class LayerSinkerHoleHandler;
class LayerSpineHandler;
class LayerUpperHandler;

// What is seen of one cell's layer: bubble, cage, trap, dust, and the gate through which sinkers leave.
class LayerHandler : public Component {
 public:
  LayerInfo info;
  LayerAction layerAction = LayerAction::NONE;  // BUBBLE while a bubble flies here

  void SetData(const LayerInfo& info, bool isEdit);
  // Shows the record as it is now.
  void DoDataExchange();

  // A bubble flies here from a bath, in that time, or from a bubble maker; when it lands, the layer is a bubble.
  void PlayBath(Vec3 startPosition, float time);
  void PlayBubblePotion(Vec3 startPosition);

  // A sinker drops into the gate of this cell.
  void PlaySinkerHole();
  // The picture of the gate, or nothing.
  Ref<SceneObject> GetSinkerHole() const;

  void SetSpineActive(bool isActive);
  // The last call before its object is destroyed.
  void Destroy();

 private:
  void Land();

  bool isEdit_ = false;
  Ref<LayerUpperHandler> upper_;
  Ref<LayerSpineHandler> upperSpine_;
  Ref<LayerSinkerHoleHandler> sinkerHole_;

  // Part of the template.
  Ref<engine::Image> sprite;
};
