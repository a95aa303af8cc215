#pragma once

#include <algorithm>
#include <deque>
#include <functional>
#include <stdexcept>
#include <vector>

#include "foundation/Guard.h"

namespace utility {

// Gives its greatest element first. Equal ones leave in no fixed order.
template <class T>
class PriorityQueue {
 public:
  // `comparison` answers like a subtraction: positive when the first goes before the second.
  explicit PriorityQueue(std::function<int(const T&, const T&)> comparison)
      : isLess_([comparison](const T& a, const T& b) { return comparison(a, b) < 0; }) {}
  PriorityQueue() : isLess_(std::less<T>()) {}

  int Count() const { return static_cast<int>(heap_.size()); }
  void Enqueue(T data) {
    heap_.push_back(std::move(data));
    std::push_heap(heap_.begin(), heap_.end(), isLess_);
  }
  // An empty queue gives the empty value and a warning.
  T Dequeue() try {
    Peek();
    std::pop_heap(heap_.begin(), heap_.end(), isLess_);
    T greatest = std::move(heap_.back());
    heap_.pop_back();
    return greatest;
  }
  FAILS_WITH({})
  // Throws when there is none.
  const T& Peek() const { return heap_.at(0); }
  std::vector<T> GetSortedList() const {
    std::vector<T> sorted = heap_;
    std::sort_heap(sorted.begin(), sorted.end(), isLess_);
    std::ranges::reverse(sorted);
    return sorted;
  }

 private:
  std::function<bool(const T&, const T&)> isLess_;
  std::vector<T> heap_;
};

// Forgets its oldest element when one more would not fit. Elements are walked from the newest on.
template <class T>
class FixedSizeStack {
 public:
  explicit FixedSizeStack(int size) : maxSize_(size) {}

  int Push(T item) try {
    if (maxSize_ < 1) throw std::length_error("a stack without room");
    items_.push_front(std::move(item));
    if (Count() > maxSize_) items_.pop_back();
    return Success;
  }
  FAILS_WITH(Fail)
  // An empty stack gives the empty value and a warning.
  T Pop() {
    T newest = Peek();
    if (!items_.empty()) items_.pop_front();
    return newest;
  }
  T Peek() const try {
    if (items_.empty()) throw std::logic_error("Stack is empty.");
    return items_.front();
  }
  FAILS_WITH({})
  void Clear() { items_.clear(); }
  bool Contains(const T& item) const { return std::ranges::find(items_, item) != items_.end(); }
  int Count() const { return static_cast<int>(items_.size()); }

  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }

 private:
  int maxSize_;
  std::deque<T> items_;
};

}  // namespace utility
