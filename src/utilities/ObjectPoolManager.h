#pragma once

#include <boost/describe.hpp>
#include <deque>
#include <map>
#include <string>
#include <vector>

#include "foundation/SingletonBehaviour.h"
#include "utilities/PoolObject.h"

// The pools that exist from the start.
struct ObjectPoolingPresets {
  struct PresetPoolTemplate {
    std::string name;  // that of the template if it says none
    std::string templateName;
    int initialCount = 0;
    BOOST_DESCRIBE_CLASS(PresetPoolTemplate, (), (name, templateName, initialCount), (), ())
  };
  std::vector<PresetPoolTemplate> presets;
  BOOST_DESCRIBE_CLASS(ObjectPoolingPresets, (), (presets), (), ())
};

// Pools of scene objects by name: rows of lists, short effects, icons on their way. Whoever takes an object gives it
// back; it waits switched off below its pool until the next one takes it, the longest waiting first.
// Some pools come with the game: the asset "ObjectPoolingPresets" lists them.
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
  // An effect that nobody waits for.
  Routine ReturnLater(Ref<SceneObject> object, float seconds);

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
    std::string templateName;   // of a pool that comes with the game ...
    Ref<SceneObject> original;  // ... and the private copy of one that a screen registers
    Ref<SceneObject> container;
    std::deque<Ref<PoolObject>> waiting;
  };

  void AddPool(Pool pool, int initialCount);
  Ref<PoolObject> Make(Pool& pool);
  void Park(Pool& pool, Ref<PoolObject> object);

  std::map<std::string, Pool> pools_;
  Ref<SceneObject> originals_;  // switched off, so that no template ever runs
};
