#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <vector>

namespace engine {

// Thrown when code uses a scene object or component that is gone or never was.
class MissingObject : public std::runtime_error {
 public:
  MissingObject() : std::runtime_error("a missing object was used") {}
};

// Whether the holder of a slot still lives. Every Ref looks here, never into the object's own memory.
struct Life {
  std::uint32_t id = 0;
  bool alive = false;
};

// What can be referred to: it takes a slot when it is made and an id that is never given again.
class Living {
 public:
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;

  std::uint32_t Id() const { return id_; }
  std::uint32_t Slot() const { return slot_; }
  bool IsAlive() const { return lives[slot_].id == id_ && lives[slot_].alive; }

  static const Life& LifeOf(std::uint32_t slot) { return lives[slot]; }

 protected:
  Living();
  virtual ~Living() = default;

  // From now on every Ref tests false; what was already read may still be used until Vacate.
  void Die() { lives[slot_].alive = false; }
  // From now on using a Ref throws.
  void Vacate();

 private:
  static inline std::vector<Life> lives{Life{UINT32_MAX, false}};  // slot 0 answers for empty refs
  static inline std::vector<std::uint32_t> freeSlots;
  static inline std::uint32_t lastId = 0;

  std::uint32_t slot_;
  std::uint32_t id_;
};

// Holds a scene object, a component or an interface of one without keeping it alive. A plain value of 16 bytes.
// It tests false once its target is destroyed; the target's own fields stay readable until the end of that frame,
// afterwards its use throws MissingObject.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : target_(target) {
    if (target) Borrow(HolderOf(*target));
  }
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Ref(const Ref<U>& other) : target_(other.target_), slot_(other.slot_), id_(other.id_) {}
  // An interface has no slot of its own: it borrows that of the component behind it.
  Ref(T* target, const Living& holder) : target_(target) { Borrow(holder); }

  explicit operator bool() const {
    const Life& life = Living::LifeOf(slot_);
    return life.id == id_ && life.alive;
  }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (Living::LifeOf(slot_).id != id_) throw MissingObject();
    return *target_;
  }
  // The target's number, which outlives it; 0 for none.
  std::uint32_t Id() const { return id_; }
  std::uint32_t Slot() const { return slot_; }

  // The same object, alive or not.
  friend bool operator==(const Ref& a, const Ref& b) { return a.id_ == b.id_; }

 private:
  template <class U>
  friend class Ref;

  static const Living& HolderOf(T& target) {
    if constexpr (std::is_convertible_v<T*, const Living*>)
      return target;
    else
      return dynamic_cast<const Living&>(target);
  }
  void Borrow(const Living& holder) {
    slot_ = holder.Slot();
    id_ = holder.Id();
  }

  T* target_ = nullptr;
  std::uint32_t slot_ = 0;
  std::uint32_t id_ = 0;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  std::size_t operator()(const engine::Ref<T>& ref) const { return ref.Id(); }
};
