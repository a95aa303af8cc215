#pragma once

#include <any>
#include <optional>
#include <string>
#include <vector>

#include "puzzle/level/LevelRecords.h"

// A step of a tutorial that code makes, beside those of the level files.
struct TutorialStep : Data::TutorialModel {
  int num = 0;
  std::any obj;                          // what it points at
  std::vector<std::string> postfixList;  // of the data sets that it is for

  // Nothing changes nothing.
  void SetTutorialPostfix(const std::optional<std::vector<std::string>>& postfixes) {
    if (postfixes) postfixList = *postfixes;
  }
};
