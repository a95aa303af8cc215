#pragma once

#include "puzzle/views/BoardView.h"
#include "puzzle/views/PuzzleMission.h"

namespace engine {
class Image;
}  // namespace engine

// The picture of a goal, beside its number or on its way there.
class MissionIcon : public BoardView {
 public:
  void SetData(const MissionInfo& mission, const PuzzleMission::MissionParameter* parameter);

 private:
  // Part of the template.
  Ref<engine::Image> icon;

  BOOST_DESCRIBE_CLASS(MissionIcon, (), (), (), (icon))
};
