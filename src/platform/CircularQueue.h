#pragma once

#include <vector>

#include "foundation/Guard.h"

namespace platform {

// Keeps the newest entries: one beyond MaxCount drops the oldest. A lower MaxCount shortens nothing by itself.
template <class T>
class CircularQueue : public std::vector<T> {
 public:
  int MaxCount;

  explicit CircularQueue(int maxCount) : MaxCount(maxCount) {}

  void Add(T item) {
    this->push_back(std::move(item));
    if (static_cast<int>(this->size()) > MaxCount) this->erase(this->begin());
  }
  // The newest. An empty one gives the empty value and an error.
  T Pop() try {
    if (this->empty()) throw std::out_of_range("an empty queue");
    T last = std::move(this->back());
    this->pop_back();
    return last;
  }
  FAILS_WITH({})
};

}  // namespace platform
using platform::CircularQueue;
