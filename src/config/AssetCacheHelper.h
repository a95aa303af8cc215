#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/CacheList.h"

namespace utility {

// Named assets of one kind. `assets` is the list of the record that holds them.
template <class Record, auto assets>
class AssetCacheHelper {
 public:
  using Scriptable = engine::Asset<Record>;
  using Named = typename std::remove_cvref_t<decltype(std::declval<Record>().*assets)>::value_type;

  // Replaces the main assets. What was added by others stays.
  static void InitializeManually(std::vector<Scriptable> scriptables) {
    return List().Initialize(std::move(scriptables));
  }
  static void Add(const Scriptable& scriptable) { return List().Add(scriptable); }
  static void Remove(const Scriptable& scriptable) { return List().Remove(scriptable); }

  // Nothing, with a line in the log, when none has it.
  static Named Get(std::string_view name) {
    const auto find = [name](const Record& record) {
      for (const Named& asset : record.*assets)
        if (asset && asset.Name() == name) return asset;
      return Named();
    };
    const Named found = List().FindFirst(find);
    if (!found && List().CheckAny())
      engine::Log::Error("CANNOT FIND " + std::string(Record::kind) + ": " + std::string(name));
    return found;
  }

 private:
  static CacheList<Record>& List() { return CacheList<Record>::Instance(); }
};

}  // namespace utility
