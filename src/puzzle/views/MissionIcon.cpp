/*
 * Chooses the drawing of a goal by name, corrects its size and place from the table of offsets,
 * and starts its clip. The parameter is null for an icon in flight, which gives a plain block its
 * mark and lets a butterfly flutter.
 */
#include "puzzle/views/MissionIcon.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"
#include "puzzle/views/BlockSpriteName.h"

void MissionIcon::SetData(const MissionInfo& mission, const PuzzleMission::MissionParameter* parameter) {
  const bool isOfBlock = mission.missionType == MissionType::BLOCK && mission.type == BlockType::NORMAL;
  const std::string name = isOfBlock && !parameter ? BlockSpriteName::GetMarkName(BlockColor(mission.blockColor))
                                                   : BlockSpriteName::GetMissionName(mission, parameter);
  icon->SetSprite(name);
  // A name without an entry gets the defaults, which also wipe out what a reused icon kept from
  // its last goal.
  const auto found = std::ranges::find(missionOffsets, name, &MissionOffset::key);
  const MissionOffset offset = found == missionOffsets.end() ? MissionOffset() : *found;
  icon->Object().SetScale(offset.scale);
  icon->Object().GetRect().SetAnchoredPosition(offset.position);
  const bool isButterfly = mission.missionType == MissionType::BLOCK && mission.type == BlockType::BLOCKER &&
                           mission.detailType == BlockBlocker::BUTTERFLY;
  Get<engine::Animator>()->Play(isButterfly && !parameter ? "flutter" : "still");
}
