#pragma once

#include "spare/pools/PoolManager.h"

namespace ZDPool {

// The door to the pools of templates.
class Pool {
 public:
  // A copy of the template, switched on and below `parent`. Throws when there is no such template.
  static Ref<SceneObject> GetItem(const std::string& itemName, Ref<SceneObject> parent = {}) {
    return Manager().GetItem(itemName, parent);
  }
  // A component of it.
  template <class T>
  static Ref<T> GetItem(const std::string& itemName, Ref<SceneObject> parent = {}) {
    return GetItem(itemName, parent)->template Get<T>();
  }
  // A template that is not in memory yet is loaded in a later frame.
  static RaisingTask<Ref<SceneObject>> GetItemAsync(std::string itemName, Ref<SceneObject> parent = {}) {
    if (!Contains(itemName)) co_await NextFrame();
    co_return GetItem(itemName, parent);
  }

  template <class T>
  static RaisingTask<Ref<T>> GetItemAsync(std::string itemName, Ref<SceneObject> parent = {}) {
    co_return (co_await GetItemAsync(std::move(itemName), parent))->template Get<T>();
  }

  // Hands a copy back: free in the next frame, or at once.
  static void Abandon(Ref<SceneObject> copy) { Manager().Abandon(copy, false); }
  static void AbandonImmediate(Ref<SceneObject> copy) { Manager().Abandon(copy, true); }
  static bool IsOccupied(Ref<SceneObject> copy) { return copy->Get<Recycler>()->state == RecycleState::OCCUPIED; }

  static bool Contains(std::string_view itemName) { return Manager().Contains(itemName); }
  // All copies that are not free, of one item or of all.
  static std::vector<Ref<SceneObject>> GetUsingItems(std::string_view itemName = {}) {
    return Manager().GetUsingItems(itemName);
  }
  // Those with such a component.
  template <class T>
  static std::vector<Ref<SceneObject>> GetUsingItems(std::string_view itemName = {}) {
    std::vector<Ref<SceneObject>> items = GetUsingItems(itemName);
    std::erase_if(items, [](const Ref<SceneObject>& item) { return !item->Get<T>(); });
    return items;
  }
  static int GetPreparedItemCount(std::string_view itemName) { return Manager().GetPreparedItemCount(itemName); }

  // Has that many copies, free or not.
  static void WarmUpItem(const std::string& itemName, int count) { Manager().WarmUpItem(itemName, count); }
  // Makes so many more, a few in each frame.
  static Task<> WarmUpByRecordAsync(std::vector<WarmUpInfo> infos, std::function<void(int done, int total)> progress) {
    return Manager().WarmUpByRecordAsync(std::move(infos), std::move(progress));
  }

  // What the studio has found out with a recorder, in the asset "ZDPoolSetting".
  static const std::vector<WarmUpInfo>& GetWarmUpInfosFromSetting() { return PoolSetting::Instance().warmUpInfos; }
  // Nothing unless the configuration asks for one.
  static std::shared_ptr<IPoolRecorder> GetRecorder() { return Manager().recorder; }

  // Destroys all copies, also those with somebody. While the flag says so, only by force.
  static void SetClearFlag(ClearFlag flag) { Manager().clearFlag = flag; }
  static void ClearPool(bool force = false) { Manager().ClearPool(force); }
  // Frees their pictures and sounds as well.
  static void Clear(bool force = false) { Manager().Clear(force); }

 private:
  static PoolManager& Manager() { return *PoolManager::Instance(); }
};

}  // namespace ZDPool
