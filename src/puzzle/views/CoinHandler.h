#pragma once

#include <functional>
#include <vector>

#include "puzzle/views/BoardView.h"

// A coin that flies to a counter, tells what it is worth and is gone.
class CoinHandler : public BoardView {
 public:
  void SetData(Vec3 targetPosition, float destScale, int coinCount, std::function<void(int)> callback);
};

// The same in an arc: along the path given, or one of its own over the screen.
class ClearCoinHandler : public BoardView {
 public:
  void SetData(Vec3 targetPosition, float scale, float destScale, int coinCount, std::function<void(int)> callback,
               std::vector<Vec3> path = {});

 private:
  // Part of the template: a trail, for a path that was given.
  Ref<SceneObject> particle;

  BOOST_DESCRIBE_CLASS(ClearCoinHandler, (), (), (), (particle))
};
BOOST_DESCRIBE_STRUCT(CoinHandler, (), ())
