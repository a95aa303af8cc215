#pragma once

#include <vector>

#include "engine/core/Scene.h"
#include "engine/draw/Graphic.h"

namespace engine {

// The scene in its drawing order, as it stands at this moment.
class Scenery {
 public:
  struct Item {
    Graphic* graphic = nullptr;
    Placement toScreen;  // pixels, y upwards
    float alpha = 1;
    int crop = -1;  // index into Crops
    bool takesHits = true;
  };

  static Scenery& Current();

  // Back to front. Valid until the next call.
  const std::vector<Item>& Collect();
  const std::vector<Box>& Crops() const { return crops_; }

  // What takes hits at a place of the screen, front to back.
  std::vector<Ref<SceneObject>> At(Vec2 pixel);

 private:
  // What is handed down the tree.
  struct Around {
    Placement toScreen;
    float alpha = 1;
    int crop = -1;
    bool takesHits = true;
  };
  // A graphic, or a piece that is drawn as one.
  struct Entry {
    int layer, order;
    float z;
    Graphic* graphic;
    const SceneObject* piece;
    Around around;
  };

  void Visit(const SceneObject& object, Around around, bool isPieceRoot);
  void AddPiece(const SceneObject& object, const Around& around, int layer, int order, std::vector<Entry>& to);
  void Flatten(std::size_t from);
  int Crop(const SceneObject& object, const Around& around);

  std::vector<Entry> entries_;  // those of nested pieces behind those of the piece around them
  std::vector<Entry> top_;      // pieces that left the one around them
  std::vector<Item> items_;
  std::vector<Box> crops_;
};

}  // namespace engine
