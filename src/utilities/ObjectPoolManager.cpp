/*
 * Keeps objects for reuse in named pools. Make creates an object and marks it with its pool's
 * name, Park switches it off and queues it, GetObject takes the oldest one out, and ReturnObject
 * finds the way back by the mark. Pools come from presets at creation or from RegisterPool later,
 * and must exist before objects are asked for.
 */
#include "utilities/ObjectPoolManager.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"

using engine::Log;
using engine::Templates;

void ObjectPoolManager::Created() {
  SingletonBehaviour::Created();
  originals_ = &World::Current().Make("Original Objects", &Object(), false);
  // Without presets the manager starts with no pools, and RegisterPool can still add some.
  const auto settings = engine::Resources::Load<ObjectPoolingPresets>("ObjectPoolingPresets");
  if (!settings) return;
  for (const auto& preset : settings->presets) try {
      AddPool({.name = preset.name.empty() ? preset.templateName : preset.name, .templateName = preset.templateName},
              preset.initialCount);
    } catch (...) {  // a template that is missing costs its own pool only
      LogCaught(std::source_location::current());
    }
}

bool ObjectPoolManager::RegisterPool(const std::string& poolName, Ref<SceneObject> original, int initialCount) {
  if (Contains(poolName)) {
    Log::Information("Already registered pool.");
    return false;
  }
  // The pool makes its objects from a copy of its own, so it does not depend on what becomes of
  // the caller's object.
  AddPool({.name = poolName, .original = Templates::Copy(*original, originals_)}, initialCount);
  return true;
}

void ObjectPoolManager::AddPool(Pool pool, int initialCount) {
  pool.container = &World::Current().Make(pool.name + " Object Pool", &Object());
  Pool& added = pools_.emplace(pool.name, std::move(pool)).first->second;
  for (int i = 0; i < initialCount; ++i) Park(added, Make(added));
}

Ref<SceneObject> ObjectPoolManager::GetObject(const std::string& poolName, Ref<SceneObject> parent) {
  const auto found = pools_.find(poolName);
  if (found == pools_.end()) {
    Log::Information("Unregistered pool. " + poolName);
    return {};
  }
  Pool& pool = found->second;
  Ref<PoolObject> next;
  while (!next && !pool.waiting.empty()) {  // somebody may have destroyed one that waited
    next = pool.waiting.front();
    pool.waiting.pop_front();
  }
  // A pool never runs dry: when none waits, a new object is made, and it joins the queue once it
  // is returned.
  if (!next) next = Make(pool);
  // Park refuses an object that still bears this flag, so it has to be cleared before the object
  // goes out.
  next->isPooled = false;
  SceneObject& object = next->Object();
  object.SetParent(parent, SceneObject::Keep::Local);
  object.SetActive(true);
  return &object;
}

void ObjectPoolManager::ReturnObject(Ref<SceneObject> object) {
  if (!object) return;
  const Ref<PoolObject> mark = object->Get<PoolObject>();
  // An object handed out before Clear still bears the name of a pool that may be gone. It is then
  // destroyed, as is one without a mark.
  const auto pool = mark ? pools_.find(mark->poolName) : pools_.end();
  if (pool == pools_.end()) {
    Log::Error(object->name + (mark ? " has not pool" : " Object is not pooling object"));
    return World::Current().DestroyNow(*object);
  }
  Park(pool->second, mark);
}

Routine ObjectPoolManager::ReturnLater(Ref<SceneObject> object, float seconds) {
  co_await Seconds(seconds);
  // If the object was destroyed during the wait, the reference is empty and ReturnObject does
  // nothing.
  ReturnObject(object);
}

// Counts only the objects that wait, not those in use: with three waiting, a prepareCount of 5
// makes two more.
void ObjectPoolManager::PreparePool(const std::string& poolName, int prepareCount) {
  const auto pool = pools_.find(poolName);
  if (pool == pools_.end()) return Log::Information("Unregistered pool. " + poolName);
  while (static_cast<int>(pool->second.waiting.size()) < prepareCount) Park(pool->second, Make(pool->second));
}

// The pools stay registered and objects in use are left alone, so GetObject goes on working with
// new ones.
void ObjectPoolManager::ClearPool() {
  for (auto& [name, pool] : pools_)
    for (const Ref<PoolObject>& object : std::exchange(pool.waiting, {}))
      if (object) World::Current().Destroy(object->Object());
}

void ObjectPoolManager::Clear() {
  for (const auto& [name, pool] : pools_) {
    World::Current().Destroy(*pool.container);  // with all that wait below it
    // Only pools from RegisterPool have an original; those from presets know just a template name.
    if (pool.original) World::Current().Destroy(*pool.original);
  }
  pools_.clear();
}

Ref<PoolObject> ObjectPoolManager::Make(Pool& pool) {
  SceneObject& object =
      *(pool.original ? Templates::Copy(*pool.original, {}, false) : Templates::Make(pool.templateName, {}, false));
  Ref<PoolObject> mark = object.Get<PoolObject>();
  // An object copied from one that already has a mark brings its own, which is used again under
  // this pool's name.
  if (!mark) mark = &object.Add<PoolObject>();
  mark->poolName = pool.name;
  return mark;
}

void ObjectPoolManager::Park(Pool& pool, Ref<PoolObject> object) {
  // Queued twice, the same object would be handed to two callers at once.
  if (object->isPooled) return Log::Error("Cannot add already pooled object!");
  object->Object().SetActive(false);
  object->Object().SetParent(pool.container, SceneObject::Keep::Local);
  object->isPooled = true;
  pool.waiting.push_back(object);
}
