#pragma once

#include <algorithm>
#include <map>
#include <string>

#include "foundation/Host.h"
#include "foundation/TSNLogger.h"

// What the present scene brings of a kind, by the names of its objects. Of two with the same name the first stays.
template <class T>
class ByName {
 public:
  // False when the name is taken.
  bool Add(const std::string& name, Ref<T> one) {
    Ref<T>& place = all_[name];
    if (place) TSNLogger::LogWarning("there is another " + name + " already");
    return !place && (place = one, true);
  }
  void Remove(const std::string& name) { all_.erase(name); }
  // Nothing, and a warning, if there is none.
  Ref<T> Find(const std::string& name) const {
    const auto found = all_.find(name);
    if (found != all_.end() && found->second) return found->second;
    TSNLogger::LogWarning("there is no " + name);
    return {};
  }
  int Count() const {
    return static_cast<int>(std::ranges::count_if(all_, [](const auto& entry) { return bool(entry.second); }));
  }

 private:
  std::map<std::string, Ref<T>> all_;
};
