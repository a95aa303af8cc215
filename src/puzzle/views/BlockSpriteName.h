#pragma once

#include <string>
#include <string_view>

#include "puzzle/level/LevelRecords.h"
#include "puzzle/views/PuzzleMission.h"

// Under which names the pictures of blocks, layers and goals lie in the atlases. Empty where there is none.
namespace BlockSpriteName {

std::string GetBlockName(const BlockInfo& info);
// The picture of a block whose group would leave that special.
std::string GetStateName(BlockItem state, const BlockInfo& info);
// What a plain block leaves on its way to a goal.
std::string GetMarkName(BlockColor color);
std::string GetLayerName(const LayerInfo& info);
std::string GetColorSilverCupName(BlockColor color);

std::string GetMissionName(const MissionInfo& mission, const PuzzleMission::MissionParameter* parameter = nullptr);
std::string GetBlockMissionName(const MissionInfo& mission);
std::string GetLayerMissionName(const MissionInfo& mission);

}  // namespace BlockSpriteName
