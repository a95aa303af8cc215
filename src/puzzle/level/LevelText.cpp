/*
 * Reads the JSON text in which people draw a level and turns it into the records of LevelGameData.
 * ReadLevelText leads the way: plain members are mapped first, then the drawn parts are laid over
 * them, the board before the flow, which takes its size from it, and before the goals, which may
 * be counted on it. Words and letters are looked up through BlockNamed, GoalNamed, ReadLegend and
 * waysByLetter. Whatever cannot be understood ends in Fail, which throws with the line of the JSON
 * value at fault.
 */
#include "puzzle/level/LevelText.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <optional>

#include "engine/data/Json.h"
#include "puzzle/level/BoardNames.h"
#include "puzzle/level/LevelWords.h"

using engine::Json;
using engine::JsonMappingError;

namespace {

[[noreturn]] void Fail(const Json& at, const std::string& what) { throw JsonMappingError(at.Line(), "", what); }

// Goes through the enumerators that Boost.Describe knows of E, so a value can be named in a level
// text only if its enum is described with it. An unknown name gives nothing, and the caller
// decides whether that is an error.
template <class E>
std::optional<int> Named(std::string_view name) {
  std::optional<int> value;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto member) {
    if (member.name == name) value = +member.value;
  });
  return value;
}

// A name with a slip in it would be passed over, and the level would lose what stands there.
void CheckNames(const Json& json, std::initializer_list<std::string_view> words, Json known = Json::Members()) {
  // `known` is the function's own copy, so the caller's object does not grow. Only the names of
  // its members matter below, not their values.
  for (const std::string_view word : words) known[word];
  for (const auto& [name, value] : json.AsObject())
    if (!known.Find(name)) Fail(value, fmt::format("there is no '{}'", name));
}

// Unwraps what a lookup of this JSON text gave, so that an unknown word is reported at the line
// where it stands.
int MustBe(const Json& json, std::optional<int> value) {
  if (!value) Fail(json, fmt::format("there is no '{}'", json.AsText()));
  return *value;
}

int Number(const Json& json, std::string_view member, int otherwise) {
  const Json* value = json.Find(member);
  return value ? static_cast<int>(value->AsInteger()) : otherwise;
}

// { "kind": "JAM", "color": "RED", "life": 1 }
BlockInfo ReadBlock(const Json& json) {
  // An entry without a kind, such as one that only names a layer, is a NORMAL block of colour 0,
  // and its color and life are not read.
  const Json* kind = json.Find("kind");
  if (!kind) return BlockInfo(+BlockType::NORMAL, 0, 0, 0);
  auto block = BlockNamed(kind->AsText());
  if (!block) Fail(*kind, fmt::format("there is no block '{}'", kind->AsText()));
  // Replaces the colour that the kind's name may have brought along.
  if (const Json* color = json.Find("color")) block->blockColor = MustBe(*color, Named<BlockColor>(color->AsText()));
  block->blockLife = Number(json, "life", 0);
  if (block->Is(BlockBlocker::MARVANE) && block->blockLife < 1) Fail(json, "a MARVANE without a life stays for ever");
  return *block;
}

// Calls `take` with the letter of each cell.
template <class Take>
void ReadPicture(const Json& picture, int width, int height, Take take) {
  const Json::List& rows = picture.AsList();
  if (static_cast<int>(rows.size()) != height)
    Fail(picture, fmt::format("{} rows in place of {}", rows.size(), height));
  for (int y = 0; y < height; ++y) {
    // The first row of the text is the top of the board, but y counts from the bottom: with 9
    // rows, y = 0 reads rows[8]. The cells therefore come from the bottom row up, each row from
    // left to right, and ReadBoard relies on that.
    const Json& row = rows[static_cast<std::size_t>(height - 1 - y)];
    const std::string letters = row.AsText();
    if (static_cast<int>(letters.size()) != width)
      Fail(row, fmt::format("{} cells in place of {}", letters.size(), width));
    for (int x = 0; x < width; ++x)
      take(row, static_cast<std::size_t>(x * height + y), letters[static_cast<std::size_t>(x)]);
  }
}

