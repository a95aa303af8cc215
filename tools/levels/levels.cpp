// Makes the level files and the data-set roots that the game loads from the levels as people draw them.
//
//   levels ASSETS        reads ASSETS/levels/0.json, 1.json and on, and the same in each folder beside them

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "puzzle/level/LevelFolder.h"

int main(int count, char** arguments) try {
  if (count != 2) throw std::runtime_error("usage: levels ASSETS");
  const std::string assets = std::filesystem::absolute(arguments[1]).string();
  for (const std::string& dataSet : LevelFolder::DataSets(assets)) MakeGameFiles(assets, dataSet);
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
