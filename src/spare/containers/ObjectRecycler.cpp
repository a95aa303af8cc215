/*
 * Lends out copies from a list that grows on demand and never shrinks. A copy's own active flag is
 * the only record of its use, so switching it off elsewhere frees it too.
 */
#include "spare/containers/ObjectRecycler.h"

#include <algorithm>

#include "engine/ui/Templates.h"

static bool IsFree(const Ref<SceneObject>& object) { return !object->IsActiveItself(); }

ObjectRecycler::ObjectRecycler(Ref<SceneObject> objectToRecycle, int totalObjectsAtStart, Ref<SceneObject> parent)
    : objectToRecycle_(objectToRecycle), parent_(parent) {
  for (int i = 0; i < totalObjectsAtStart; ++i) Make();
}

Ref<SceneObject> ObjectRecycler::Make() {
  return objects_.emplace_back(engine::Templates::Copy(*objectToRecycle_, parent_, false));
}

Ref<SceneObject> ObjectRecycler::NextFree() {
  const auto free = std::ranges::find_if(objects_, IsFree);
  const Ref<SceneObject> object = free == objects_.end() ? Make() : *free;
  // Switched on before the event, so that the count of free ones no longer includes it.
  object->SetActive(true);
  FireRecycledEvent();
  return object;
}

void ObjectRecycler::FreeObject(Ref<SceneObject> object) {
  object->SetActive(false);
  FireRecycledEvent();
}

void ObjectRecycler::FreeAll() {
  // Raises no event, unlike FreeObject.
  for (const Ref<SceneObject>& object : objects_) object->SetActive(false);
}

void ObjectRecycler::FireRecycledEvent() {
  onObjectRecyclerChanged(static_cast<int>(std::ranges::count_if(objects_, IsFree)), static_cast<int>(objects_.size()));
}
