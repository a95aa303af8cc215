#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

// Which share of the players gets which data set, in percent.
struct DataSetDistribution {
  struct DataSetPair {
    std::string dataSet;
    int prob = 0;
    BOOST_DESCRIBE_CLASS(DataSetPair, (), (dataSet, prob), (), ())
  };

  std::vector<DataSetPair> probList;

  // Read once. An unreadable one is logged and counts as empty, which gives everybody the main data set.
  static DataSetDistribution& Instance();
  static void ClearInstance();

  // False when it could not be written.
  bool Save() const;
  // Every data set has its file, and the shares make up the whole.
  bool Validate() const;

  BOOST_DESCRIBE_CLASS(DataSetDistribution, (), (probList), (), ())
};
