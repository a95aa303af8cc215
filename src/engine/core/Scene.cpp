/*
 * Keeps the tree of scene objects and turns changes in it into component hooks. SetActive and
 * SetParent first bring the activity flags of the whole subtree up to date while they gather the
 * affected components, and only then does Apply run hooks, so a hook sees a finished tree.
 * Placements are stored within the parent; those in the world are composed on demand by walking
 * up.
 */
#include "engine/core/Scene.h"

#include <algorithm>
#include <numbers>

#include "engine/core/Guard.h"
#include "engine/core/World.h"

namespace engine {

Living::Living() : id_(++lastId) {
  if (freeSlots.empty()) {
    slot_ = static_cast<std::uint32_t>(lives.size());
    lives.push_back({id_, true});
  } else {
    slot_ = freeSlots.back();
    freeSlots.pop_back();
    lives[slot_] = {id_, true};
  }
}

void Living::Vacate() {
  // The slot may already belong to a later object. The id tells, and keeps a repeated call from
  // clearing that object's entry.
  if (lives[slot_].id != id_) return;
  lives[slot_] = {};
  freeSlots.push_back(slot_);
}

// One failing hook never silences the next.
static void Guarded(Component& component, void (Component::*hook)()) try { (component.*hook)(); }
FAILS_WITH()

// ---- components ----

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  // Below an inactive object only the flag changes; Apply reads it once the object becomes active.
  if (object_->activeInTree_) SceneObject::Apply({this});
}

void Component::StopRoutines() {
  while (routines_) routines_->Stop();
}

void SceneObject::Adopt(Component& component, std::uint8_t ticks) {
  component.object_ = this;
  component.ticks_ = ticks;
  components_.push_back(&component);
  component.Joined();
  if (activeInTree_) Apply({&component});
}

// All Created hooks run before the first Enabled hook, parents first.
void SceneObject::Apply(const std::vector<Component*>& changed) {
  World& world = World::Current();
  for (Component* component : changed)
    if (component->object_->activeInTree_ && !component->created_ && component->IsAlive()) {
      // Set before the hook runs, so that a hook which leads back into Apply cannot cause a second
      // Created.
      component->created_ = true;
      if (component->ticks_) world.AddTicks(*component);
      Guarded(*component, &Component::Created);
    }
  for (Component* component : changed) {
    const bool active = component->enabled_ && component->object_->activeInTree_ && component->IsAlive();
    // Routines end with the object's activity. Disabling the component alone leaves them running.
    if (!component->object_->activeInTree_) component->StopRoutines();
    if (active == component->active_) continue;
    component->active_ = active;
    component->UpdateTicking();
    Guarded(*component, active ? &Component::Enabled : &Component::Disabled);
    // Asked again because the hook may have switched the component off. startDue_ keeps it from
    // being queued twice when it is switched off and on before it starts.
    if (component->active_ && !component->started_ && !component->startDue_) {
      component->startDue_ = true;
      world.starting_.push_back(component);
    }
  }
}

// ---- the tree ----

SceneObject::SceneObject(std::string name, SceneObject* parent, bool active)
    : name(std::move(name)), parent_(parent), active_(active) {
  activeInTree_ = active && (!parent || parent->activeInTree_);
  if (parent) parent->children_.push_back(this);
}

void SceneObject::SetActive(bool active) {
  if (active == active_) return;
  active_ = active;
  if (rect_) Rect::NoteChange();
  std::vector<Component*> changed;
  CollectActivity(changed);
  Apply(changed);
}

void SceneObject::CollectActivity(std::vector<Component*>& changed) {
  const bool now = active_ && (!parent_ || parent_->activeInTree_);
  // Nothing below can change if this object's state in the tree does not, as when a child of an
  // inactive parent is switched on.
  if (now == activeInTree_) return;
  activeInTree_ = now;
  changed.insert(changed.end(), components_.begin(), components_.end());
  for (SceneObject* child : children_) child->CollectActivity(changed);
}

std::vector<SceneObject*>& SceneObject::Siblings() const {
  return parent_ ? parent_->children_ : World::Current().roots_;
}

void SceneObject::SetParent(Ref<SceneObject> parent, Keep keep) {
  if (!IsAlive()) throw MissingObject();
  SceneObject* next = parent.Id() == 0 ? nullptr : &*parent;
  // Walks up from the new parent before anything is changed, so a refused move leaves the tree as
  // it was.
  for (const SceneObject* above = next; above; above = above->parent_)
    if (above == this) throw std::invalid_argument("'" + name + "' cannot stand below itself");
  if (rect_) Rect::NoteChange();
  const Placement before = WorldPlacement();
  // Siblings() goes by parent_, so the old list must be left before parent_ changes. The object
  // becomes the last in the new one.
  std::erase(Siblings(), this);
  parent_ = next;
  Siblings().push_back(this);
  if (keep == Keep::World) {
    const Placement around = parent_ ? parent_->WorldPlacement() : Placement{};
    const auto turn = [](const Placement& p) { return std::atan2(p.right.y, p.right.x); };
    const auto share = [](float a, float b) { return b == 0 ? 1 : a / b; };
    // Turned 90 degrees in the world below a parent turned 30, the object gets 60. Only z is
    // worked out anew.
    rotation_.z = (turn(before) - turn(around)) * 180 / std::numbers::pi_v<float>;
    scale_ = {share(before.right.Length(), around.right.Length()), share(before.up.Length(), around.up.Length()),
              share(before.depth, around.depth)};
    SetPosition(around.Undo(before.origin));
  } else if (rect_) {
    rect_->Refresh();
  }
  std::vector<Component*> changed;
  CollectActivity(changed);
  Apply(changed);
}

int SceneObject::SiblingIndex() const {
  const auto& siblings = Siblings();
  return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = Siblings();
  std::erase(siblings, this);
  // The index counts without this object: of four siblings three remain, so 9 is clamped to 3, the
  // end.
  siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
  const std::string_view first = path.substr(0, path.find('/'));
  for (SceneObject* child : children_)
    if (child->name == first) {
      if (first.size() == path.size()) return child;
      // Siblings may share a name. If the rest of the path is not below this one, the search goes
      // on with the next.
      if (Ref<SceneObject> found = child->Find(path.substr(first.size() + 1))) return found;
    }
  return {};
}

// ---- placement ----

void SceneObject::SetPosition(Vec3 position) {
  // Needs the old position_, so it comes first. From x 10 to 15, an anchored x of 4 becomes 9, and
  // the rectangle's origin stays.
  if (rect_) rect_->anchoredPosition_ = rect_->anchoredPosition_ + position.XY() - position_.XY();
  position_ = position;
}

Placement SceneObject::WorldPlacement() const {
  Placement placement = Local();
  for (const SceneObject* above = parent_; above; above = above->parent_) placement = above->Local() * placement;
  return placement;
}

void SceneObject::SetWorldPosition(Vec3 position) {
  SetPosition(parent_ ? parent_->WorldPlacement().Undo(position) : position);
}

Rect& SceneObject::MakeRect() {
  if (!rect_) {
    rect_ = std::make_unique<Rect>(*this);
    Rect::NoteChange();
    // Without a parent rectangle the origin is 0, so Refresh leaves the object where it was.
    rect_->anchoredPosition_ = position_.XY();
    rect_->Refresh();
  }
  return *rect_;
}

}  // namespace engine
