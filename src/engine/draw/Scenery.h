#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Scene.h"
#include "engine/draw/Graphic.h"

namespace engine {

struct Parts;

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
  // What is drawn as one thing: the scene, all that lies over it, a canvas, a sorting group.
  enum : int { TheScene, Overlays, FirstOther };

  // What is handed down the tree.
  struct Around {
    Item item;  // without a graphic
    double z = 0, depth = 1;
    int piece = TheScene;
    int outermost = TheScene;
  };
  // A graphic, or a piece within another. Depth counts in millionths: places that mean the same compare equal however
  // they were summed up, and neither a deep canvas nor a far camera swallows small steps.
  struct Entry {
    int layer, order;
    std::int64_t z;
    int place;  // in the tree
    int item;   // -1 for a piece
    int piece;
  };

  void Visit(const SceneObject& object, Around around);
  void Enter(const SceneObject& object, const Parts& parts, Around& around);
  void Add(int piece, int layer, int order, double z, int item, int child);
  int Crop(const SceneObject& object, const Item& around);
  void Flatten(int piece);

  std::vector<std::vector<Entry>> pieces_;
  int pieceCount_ = 0, entryCount_ = 0;
  std::vector<Item> inTree_, items_;
  std::vector<Box> crops_;
};

}  // namespace engine