void ReadBoard(const Json& json, Data::LevelGameData& level) {
  const Json& board = json.At("board");
  // The drawing decides the size and replaces any width and height that the text gave. The first
  // row sets the width, and ReadPicture holds all the others to it.
  level.height = static_cast<int>(board.AsList().size());
  level.width = static_cast<int>(board.At(std::size_t{0}).AsText().size());
  const auto cells = static_cast<std::size_t>(level.width * level.height);
  level.layerInfo.resize(cells);
  level.blockInfo.resize(cells);

  const auto legend = ReadLegend(json.Find("legend"));
  std::vector<std::optional<BlockInfo>> covers(cells);  // the 2 x 2 piece that lies there
  const auto height = static_cast<std::size_t>(level.height);
  ReadPicture(board, level.width, level.height, [&](const Json& row, std::size_t i, char letter) {
    const auto cell = legend.find(letter);
    if (cell == legend.end()) Fail(row, fmt::format("no legend says what '{}' is", letter));
    // The layer comes from each cell's own letter, even where a 2 x 2 piece already lies. The
    // letters of one piece may thus differ in their layers, but must name the same block, with
    // equal colour and life.
    level.layerInfo[i] = cell->second.layer;
    if (covers[i] && *covers[i] != cell->second.block)
      Fail(row, fmt::format("'{}' stands where a 2 x 2 piece lies", letter));
    if (covers[i]) return;
    level.blockInfo[i] = cell->second.block;
    // As rows come from the bottom up, a piece is met first at its lower left cell, which keeps
    // the block itself; the other three get its neighbor kind. On a board 9 high, a piece in
    // column 2 and row 3 has index 21 and takes 22 above it, 30 to its right and 31 across.
    const auto neighbor = NeighborOf(cell->second.block);
    if (!neighbor) return;
    for (const std::size_t other : {i + 1, i + height, i + height + 1}) {
      if (other >= cells || covers[other]) Fail(row, fmt::format("'{}' has no room for its 2 x 2 cells", letter));
      level.blockInfo[other] = *neighbor;
      covers[other] = cell->second.block;
    }
  });
}

void ReadFlow(const Json& flow, Data::LevelGameData& level) {
  level.directionInfo.resize(level.blockInfo.size());
  ReadPicture(flow, level.width, level.height, [&](const Json& row, std::size_t i, char letter) {
    const auto way = waysByLetter.find(letter);
    if (way == waysByLetter.end()) Fail(row, fmt::format("'{}' is no way", letter));
    level.directionInfo[i] = way->second;
  });
}

// Records that stand as they are may be too few, or lead nowhere.
void CheckCells(const Json& json, const Data::LevelGameData& level) {
  if (level.width < 1 || level.height < 1) Fail(json, "the board has no cells");
  const auto cells = static_cast<std::size_t>(level.width) * static_cast<std::size_t>(level.height);
  const auto isWay = [](int way) { return way >= 0 && way <= +DirectionType::RIGHT; };
  // The numbers must match exactly: 81 cells need 81 layers and 81 blocks, and directions for all
  // of them or for none.
  if (level.layerInfo.size() != cells || level.blockInfo.size() != cells ||
      (!level.directionInfo.empty() && level.directionInfo.size() != cells))
    Fail(json, fmt::format("not every one of the {} cells has its records", cells));
  for (const DirectionInfo& way : level.directionInfo)
    if (!isWay(way.directionType) || !isWay(way.startDirectionType)) Fail(json, "a cell leads nowhere");
}

MissionInfo ReadGoal(const std::string& name, const Json& count, const Data::LevelGameData& level) {
  const auto named = GoalNamed(name);
  if (!named) Fail(count, fmt::format("there is no goal '{}'", name));
  MissionInfo goal = *named;
  // "all" is replaced by the number found on the board, so the level's blocks and layers must be
  // complete before its goals are read.
  const bool isAll = count.IsText() && count.AsText() == "all";
  if (isAll && IsEndless(goal)) Fail(count, fmt::format("{} gives as many as are wanted: say how many", name));
  goal.missionCount = isAll ? CountOnBoard(goal, level) : static_cast<int>(count.AsInteger());
  return goal;
}

SpawnInfo ReadSpawn(const Json& json) {
  CheckNames(json, {"kind", "color", "life", "max", "min", "spawnCount", "interval", "cols", "spawnColor"});
  // The kind follows the same rules as a legend entry, so a MARVANE without a life is refused here
  // too.
  const BlockInfo block = ReadBlock(json);
  SpawnInfo rule;
  rule.blockType = block.blockType;
  rule.detailType = block.detailType;
  rule.blockColor = block.blockColor;
  rule.blockLife = block.blockLife;
  rule.max = Number(json, "max", 1);
  rule.min = Number(json, "min", 0);
  rule.spawnCount = Number(json, "spawnCount", 1);
  rule.interval = Number(json, "interval", 1);
  if (const Json* cols = json.Find("cols")) engine::FromJson(*cols, rule.cols);
  if (const Json* color = json.Find("spawnColor")) rule.spawnColor = MustBe(*color, Named<SpawnColor>(color->AsText()));
  return rule;
}

}  // namespace

