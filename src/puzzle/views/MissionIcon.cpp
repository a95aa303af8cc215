#include "puzzle/views/MissionIcon.h"

#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"
#include "puzzle/views/BlockSpriteName.h"

void MissionIcon::SetData(const MissionInfo& mission, const PuzzleMission::MissionParameter* parameter) {
  const bool isOfBlock = mission.missionType == MissionType::BLOCK && mission.type == BlockType::NORMAL;
  icon->SetSprite(isOfBlock && !parameter ? BlockSpriteName::GetMarkName(BlockColor(mission.blockColor))
                                          : BlockSpriteName::GetMissionName(mission, parameter));
  const bool isButterfly = mission.missionType == MissionType::BLOCK && mission.type == BlockType::BLOCKER &&
                           mission.detailType == BlockBlocker::BUTTERFLY;
  Get<engine::Animator>()->Play(isButterfly && !parameter ? "flutter" : "still");
}
