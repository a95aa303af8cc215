/*
 * Builds a comma-separated table of levels and writes it as level.csv into the folder of a data
 * set. LevelCsv makes a heading line and then a row from each level's own numbers, a count over
 * its layers and a fixed set of goal cells. Those cells come from helpers that turn plain numbers
 * back into the names of enumerators.
 */
#include "spare/editor/LevelCsv.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "puzzle/level/BoardNames.h"
#include "puzzle/level/LevelFolder.h"

namespace {

// Heading and rows both loop up to this number, which keeps their widths equal.
constexpr std::size_t goalColumns = 4;

template <class E>
std::string NameOf(int value) {
  // The number itself stays when no enumerator matches, so an unknown 99 is written as 99.
  std::string name = std::to_string(value);
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto member) {
    if (+member.value == value) name = member.name;
  });
  return name;
}

std::string DetailOf(const MissionInfo& goal) {
  switch (BlockType(goal.type)) {
    case BlockType::NORMAL: return NameOf<BlockColor>(goal.blockColor);
    case BlockType::ITEM: return NameOf<BlockItem>(goal.detailType);
    case BlockType::SINKER: return NameOf<BlockSinker>(goal.detailType);
    case BlockType::BLOCKER: return NameOf<BlockBlocker>(goal.detailType);
    default: return "NONE";
  }
}

// Kind of goal, what it counts, in detail, and how many.
std::string CellsOf(const MissionInfo& goal) {
  switch (MissionType(goal.missionType)) {
    case MissionType::NONE: return "NONE,NONE,NONE,NONE";
    case MissionType::BLOCK:
      return fmt::format("BLOCK,{},{},{}", NameOf<BlockType>(goal.type), DetailOf(goal), goal.missionCount);
    case MissionType::LAYER: return fmt::format("LAYER,{},NONE,{}", NameOf<LayerType>(goal.type), goal.missionCount);
  }
  // A kind outside the enumeration still gives four cells, all empty, so that the columns after it
  // stay in place.
  return ",,,";
}

}  // namespace

std::string LevelCsv(const std::vector<Data::LevelGameData>& levels) {
  std::string text = "stage,mapMove,cagearoundCount";
  for (std::size_t i = 1; i <= goalColumns; ++i)
    text += fmt::format(
        ",missionInfo{0}.missionType,missionInfo{0}.type,missionInfo{0}.detailType,missionInfo{0}.value", i);
  text += "\n";
  for (const Data::LevelGameData& level : levels) {
    const auto caged = std::ranges::count(level.layerInfo, +LayerType::CAGEAROUND, &LayerInfo::layerType);
    text += fmt::format("{},{},{}", level.stage, level.mapMove, caged);
    // A level with two goals is filled up with two empty ones; goals after the fourth are left
    // out.
    for (std::size_t i = 0; i < goalColumns; ++i)
      text += "," + CellsOf(i < level.missionInfo.size() ? level.missionInfo[i] : MissionInfo());
    text += "\n";
  }
  // The last row has ended its own line already, so the table closes with an empty one.
  return text + "\n";
}

bool SaveCSVDirectly(const std::string& dataSet, const std::vector<Data::LevelGameData>& levels) try {
  const std::string folder = LevelFolder::Of(engine::Resources::Folder(), dataSet).Path();
  if (!std::filesystem::is_directory(folder)) return false;
  engine::Files::Write(folder + "/level.csv", LevelCsv(levels));
  return true;
}
FAILS_WITH(false)
