#pragma once

#include "puzzle/views/BoardView.h"
#include "puzzle/views/PuzzleMission.h"

namespace engine {
class Image;
}  // namespace engine

// Where a drawing does not sit well in its place.
struct MissionOffset {
  std::string key;  // its name
  float scale = 1;
  Vec2 position;
};
BOOST_DESCRIBE_STRUCT(MissionOffset, (), (key, scale, position))

// The picture of a goal, beside its number or on its way there.
class MissionIcon : public BoardView {
 public:
  std::vector<MissionOffset> missionOffsets;

  void SetData(const MissionInfo& mission, const PuzzleMission::MissionParameter* parameter);

 private:
  // Part of the template.
  Ref<engine::Image> icon;

  BOOST_DESCRIBE_CLASS(MissionIcon, (), (missionOffsets), (), (icon))
};
