/*
 * Builds the tables that tell a form how to show a level and its tutorial: a row pairs the dotted
 * path of a value with its label, names, bounds and the condition under which it shows. LevelRows
 * and TutorialRows list their own rows and call AddBlock for the group of rows that describes a
 * block, which missions, spawns and tutorials share. One path can stand in several rows; their
 * conditions then decide which of them applies. The tables are built anew at each call and keep no
 * state here.
 */
#include "editor/pages/LevelRows.h"

#include "puzzle/control/HeuristicScriptable.h"
#include "puzzle/level/BoardNames.h"
#include "puzzle/level/LevelRecords.h"

using engine::Json;

namespace {

using Condition = Form::Condition;

template <class E>
Condition Is(const char* member, E value) {
  // The condition compares numbers, so an enum value is handed on as its int.
  return Form::Is(member, static_cast<int>(value));
}

// Without the parts of larger pieces, which come with those.
template <class E>
FormNames KindsOf() {
  FormNames names = NamesOf<E>();
  std::erase_if(names, [](const auto& name) { return name.first.ends_with("NEIGHBOR"); });
  return names;
}

// What kind of block a record names: its type, and what that asks for.
void AddBlock(Form::Table& rows, const std::string& around, const char* type, Condition isBlock) {
  // Row paths carry the prefix, but the conditions name bare members: with "missionInfo." the row
  // is "missionInfo.detailType", while its condition asks for "type".
  const auto add = [&](const char* member, Form::Row row) {
    // A row without a condition of its own gets isBlock alone, because an empty condition must not
    // be passed to Both.
    row.when = row.when ? Form::Both(isBlock, row.when) : isBlock;
    rows.emplace_back(around + member, std::move(row));
  };
  add(type, {.label = "BlockType", .names = NamesOf<BlockType>()});
  // Three rows share the path of detailType, whose number means something different for each block
  // type. As type holds one value at a time, at most one of the three shows.
  add("detailType", {.label = "Item", .names = NamesOf<BlockItem>(), .when = Is(type, BlockType::ITEM)});
  add("detailType", {.label = "Sinker", .names = KindsOf<BlockSinker>(), .when = Is(type, BlockType::SINKER)});
  add("detailType", {.label = "Blocker", .names = KindsOf<BlockBlocker>(), .when = Is(type, BlockType::BLOCKER)});
  // The number of CHAMELEON means a chameleon just among blockers; an item or sinker may have the
  // same number in detailType. So the type is checked as well.
  const Condition isChameleon = Form::Both(Is(type, BlockType::BLOCKER), Is("detailType", BlockBlocker::CHAMELEON));
  add("blockColor", {.label = "BlockColor",
                     .names = NamesOf<BlockColor>(),
                     .when = Form::Either(Is(type, BlockType::NORMAL), isChameleon)});
}

// Gives the range of indices into heuristicChoice: three sets give 0 to 2. The size becomes a
// double before 1 is taken off, so that an empty list gives -1, raised to 0, and not a huge
// unsigned number.
FormBounds WeightSets() {
  const std::size_t sets = HeuristicScriptable::Instance().heuristicChoice.size();
  return {0, std::max(static_cast<double>(sets) - 1, 0.)};
}

}  // namespace

