#pragma once

#include <deque>
#include <map>
#include <string>

#include "foundation/SingletonBehaviour.h"
#include "utilities/PoolObject.h"

// Pools of scene objects by name: rows of lists, short effects, icons on their way. Whoever takes an object gives it
// back; it waits switched off below its pool until the next one takes it, the longest waiting first.
class ObjectPoolManager : public SingletonBehaviour<ObjectPoolManager> {
 public:
  // Copies the template for itself, so that the pool outlives the screen that registers it. False when the name is
  // taken: the first template stays.
  bool RegisterPool(const std::string& poolName, Ref<SceneObject> original, int initialCount = 0);
  bool Contains(const std::string& poolName) const { return pools_.contains(poolName); }

  // Active and below `parent`; nothing when no pool has that name.
  Ref<SceneObject> GetObject(const std::string& poolName, Ref<SceneObject> parent);
  // A component of it. Throws when no pool has that name.
  template <class T>
  Ref<T> GetObject(const std::string& poolName, Ref<SceneObject> parent) {
    return GetObject(poolName, parent)->template Get<T>();
  }
  // What belongs to no pool is destroyed at once.
  void ReturnObject(Ref<SceneObject> object);

  // Has that many objects waiting.
  void PreparePool(const std::string& poolName, int prepareCount);
  // Destroys the waiting objects.
  void ClearPool();
  // Forgets all pools as well.
  void Clear();

  void Created() override;

 private:
  struct Pool {
    std::string name;
    Ref<SceneObject> original, container;
    std::deque<Ref<PoolObject>> waiting;
  };

  Pool& AddPool(const std::string& name, Ref<SceneObject> original);
  Ref<PoolObject> Make(Pool& pool);
  void Park(Pool& pool, Ref<PoolObject> object);

  std::map<std::string, Pool> pools_;
  Ref<SceneObject> originals_;  // switched off, so that no template ever runs
};
