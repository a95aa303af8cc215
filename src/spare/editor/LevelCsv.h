#pragma once

#include <string>
#include <vector>

#include "puzzle/level/LevelRecords.h"

// A row for each level, for a spreadsheet: how it scrolls, how many cells are caged all round, and its four goals.
std::string LevelCsv(const std::vector<Data::LevelGameData>& levels);

// The same as level.csv beside the levels of a data set. False, and nothing is written, when there is no such set.
bool SaveCSVDirectly(const std::string& dataSet, const std::vector<Data::LevelGameData>& levels);
