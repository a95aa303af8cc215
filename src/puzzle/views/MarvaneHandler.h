#pragma once

#include "puzzle/views/BlockChild.h"

namespace engine {
class Image;
}

// Which cells around a piece of a picture blanket belong to it too.
struct MarvaneInfo {
  bool lu = false, u = false, ru = false, r = false, rd = false, d = false, ld = false, l = false;
};

// One cell of a picture blanket: four quadrants that join those of the cells beside it, and the toy that lies on it
// until the cell is worn out.
class MarvaneHandler : public BlockChild {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override;
  void SetMarvaneImage(const MarvaneInfo& info);

 private:
  // Parts of the template.
  Ref<engine::Image> lu, ru, ld, rd;
  Ref<SceneObject> dolly;

  BOOST_DESCRIBE_CLASS(MarvaneHandler, (), (), (), (lu, ru, ld, rd, dolly))
};
