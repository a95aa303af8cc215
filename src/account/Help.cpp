#include "account/Help.h"

#include <algorithm>

#include "foundation/Host.h"

namespace {
struct MetaData {
  engine::TextPairs pairs;
};
}  // namespace

const engine::TextPairs& Help::CustomMetaData() { return World::Current().Own<MetaData>().pairs; }

void Help::SetCustomMetaData(const std::string& metaKey, std::string metaValue) {
  engine::TextPairs& pairs = World::Current().Own<MetaData>().pairs;
  std::erase_if(pairs, [&](const auto& pair) { return pair.first == metaKey; });
  pairs.emplace_back(metaKey, std::move(metaValue));
}
