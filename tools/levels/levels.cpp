// Makes the level files and the data-set root that the game loads from the levels as people draw them.
//
//   levels ASSETS        reads ASSETS/levels/0.json, 1.json and on

#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

#include "engine/data/Json.h"
#include "puzzle/level/DataBuilder.h"
#include "puzzle/level/LevelIndex.h"
#include "puzzle/level/LevelText.h"

namespace {

std::string Read(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("cannot read " + path.string());
  return {std::istreambuf_iterator<char>(file), {}};
}

void Write(const std::filesystem::path& path, const std::string& bytes) {
  std::ofstream file(path, std::ios::binary);
  file << bytes;
  if (!file.flush()) throw std::runtime_error("cannot write " + path.string());
}

void MakeAll(const std::filesystem::path& assets) {
  Data::LevelIndex index;
  index.itemUnlockLevel.emplace();
  for (int stage = 0;; ++stage) {
    const auto text = assets / "levels" / fmt::format("{}.json", stage);
    if (!std::filesystem::exists(text)) break;
    Data::LevelGameData level;
    try {
      level = ReadLevelText(Read(text));
    } catch (const std::exception& error) {
      throw std::runtime_error(text.string() + ": " + error.what());
    }
    level.stage = stage;
    level.key = fmt::format("levelData.{}", stage);
    Write(assets / "levels" / fmt::format("{}.bin.bytes", stage), DataBuilder::Serialize(level));

    Data::LevelEntry& entry = index.levelData.emplace_back();
    entry.stage = stage;
    entry.missionInfo = level.missionInfo;
    entry.isHardLevel = level.isHardLevel;
    entry.author = level.author;
  }
  index.pathEnd = static_cast<int>(engine::Json::Parse(Read(assets / "levels/path.json")).At("end").AsInteger());
  index.SetKeys();
  Write(assets / "Data.Root.MASTER.bin.bytes", DataBuilder::Serialize(index));
}

}  // namespace

int main(int count, char** arguments) try {
  if (count != 2) throw std::runtime_error("usage: levels ASSETS");
  MakeAll(arguments[1]);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
