#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Scene.h"

namespace engine {

// What scene objects carry for one room, found by the object's slot: a walk over many objects asks no component for
// its class.
template <class T>
class ObjectTable {
 public:
  // Made when there is none.
  T& Of(const SceneObject& object) {
    if (entries_.size() <= object.Slot()) entries_.resize(object.Slot() + 64);
    Entry& entry = entries_[object.Slot()];
    if (entry.id != object.Id()) entry = {object.Id(), T{}};
    return entry.value;
  }
  T* Find(const SceneObject& object) {
    if (entries_.size() <= object.Slot()) return nullptr;
    Entry& entry = entries_[object.Slot()];
    return entry.id == object.Id() ? &entry.value : nullptr;
  }

 private:
  struct Entry {
    std::uint32_t id = 0;
    T value{};
  };
  std::vector<Entry> entries_;
};

}  // namespace engine
