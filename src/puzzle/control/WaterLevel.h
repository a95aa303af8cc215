#pragma once

#include <boost/describe.hpp>

#include "puzzle/board/BlockGrid.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

// The water of a flooded board, in which everything rises. What is destroyed lets it stand a row higher or lower.
class WaterLevel final : public Component {
 public:
  // Shows it where the level has some.
  void Begin(const Ref<BlockGrid>& grid);
  void BeginTurn() { hasMoved_ = false; }

  void Rise() { Move(DirectionType::UP); }
  void Sink() { Move(DirectionType::DOWN); }

  void LateTick() override;

 private:
  void Move(DirectionType way);
  void SetDirection(DirectionType way);
  Routine CoShow();

  Ref<BlockGrid> grid_;
  bool hasMoved_ = false;  // in this turn

  // Parts of the scene. The surface is hidden where there is no water.
  Ref<SceneObject> surface;
  Ref<engine::Animator> waves;
  Ref<engine::Particles> splash;

  BOOST_DESCRIBE_CLASS(WaterLevel, (), (), (), (surface, waves, splash))
};