// ---- words and letters ----

std::optional<BlockInfo> BlockNamed(std::string_view name) {
  // The lists are searched in turn and the first that knows the name wins. RED becomes a NORMAL
  // block of that colour, HIVE a BLOCKER with that detail; a bare BlockType comes last. Life is 0
  // in each case, for the caller to set.
  if (name == "NONE") return BlockInfo();
  if (const auto color = Named<BlockColor>(name)) return BlockInfo(+BlockType::NORMAL, 0, 0, *color);
  if (const auto item = Named<BlockItem>(name)) return BlockInfo(+BlockType::ITEM, *item, 0, 0);
  if (const auto sinker = Named<BlockSinker>(name)) return BlockInfo(+BlockType::SINKER, *sinker, 0, 0);
  if (const auto blocker = Named<BlockBlocker>(name)) return BlockInfo(+BlockType::BLOCKER, *blocker, 0, 0);
  if (const auto type = Named<BlockType>(name)) return BlockInfo(*type, 0, 0, 0);
  return {};
}

std::optional<MissionInfo> GoalNamed(std::string_view name) {
  MissionInfo goal;
  // BlockNamed would take NONE for an empty block, which nobody can collect, so it is refused
  // before that.
  if (name == "NONE") return {};
  // Block names go before layer names, so a word found in both means the block. The count stays 0
  // until the caller fills it in.
  if (const auto block = BlockNamed(name)) {
    goal.missionType = +MissionType::BLOCK;
    goal.type = block->blockType;
    goal.detailType = block->detailType;
    goal.blockColor = block->blockColor;
  } else if (const auto layer = Named<LayerType>(name)) {
    goal.missionType = +MissionType::LAYER;
    goal.type = *layer;
  } else {
    return {};
  }
  return goal;
}

// The capitals lead the same ways as the signs but set the start direction as well: '>' is {4, 0}
// and 'R' is {4, 4}.
const std::map<char, DirectionInfo> waysByLetter{
    {'v', {1, 0}}, {'^', {2, 0}}, {'<', {3, 0}}, {'>', {4, 0}}, {'D', {1, 1}},
    {'U', {2, 2}}, {'L', {3, 3}}, {'R', {4, 4}}, {' ', {0, 0}},
};

Legend ReadLegend(const Json* json) {
  // These letters and the six colours below hold in every level, so a board drawn with them alone
  // needs no legend.
  Legend legend{{'.', {{+BlockType::NORMAL, 0, 0, 0}, {}}}, {'_', {}}, {' ', {{}, {+LayerType::EMPTY, 0, 0}}}};
  for (const auto& [letter, color] : {std::pair{'B', BlockColor::BLUE},
                                      {'R', BlockColor::RED},
                                      {'P', BlockColor::PINK},
                                      {'Y', BlockColor::YELLOW},
                                      {'G', BlockColor::GREEN},
                                      {'O', BlockColor::ORANGE}})
    legend[letter] = {{+BlockType::NORMAL, 0, 0, +color}, {}};
  if (!json) return legend;
  for (const auto& [letter, entry] : json->AsObject()) {
    if (letter.size() != 1) Fail(entry, fmt::format("'{}' is not one letter", letter));
    CheckNames(entry, {"kind", "color", "life", "layer", "layerLife", "under"});
    DrawnCell& cell = legend[letter[0]];
    // The whole cell is replaced, so a level that gives 'B' a new meaning keeps nothing of the
    // blue block.
    cell = {ReadBlock(entry), {}};
    if (const Json* layer = entry.Find("layer"))
      cell.layer.layerType = MustBe(*layer, Named<LayerType>(layer->AsText()));
    if (const Json* under = entry.Find("under"))
      cell.layer.layerType2 = MustBe(*under, Named<LayerType2>(under->AsText()));
    cell.layer.layerLife = Number(entry, "layerLife", 0);
  }
  return legend;
}

std::optional<BlockInfo> NeighborOf(const BlockInfo& block) {
  static const std::pair<const char*, const char*> pieces[] = {{"BIGSINKER", "BIGSINKERNEIGHBOR"},
                                                               {"ACORN", "ACORNNEIGHBOR"},
                                                               {"COLORPOTION", "COLORPOTIONNEIGHBOR"},
                                                               {"HIVE", "HIVENEIGHBOR"},
                                                               {"MUSHROOM", "MUSHROOMNEIGHBOR"}};
  for (const auto& [main, neighbor] : pieces) {
    // Both names of a pair must be ones that BlockNamed knows, as its results are used without a
    // test. Only type and detail are compared, so a piece of any colour or life finds its
    // neighbor.
    const BlockInfo kind = *BlockNamed(main);
    if (kind.blockType != block.blockType || kind.detailType != block.detailType) continue;
    BlockInfo info = *BlockNamed(neighbor);
    info.blockColor = block.blockColor;
    info.blockLife = 99;  // it goes with the main one
    return info;
  }
  return {};
}

