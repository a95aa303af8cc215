#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Heavy blasts shake the board, and the bars above and below it.
class BoardShake final : public Component {
 public:
  // The board stands in its place.
  void Begin(const Ref<SceneObject>& board);
  Routine CoShake(float delay);
  // Everything is back where it was.
  void Stop();

 private:
  void Rest();

  Ref<SceneObject> board_;
  Vec3 place_;
  int shakes_ = 0;

  // Parts of the scene.
  Ref<SceneObject> topRoot, bottomRoot;

  BOOST_DESCRIBE_CLASS(BoardShake, (), (), (), (topRoot, bottomRoot))
};
