#include "puzzle/views/MissionIcon.h"

#include "engine/draw/Image.h"
#include "puzzle/views/BlockSpriteName.h"

void MissionIcon::SetData(const MissionInfo& mission, const PuzzleMission::MissionParameter* parameter) {
  icon->SetSprite(BlockSpriteName::GetMissionName(mission, parameter));
}
