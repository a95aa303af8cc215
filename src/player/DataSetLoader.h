#pragma once

#include <functional>
#include <string>
#include <vector>

#include "player/DataSetDistribution.h"

// Gives the player one of the data sets, once, and makes it the one whose files are read.
class DataSetLoader {
 public:
  static const std::vector<DataSetDistribution::DataSetPair>& DataSetList();

  // At start-up, before anything reads a record of the player's: the remembered data set, or one that is drawn now.
  static void Load();
  // To the next of the list, for this run.
  static void Toggle(const std::function<void()>& onCompleteReload = {});
  static void SetDataLevel(const std::string& dataSetName);

 private:
  static std::string Draw();
  static void LoadInternal(const std::string& dataSetName);
};
