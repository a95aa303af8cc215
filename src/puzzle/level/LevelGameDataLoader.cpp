/*
 * Turns the bytes of a stored level into a record whose cells can be read by index.
 * LoadLevelGameData fetches the file of a stage and hands its text to Read, which decodes it and
 * passes on only what CheckCells accepts. Whatever is wrong travels as an exception up to
 * LoadLevelGameData, whose caller gets an empty optional.
 */
#include "puzzle/level/LevelGameDataLoader.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "puzzle/level/DataBuilder.h"

namespace Data {

namespace {

template <class T>
bool HasWater(const std::vector<T>& records) {
  return std::ranges::any_of(records, [](const T& record) { return record.blockType == BlockType::WATER; });
}

// Every cell has its records, so that the board may read them by cell.
void CheckCells(const LevelGameData& level) {
  if (level.width < 1 || level.height < 1)
    throw std::runtime_error(fmt::format("a board of {} x {} cells", level.width, level.height));
  // Both sides are widened before they are multiplied, so the product is not worked out in int;
  // the test above keeps negative sides from wrapping.
  const auto cells = static_cast<std::size_t>(level.width) * static_cast<std::size_t>(level.height);
  // Only too few records are refused: 80 layers on a 9 x 9 board give "1 of 81 cells have no
  // layer", while 82 pass.
  const auto check = [cells](std::size_t count, const char* name) {
    if (count < cells) throw std::runtime_error(fmt::format("{} of {} cells have no {}", cells - count, cells, name));
  };
  check(level.layerInfo.size(), "layer");
  check(level.blockInfo.size(), "block");
  if (!level.directionInfo.empty())
    check(level.directionInfo.size(), "direction");
  else if (HasWater(level.blockInfo) || HasWater(level.spawnInfo))
    throw std::runtime_error("a water level without directions, where nothing would refill");
  const auto isWay = [](int way) { return way >= +DirectionType::NONE && way <= +DirectionType::RIGHT; };
  for (const DirectionInfo& direction : level.directionInfo)
    if (!isWay(direction.directionType) || !isWay(direction.startDirectionType))
      throw std::runtime_error(fmt::format("a cell that leads in the direction {} from {}", direction.directionType,
                                           direction.startDirectionType));
}

}  // namespace

LevelGameData LevelGameDataLoader::Read(std::string_view bytes) {
  LevelGameData level;
  DataBuilder::Deserialize(bytes, level);
  CheckCells(level);
  return level;
}

std::optional<LevelGameData> LevelGameDataLoader::LoadLevelGameData(int index) try {
  const std::string name = fmt::format("levels/{}.bin", index);
  const auto file = engine::Resources::Load<engine::TextAsset>(name);
  if (!file) throw std::runtime_error("there is no level file " + name);
  try {
    return Read(file->text);
  } catch (const std::exception& error) {
    // Read knows no file, so the name is put in front of its message here.
    throw std::runtime_error(name + ": " + error.what());
  }
}
FAILS_WITH({})

}  // namespace Data
