// Makes the level files and the data-set root that the game loads from the levels as people draw them.
//
//   levels ASSETS        reads ASSETS/levels/0.json, 1.json and on

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "puzzle/level/LevelFolder.h"

int main(int count, char** arguments) try {
  if (count != 2) throw std::runtime_error("usage: levels ASSETS");
  MakeGameFiles(std::filesystem::absolute(arguments[1]).string());
} catch (const std::exception& error) {
  std::fprintf(stderr, "%s\n", error.what());
  return 1;
}
