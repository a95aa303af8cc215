/*
 * Loads the shares of the data sets from a resource, keeps them with the current World, and can
 * write them back or check them. Instance reads on first use, and ClearInstance makes the next
 * call read again.
 */
#include "player/DataSetDistribution.h"

#include <optional>
#include <stdexcept>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"

namespace {

constexpr const char* fileName = "DataSetDistribution";
std::optional<DataSetDistribution>& Loaded() { return World::Current().Own<std::optional<DataSetDistribution>>(); }

DataSetDistribution Read() try {
  const auto file = engine::Resources::Load<engine::TextAsset>(fileName);
  if (!file || file->text.empty()) return {};
  return engine::FromJsonText<DataSetDistribution>(file->text);
}
FAILS_WITH({})

}  // namespace

DataSetDistribution& DataSetDistribution::Instance() {
  std::optional<DataSetDistribution>& loaded = Loaded();
  // An empty result fills the optional too, so a missing file is not looked for at every call.
  if (!loaded) loaded = Read();
  return *loaded;
}

void DataSetDistribution::ClearInstance() { Loaded().reset(); }

bool DataSetDistribution::Save() const try {
  engine::Files::Write(engine::Resources::Folder() + "/" + std::string(fileName) + ".json",
                       engine::ToJsonText(*this) + "\n");
  return true;
}
FAILS_WITH(false)

bool DataSetDistribution::Validate() const try {
  if (probList.empty()) return false;
  int sum = 0;
  for (const DataSetPair& pair : probList) {
    const std::string name = "Data.Root." + engine::Files::PathPart(pair.dataSet) + ".bin.bytes";
    if (!engine::Files::Exists(engine::Resources::Folder() + "/" + name)) return false;
    sum += pair.prob;
  }
  // Shares of 50, 30 and 20 pass; 60 and 30 do not. An empty list has failed above, although Read
  // accepts one.
  return sum == 100;
}
FAILS_WITH(false)
