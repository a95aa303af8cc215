#pragma once

#include <concepts>
#include <memory>
#include <mutex>
#include <vector>

#include "foundation/Guard.h"

namespace utility {

// An object that is used again and again: it is told when somebody takes it and when it goes back.
class IPoolable {
 public:
  virtual void OnPrepared() {}
  virtual void OnAbandoned() {}

 protected:
  virtual ~IPoolable() = default;
};

// Spare objects of a class, for any thread.
template <std::derived_from<IPoolable> T>
class SimplePool {
 public:
  // Goes back to its pool by itself when its holder lets go of it. The pool outlives it.
  struct GoBack {
    SimplePool* pool;
    void operator()(T* used) const { pool->Abandon(std::unique_ptr<T>(used)); }
  };
  using Lent = std::unique_ptr<T, GoBack>;

  SimplePool() = default;
  explicit SimplePool(int capacity) { Reserve(capacity); }

  Lent Get() {
    std::unique_ptr<T> spare;
    {
      const std::scoped_lock lock(mutex_);
      if (!reserved_.empty()) {
        spare = std::move(reserved_.back());
        reserved_.pop_back();
      }
    }
    if (!spare) spare = std::make_unique<T>();
    spare->OnPrepared();
    return Lent(spare.release(), GoBack{this});
  }
  // Has at least that many to spare.
  void Reserve(int capacity) { WarmUp(capacity - Count()); }
  // That many more.
  void WarmUp(int count) {
    for (int i = 0; i < count; ++i) Keep(std::make_unique<T>());
  }
  void Clear() {
    const std::scoped_lock lock(mutex_);
    reserved_.clear();
  }
  int Count() const {
    const std::scoped_lock lock(mutex_);
    return static_cast<int>(reserved_.size());
  }

 private:
  void Abandon(std::unique_ptr<T> used) try {
    used->OnAbandoned();
    Keep(std::move(used));
  }
  FAILS_WITH()
  void Keep(std::unique_ptr<T> spare) {
    const std::scoped_lock lock(mutex_);
    reserved_.push_back(std::move(spare));
  }

  mutable std::mutex mutex_;
  std::vector<std::unique_ptr<T>> reserved_;
};

// As the game's services call it.
template <std::derived_from<IPoolable> T>
using Pool = SimplePool<T>;

// The program's one pool of each class.
struct PoolHelper {
  template <class T>
  static SimplePool<T>& GetPool() {
    static SimplePool<T> pool;
    return pool;
  }
  template <class T>
  static typename SimplePool<T>::Lent Get() {
    return GetPool<T>().Get();
  }
  template <class T>
  static void Reserve(int capacity) {
    GetPool<T>().Reserve(capacity);
  }
};

}  // namespace utility
