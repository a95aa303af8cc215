#pragma once

#include <array>
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Life.h"
#include "engine/core/Math.h"
#include "engine/core/Rect.h"

namespace engine {

class Coroutine;
class SceneObject;
class World;

// Behaviour on a scene object. The world calls the hooks; a class overrides those it needs, in public.
class Component : public Living {
 public:
  SceneObject& Object() const {
    if (!object_) throw MissingObject();
    return *object_;
  }
  // The first component of a class or interface on the same object, or nothing.
  template <class T>
  Ref<T> Get() const;

  // Switched on and its object active in the tree.
  bool IsActive() const { return active_; }
  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled);

  // Once, inside the call that makes the component, or inside the call that first makes its object active.
  virtual void Created() {}
  // Inside the call that switches the component, its object or an ancestor.
  virtual void Enabled() {}
  virtual void Disabled() {}
  // Once, before the first tick, in the next frame that begins with the component active.
  virtual void Started() {}
  virtual void FixedTick() {}
  virtual void Tick() {}
  virtual void LateTick() {}
  // Once, and never without Created. `Object()` still answers.
  virtual void Destroyed() {}

  // For those who keep count of what stands where: inside the call that makes the component, and at its end, active or
  // not.
  virtual void Joined() {}
  virtual void Left() {}

  // Ends all routines of this component, each at its wait.
  void StopRoutines();

  // Which ticks the world calls on a class: those that it overrides. A base that gives its ticks other names says so
  // with a TicksOf of its own.
  template <class T>
  static constexpr std::uint8_t TicksOf() {
    // A class that does not override a tick leaves the base's own member pointer type here.
    using Own = void (Component::*)();
    return (std::same_as<decltype(&T::Tick), Own> ? 0 : Regular) |
           (std::same_as<decltype(&T::LateTick), Own> ? 0 : Late) |
           (std::same_as<decltype(&T::FixedTick), Own> ? 0 : Fixed);
  }

 protected:
  enum TickKind : std::uint8_t { Regular = 1, Late = 2, Fixed = 4 };
  static constexpr std::size_t tickKinds = 3;

  // A resting component gets no ticks. For classes of which many stand by.
  void SetResting(bool rests);

  ~Component() override = default;

 private:
  void UpdateTicking();

  friend class SceneObject;
  friend class World;
  friend class Coroutine;

  SceneObject* object_ = nullptr;
  Coroutine* routines_ = nullptr;  // newest first
  std::uint32_t pins_ = 0;         // task frames that still hold `this`
  std::uint8_t ticks_ = 0;
  std::array<std::uint32_t, tickKinds> tickPlaces_{};  // in the world's lists, from Created on
  bool enabled_ = true;
  bool created_ = false;
  bool active_ = false;
  bool startDue_ = false;
  bool started_ = false;
  bool rests_ = false;
  bool buried_ = false;
};

// A named place in the tree that carries components. Positions, turns and scales are those within the parent unless a
// name says World.
class SceneObject final : public Living {
 public:
  std::string name;
  float alpha = 1;        // of everything drawn here and below
  bool takesHits = true;  // false: touches pass through everything here and below

  ~SceneObject() override = default;

  // ---- components ----

  template <std::derived_from<Component> T, class... Arguments>
  T& Add(Arguments&&... arguments) {
    auto* component = new T(std::forward<Arguments>(arguments)...);
    Adopt(*component, T::template TicksOf<T>());
    return *component;
  }
  // The first component of a class or interface here, or nothing.
  template <class T>
  Ref<T> Get() const {
    for (Component* component : components_)
      if (component->IsAlive())
        if (auto* found = dynamic_cast<T*>(component)) return Ref<T>(found, *component);
    return {};
  }
  template <class T>
  std::vector<Ref<T>> GetAll() const {
    std::vector<Ref<T>> all;
    Collect(all);
    return all;
  }
  // The same on the nearest object outwards, this one included unless told otherwise.
  template <class T>
  Ref<T> GetAround(bool here = true) const {
    for (const SceneObject* object = here ? this : parent_; object; object = object->parent_)
      if (Ref<T> found = object->Get<T>()) return found;
    return {};
  }
  // All here and below, parents first.
  template <class T>
  std::vector<Ref<T>> GetBelow(bool inactiveToo = false) const {
    std::vector<Ref<T>> all;
    CollectBelow(all, inactiveToo);
    return all;
  }
  const std::vector<Component*>& Components() const { return components_; }

  // ---- the tree ----

  void SetActive(bool active);
  bool IsActiveItself() const { return active_; }
  // Itself and everything above it.
  bool IsActive() const { return activeInTree_; }

  Ref<SceneObject> Parent() const { return parent_; }
  const std::vector<SceneObject*>& Children() const { return children_; }
  enum class Keep { World, Local };
  // Says which placement stays: the one in the world or the one within the parent.
  void SetParent(Ref<SceneObject> parent, Keep keep);
  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsLastSibling() { SetSiblingIndex(static_cast<int>(Siblings().size()) - 1); }
  // The object at a path of names below this one ("Panel/Title"), or nothing.
  Ref<SceneObject> Find(std::string_view path) const;

  // ---- placement ----

  Vec3 Position() const { return position_; }
  void SetPosition(Vec3 position);
  // Degrees, counted on beyond 360.
  Vec3 Rotation() const { return rotation_; }
  void SetRotation(Vec3 degrees) { rotation_ = degrees; }
  void SetAngle(float degrees) { rotation_.z = degrees; }
  Vec3 Scale() const { return scale_; }
  void SetScale(Vec3 scale) { scale_ = scale; }
  void SetScale(float scale) { scale_ = {scale, scale, scale}; }

  Placement Local() const { return Placement::Of(position_, rotation_, scale_); }
  Placement WorldPlacement() const;
  Vec3 WorldPosition() const { return WorldPlacement().origin; }
  void SetWorldPosition(Vec3 position);

  // The rectangle of a flat object. Asking for one that is not there throws.
  bool HasRect() const { return rect_ != nullptr; }
  Rect& GetRect() const {
    if (!rect_) throw MissingObject();
    return *rect_;
  }
  Rect& MakeRect();

 private:
  friend class World;
  friend class Component;
  friend class Rect;

  SceneObject(std::string name, SceneObject* parent, bool active);

  void Adopt(Component& component, std::uint8_t ticks);
  void CollectActivity(std::vector<Component*>& changed);
  static void Apply(const std::vector<Component*>& changed);
  std::vector<SceneObject*>& Siblings() const;

  template <class T>
  void Collect(std::vector<Ref<T>>& all) const {
    for (Component* component : components_)
      if (component->IsAlive())
        if (auto* found = dynamic_cast<T*>(component)) all.push_back(Ref<T>(found, *component));
  }
  template <class T>
  void CollectBelow(std::vector<Ref<T>>& all, bool inactiveToo) const {
    if (!IsAlive() || (!activeInTree_ && !inactiveToo)) return;
    Collect(all);
    for (const SceneObject* child : children_) child->CollectBelow(all, inactiveToo);
  }

  Vec3 position_, rotation_, scale_{1, 1, 1};
  SceneObject* parent_;
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  std::unique_ptr<Rect> rect_;
  bool active_;
  bool activeInTree_ = false;
  bool kept_ = false;  // a root that scene changes leave alone
};

template <class T>
Ref<T> Component::Get() const {
  return Object().Get<T>();
}

}  // namespace engine
