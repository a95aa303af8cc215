#include "player/DataSetLoader.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "foundation/Guard.h"
#include "platform/Profile.h"
#include "player/Root.h"
#include "utilities/ZDTool.h"

namespace {

constexpr const char* masterName = "MASTER";
constexpr const char* dataSetKey = "DataSet";

struct LastLoaded {
  std::string name;  // other than the master's
};
std::string& LastLoadedName() { return World::Current().Own<LastLoaded>().name; }

}  // namespace

const std::vector<DataSetDistribution::DataSetPair>& DataSetLoader::DataSetList() {
  return DataSetDistribution::Instance().probList;
}

void DataSetLoader::Load() try {
  std::string name = engine::Preferences::GetText(dataSetKey);
  const auto isListed = [&](const auto& pair) { return pair.dataSet == name; };
  if (name.empty() || std::ranges::none_of(DataSetList(), isListed)) {
    name = Draw();
    engine::Preferences::SetText(dataSetKey, name);
  }
  LoadInternal(name);
}
FAILS_WITH()

// A device always draws the same. Shares that do not make up the whole leave the rest of the players to the master.
std::string DataSetLoader::Draw() {
  const int drawn = ZDCommon::ZDTool::GetUniqueIndex(100);
  if (drawn < 0) return masterName;  // the device has no number
  int sum = 0;
  for (const auto& pair : DataSetList())
    if (drawn < (sum += pair.prob)) return pair.dataSet;
  return masterName;
}

// Every data set plays on the master's root; its own name stays with the profile and the texts.
void DataSetLoader::LoadInternal(const std::string& dataSetName) {
  if (dataSetName != masterName) LastLoadedName() = dataSetName;
  Root::SetPostfix(masterName);
  Root::Reload();
  if (dataSetName != masterName) Root::SetPostfix(dataSetName);
  Profile::SetPrefix("." + dataSetName);
}

void DataSetLoader::Toggle(const std::function<void()>& onCompleteReload) try {
  const auto& list = DataSetList();
  auto next = std::ranges::find(list, LastLoadedName(), &DataSetDistribution::DataSetPair::dataSet);
  if (next == list.end()) {
    LoadInternal(masterName);
  } else {
    if (++next == list.end()) next = list.begin();
    LoadInternal(std::string(next->dataSet));
  }
  if (onCompleteReload) onCompleteReload();
}
FAILS_WITH()

void DataSetLoader::SetDataLevel(const std::string& dataSetName) try { LoadInternal(dataSetName); }
FAILS_WITH()