int CountOnBoard(const MissionInfo& goal, const Data::LevelGameData& level) {
  int count = 0;
  // Each cell with the layer counts once, whatever its layerLife.
  if (goal.missionType == MissionType::LAYER)
    return static_cast<int>(std::ranges::count(level.layerInfo, goal.type, &LayerInfo::layerType));
  for (const BlockInfo& block : level.blockInfo) {
    // The other three cells of a 2 x 2 piece hold its neighbor kind, which differs here, so the
    // piece is counted once.
    if (block.blockType != goal.type || block.detailType != goal.detailType) continue;
    if (goal.blockColor != BlockColor::RANDOM && goal.blockColor != block.blockColor) continue;
    // These give a piece for every hit.
    const bool isTree = block.Is(BlockBlocker::ACORN) || block.Is(BlockBlocker::COLORPOTION) ||
                        (block.Is(BlockBlocker::MUSHROOM) && goal.blockColor == BlockColor::RANDOM);
    // An ACORN with a life of 3 counts as 4 and a MARVANE with a life of 3 as 3; blocks without
    // such a rule count as 1. A MUSHROOM follows the ACORN only if the goal takes any colour.
    count += isTree ? block.blockLife + 1 : block.Is(BlockBlocker::MARVANE) ? block.blockLife : 1;
  }
  return count;
}

bool IsEndless(const MissionInfo& goal) {
  // The number in detailType has a meaning only together with the type, which is why BLOCKER is
  // tested as well.
  const auto isOf = [&goal](BlockBlocker kind) { return goal.detailType == kind; };
  return goal.missionType == MissionType::BLOCK && goal.type == BlockType::BLOCKER &&
         (isOf(BlockBlocker::BALLOON) || isOf(BlockBlocker::BUTTERFLY) || isOf(BlockBlocker::LAMP));
}

Data::LevelGameData ReadLevelText(std::string_view text) {
  const Json json = Json::Parse(text);
  Data::LevelGameData level;
  if (!json.Find("blockInfo"))  // other tools' records may hold more
    CheckNames(json, {"goals", "spawns", "legend", "board", "flow", "scroll"}, engine::ToJson(level));
  // Must come before the drawn parts: they replace what is mapped here, while spawns and goals are
  // added behind any spawnInfo and missionInfo.
  engine::FromJson(json, level);
  if (json.Find("board")) ReadBoard(json, level);
  if (const Json* flow = json.Find("flow")) ReadFlow(*flow, level);
  CheckCells(json, level);
  if (const Json* scroll = json.Find("scroll")) level.mapMove = MustBe(*scroll, Named<MapMove>(scroll->AsText()));
  if (const Json* spawns = json.Find("spawns"))
    for (const Json& rule : spawns->AsList()) level.spawnInfo.push_back(ReadSpawn(rule));
  if (const Json* goals = json.Find("goals"))
    for (const auto& [name, count] : goals->AsObject()) level.missionInfo.push_back(ReadGoal(name, count, level));
  for (const MissionInfo& goal : level.missionInfo) WordOf(goal);  // or nobody knows what it wants
  // Both lists are empty by default, so one that was left out is caught here as well.
  if (level.rate.empty() || level.easyRate.empty()) Fail(json, "a level needs both rate and easyRate");
  return level;
}

bool IsSameGoal(MissionInfo one, const MissionInfo& other) {
  // `one` is a copy, so its count can be made equal to leave only the rest to compare: 10 RED and
  // 20 RED are the same goal.
  one.missionCount = other.missionCount;
  return one == other;
}

std::vector<MissionInfo> GoalsForAll(std::string_view text) {
  // Collects the goals whose count is a word rather than a number; their missionCount stays 0. The
  // text must have passed ReadLevelText before, because the result of GoalNamed is used without a
  // test.
  std::vector<MissionInfo> kinds;
  const Json json = Json::Parse(text);
  if (const Json* goals = json.Find("goals"))
    for (const auto& [name, count] : goals->AsObject())
      if (count.IsText()) kinds.push_back(*GoalNamed(name));
  return kinds;
}
