/*
 * Builds picture names from the patterns in the kind records. KindOf finds the record, and Filled
 * puts colour and life into the places in braces. GetMissionName chooses between the goal pictures
 * of blocks and layers, after the colour potion has had its turn.
 */
#include "puzzle/views/BlockSpriteName.h"

#include <array>

#include "puzzle/views/BlockKinds.h"

namespace {

struct ColorNames {
  std::string_view block;
  char letter;
};
// Indexed by the number of the colour, so the order must match BlockColor. NamesOf throws for a
// number outside 0 to 6.
constexpr std::array<ColorNames, 7> colorNames{{{"block_gray", 'w'},
                                                {"block_blue", 'b'},
                                                {"block_red", 'r'},
                                                {"block_purple", 'p'},
                                                {"block_yellow", 'y'},
                                                {"block_green", 'g'},
                                                {"block_orange", 'o'}}};
const ColorNames& NamesOf(int color) { return colorNames.at(static_cast<std::size_t>(color)); }

// Replaces the first occurrence only. A pattern without that place stays as it is.
void Fill(std::string& name, std::string_view place, std::string_view value) {
  if (const auto at = name.find(place); at != std::string::npos) name.replace(at, place.size(), value);
}

std::string Filled(std::string_view pattern, int color, int life) {
  std::string name(pattern);
  // Leaving before NamesOf lets a picture without places work with a colour number that the table
  // does not have.
  if (name.find('{') == std::string::npos) return name;
  const ColorNames& names = NamesOf(color);
  const std::string letter(1, names.letter);
  Fill(name, "{BLOCK}", names.block);
  Fill(name, "{C}", letter);
  // {M} differs from {C} for RANDOM alone: "colorsilvercup_{M}" becomes "colorsilvercup_m" for
  // RANDOM and "colorsilvercup_r" for colour 2.
  Fill(name, "{M}", color == BlockColor::RANDOM ? "m" : letter);
  Fill(name, "{L}", std::to_string(life));
  return name;
}

}  // namespace

std::string BlockSpriteName::GetBlockName(const BlockInfo& info) {
  // A bed with two hits left still has its carrot.
  const BlockBlocker carrot = BlockBlocker::CARROT;
  // Only the pattern is the carrot's; the life filled in is still that of the bed.
  const bool isCarrot = info.Is(BlockBlocker::CARROTEMPTY) && info.blockLife >= 2;
  return Filled((isCarrot ? KindOf(info.blockType, +carrot) : KindOf(info)).picture, info.blockColor, info.blockLife);
}

std::string BlockSpriteName::GetStateName(BlockItem state, const BlockInfo& info) {
  // Looked up before the switch, so the colour must be in the table even for a state that ends
  // with an empty name. Colour 1 with BOMB gives "block_blue_bomb".
  const std::string block(NamesOf(info.blockColor).block);
  switch (state) {
    case BlockItem::NONE: return block;
    case BlockItem::COL:
    case BlockItem::ROW: return block + "_line_d";
    case BlockItem::BOMB: return block + "_bomb";
    case BlockItem::POP: return block + "_cube";
    default: return {};
  }
}

std::string BlockSpriteName::GetMarkName(BlockColor color) { return Filled("mark_{C}", +color, 0); }

std::string BlockSpriteName::GetLayerName(const LayerInfo& info) {
  return Filled(KindOf(info).picture, +BlockColor::RANDOM, info.layerLife);
}

std::string BlockSpriteName::GetColorSilverCupName(BlockColor color) { return Filled("colorsilvercup_{M}", +color, 0); }

std::string BlockSpriteName::GetMissionName(const MissionInfo& mission,
                                            const PuzzleMission::MissionParameter* parameter) {
  // The potion goes before the type of the goal. Without a parameter the type alone decides.
  if (parameter && parameter->DisplayColorPotionSprite()) return "potion_color";
  if (mission.missionType == MissionType::BLOCK) return GetBlockMissionName(mission);
  if (mission.missionType == MissionType::LAYER) return GetLayerMissionName(mission);
  return {};
}

std::string BlockSpriteName::GetBlockMissionName(const MissionInfo& mission) {
  return Filled(KindOf(mission.type, mission.detailType).goalPicture, mission.blockColor, mission.blockLife);
}

std::string BlockSpriteName::GetLayerMissionName(const MissionInfo& mission) {
  // This does not pass through Filled, so the record must hold a finished name; braces would stay
  // in it.
  return std::string(KindOf(LayerInfo(mission.type, 0, 0)).goalPicture);
}
