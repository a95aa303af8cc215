#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "foundation/Singleton.h"

namespace utility {

// The assets through which things of one kind are found by name: the main ones, which the lobby loads anew, and behind
// them what others have added, which stays. The first that knows a name serves it. From the start the main one is the
// asset that is named like the record.
template <class Scriptable>
class CacheList : public Singleton<CacheList<Scriptable>> {
 public:
  using Entry = engine::Asset<Scriptable>;

  CacheList() { Initialize({engine::Resources::Load<Scriptable>(engine::TypeName<Scriptable>())}); }

  // Missing ones do not count; without any other the old ones stay.
  void Initialize(std::vector<Entry> entries) {
    std::erase_if(entries, [](const Entry& entry) { return !entry; });
    if (!entries.empty()) main_ = std::move(entries);
  }
  void Add(const Entry& entry) {
    if (entry && !Holds(main_, entry) && !Holds(added_, entry)) added_.push_back(entry);
  }
  void Remove(const Entry& entry) {
    std::erase(main_, entry);
    std::erase(added_, entry);
  }

  // What `find` makes of the first asset that has it, or nothing.
  template <class Find>
  std::invoke_result_t<Find, const Scriptable&> FindFirst(const Find& find) const {
    for (const auto* entries : {&main_, &added_})
      for (const Entry& entry : *entries)
        if (auto found = find(*entry)) return found;
    return {};
  }

  // Whoever looks for something before there is any asset has forgotten one.
  bool CheckAny() const {
    if (!main_.empty() || !added_.empty()) return true;
    const std::string name(engine::TypeName<Scriptable>());
    engine::Log::Error(name + "이(가) 없어서 캐시가 초기화되지 않았습니다. assets 폴더에 " + name +
                       ".asset 파일을 만들고 사용할 에셋을 등록해 주세요.");
    return false;
  }

 private:
  static bool Holds(const std::vector<Entry>& entries, const Entry& entry) {
    return std::ranges::find(entries, entry) != entries.end();
  }

  std::vector<Entry> main_, added_;
};

}  // namespace utility
