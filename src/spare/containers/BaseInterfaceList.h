#pragma once

#include <algorithm>
#include <vector>

#include "foundation/Guard.h"

namespace platform {

// The base of registries of listeners, who are called in the order in which they joined.
template <class T>
class BaseInterfaceList {
 public:
  void Add(T item) { list_.push_back(std::move(item)); }
  void Remove(const T& item) {
    const auto found = std::ranges::find(list_, item);
    if (found != list_.end()) list_.erase(found);
  }

 protected:
  // Ends with the first one that fails, and then answers Fail. Who joins or leaves meanwhile counts from the next time.
  template <class Action, class... Arguments>
  int Traverse(Action action, const Arguments&... arguments) try {
    for (T& item : std::vector(list_)) action(item, arguments...);
    return Success;
  }
  FAILS_WITH(Fail)

 private:
  std::vector<T> list_;
};

}  // namespace platform
using platform::BaseInterfaceList;
