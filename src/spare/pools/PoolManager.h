#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "foundation/SettingsAsset.h"
#include "foundation/SingletonBehaviour.h"
#include "spare/containers/SubjectManager.h"

namespace ZDPool {

// Where a copy stands: handed back in this frame, free, or with somebody.
enum class RecycleState : int { ABANDONED, PREPARED, OCCUPIED };

// The mark of a copy of the template pool.
class Recycler : public Component {
 public:
  RecycleState state = RecycleState::PREPARED;
  std::string itemName;
  int abandonedIn = 0;  // the frame

  // Free, and switched off.
  bool IsPrepared() const { return state == RecycleState::PREPARED && !Object().IsActiveItself(); }
};

enum class InstantiateReason : int { GetItem, WarmUp };

// What happens in the pools, told by item.
class IPoolEvent : public ISubjectEvent {
 public:
  virtual void OnInstantiate(const std::string& itemName, InstantiateReason reason) = 0;
  virtual void OnGetItem(const std::string& itemName) = 0;
  virtual void OnAbandon(const std::string& itemName) = 0;
  virtual void OnClearPool() = 0;
};

// How many copies of an item a run of the game needs.
struct WarmUpInfo {
  std::string itemName;
  int count = 0;
  BOOST_DESCRIBE_CLASS(WarmUpInfo, (), (itemName, count), (), ())
};

// How many copies the studio wants to have made ahead, found out with a recorder.
struct PoolSetting : SingletonScriptableBase<PoolSetting> {
  static constexpr std::string_view assetPath = "ZDPoolSetting";
  std::vector<WarmUpInfo> warmUpInfos;
};
BOOST_DESCRIBE_STRUCT(PoolSetting, (), (warmUpInfos))

enum class ClearFlag : int { None, DontClear };
class IPoolRecorder;

// Copies of templates by name, whatever the case of its letters: rows, message boxes, popups. A copy that is handed
// back is switched off at once and free from the next frame on. Everybody asks through Pool.
class PoolManager : public SingletonBehaviour<PoolManager> {
 public:
  SubjectManager subjects;
  std::shared_ptr<IPoolRecorder> recorder;
  ClearFlag clearFlag = ClearFlag::None;

  bool Contains(std::string_view itemName) const;
  Ref<SceneObject> GetItem(const std::string& itemName, Ref<SceneObject> parent);
  void Abandon(Ref<SceneObject> copy, bool atOnce);

  void WarmUpItem(const std::string& itemName, int count);
  Task<> WarmUpByRecordAsync(std::vector<WarmUpInfo> infos, std::function<void(int done, int total)> progress);
  int GetPreparedItemCount(std::string_view itemName) const;
  std::vector<Ref<SceneObject>> GetUsingItems(std::string_view itemName) const;

  void ClearPool(bool force);
  void Clear(bool force);

  void Tick() override;

 private:
  struct Copies {
    std::string templateName;
    std::vector<Ref<Recycler>> all;
  };

  Ref<Recycler> FindPrepared(std::string_view itemName);
  Ref<Recycler> Make(const std::string& itemName, InstantiateReason reason);

  std::map<std::string, Copies, std::less<>> pools_;  // by the name in small letters
  std::vector<Ref<Recycler>> abandoned_;
};

}  // namespace ZDPool