// The order of the steps matters little to the conditions, but a new row for a member that has
// different meanings needs a condition that excludes the rows already there.
Form::Table LevelRows() {
  // These name the parts of rate and easyRate by position, so their order must match the order in
  // which the colors are stored.
  const std::vector<std::string> colors{"BLUE", "RED", "PINK", "YELLOW", "GREEN", "ORANGE"};
  const FormBounds count{0, 99999};
  const Condition isBlock = Is("missionType", MissionType::BLOCK), isLayer = Is("missionType", MissionType::LAYER);
  // This looks at type and detailType alone. A layer mission keeps its LayerType in the same
  // member type, where the number of BLOCKER could turn up too, so the blockLife row joins this
  // with isBlock.
  const Condition isBrooch = Form::Both(Is("type", BlockType::BLOCKER), Is("detailType", BlockBlocker::BROOCH));

  Form::Table rows{{"missionInfo.missionType", {.label = "MissionType", .names = NamesOf<MissionType>()}}};
  // A mission calls the member "type" where a spawn calls it "blockType"; the name is passed in
  // because the conditions on the block's kind must ask for the same member.
  AddBlock(rows, "missionInfo.", "type", isBlock);
  // A spawn is a block in every case, so the outer condition is always true and the rows depend on
  // the block type alone.
  AddBlock(rows, "spawnInfo.", "blockType", [](const Json&) { return true; });
  // "missionInfo.type" comes a second time here, now with the names of LayerType. AddBlock gave it
  // those of BlockType under isBlock; isLayer excludes that, as missionType cannot be both.
  // WeightSets is passed as a function and not called, so the number of sets is not fixed while
  // the table is built.
  rows.insert(
      rows.end(),
      {
          {"hueristicType", {.label = "HueristicType", .slider = WeightSets}},
          {"mapMove", {.label = "MapMoveType", .names = NamesOf<MapMove>()}},
          {"touchLimit", {.label = "Move", .bounds = count}},
          {"isHardLevel", {}},

          {"missionInfo", {.label = "Mission", .entry = "<< Mission {} >>", .longest = 4, .isOpen = true}},
          {"missionInfo.type", {.label = "LayerType", .names = NamesOf<LayerType>(), .when = isLayer}},
          {"missionInfo.blockLife", {.label = "BlockLife", .bounds = count, .when = Form::Both(isBlock, isBrooch)}},
          {"missionInfo.missionCount", {.label = "Count", .bounds = count, .when = Form::Either(isBlock, isLayer)}},

          {"spawnInfo", {.label = "Spawn Length", .entry = "<< Spawn {} >>"}},
          {"spawnInfo.blockLife", {.label = "Life", .bounds = count}},
          {"spawnInfo.max", {.label = "Max", .bounds = count}},
          {"spawnInfo.min", {.label = "Min", .bounds = count}},
          {"spawnInfo.spawnCount", {.label = "Spawn Count", .bounds = count}},
          {"spawnInfo.interval", {.label = "Interval", .bounds = count}},
          {"spawnInfo.spawnColor", {.label = "SpawnColor", .names = NamesOf<SpawnColor>()}},
          {"spawnInfo.cols", {.label = "colsCount", .bounds = {0, 98}, .entry = "x", .longest = 99}},

          {"author", {}},
          {"width", {.bounds = {1, 99}}},
          {"height", {.bounds = {1, 99}}},
          {"starCondition", {.label = "starCount", .bounds = {0, 1e9}, .parts = {"star1", "star2", "star3"}}},
          {"rate", {.bounds = count, .parts = colors}},
          {"dynamicRate", {.bounds = count}},
          {"easyRate", {.bounds = count, .parts = colors}},
      });
  // Cells are painted. A level's name is its place.
  for (const char* member : {"key", "stage", "layerInfo", "blockInfo", "directionInfo", "tutorial"})
    rows.push_back({member, {.hidden = true}});
  return rows;
}

// The lists below "tutorial" depend on tutorialType: points, items, blocks or layers. LAYERTYPE
// and LAYERTYPE2 share one list, whose entries have a row for each of the two layer enums.
Form::Table TutorialRows() {
  using Type = Data::TutorialModel::TutorialDetailType;
  // Shortens the conditions below; the member is again named without its path.
  const auto isOf = [](Type type) { return Is("tutorialType", type); };
  Form::Table rows{
      {"*", {.hidden = true}},
      {"tutorial", {.label = "Tutorial", .entry = "Tutorial {}", .isOpen = true}},
      {"tutorial.turn", {.bounds = {0, 999}}},
      {"tutorial.isFinger", {}},
      {"tutorial.message", {}},
      {"tutorial.touchType", {.names = NamesOf<Data::TutorialModel::TutorialTouchType>()}},
      {"tutorial.tutorialType", {.names = NamesOf<Type>()}},
      {"tutorial.position", {}},
      {"tutorial.pointArray", {.label = "Point", .when = isOf(Type::POINT), .entry = "Point {}", .isOpen = true}},
      {"tutorial.pointArray.x", {.label = "point.x"}},
      {"tutorial.pointArray.y", {.label = "point.y"}},
      {"tutorial.itemIndexArray", {.label = "Item", .when = isOf(Type::ITEM), .entry = "item", .isOpen = true}},
      {"tutorial.blockInfoArray",
       {.label = "Block", .when = isOf(Type::BLOCKTYPE), .entry = "Block {}", .isOpen = true}},
      {"tutorial.layerInfoArray",
       {.label = "Layer",
        .when = Form::Either(isOf(Type::LAYERTYPE), isOf(Type::LAYERTYPE2)),
        .entry = "Layer {}",
        .isOpen = true}},
      {"tutorial.layerInfoArray.layerType", {.names = NamesOf<LayerType>()}},
      {"tutorial.layerInfoArray.layerLife", {.hidden = true}},
      {"tutorial.layerInfoArray.layerType2", {.names = NamesOf<LayerType2>()}},
      {"tutorial.isShow", {.hidden = true}},  // never stored
  };
  // Whether the list of blocks shows is settled by its own row, for BLOCKTYPE. Within an entry
  // nothing more needs to be asked, hence the condition that is always true.
  AddBlock(rows, "tutorial.blockInfoArray.", "blockType", [](const Json&) { return true; });
  return rows;
}
