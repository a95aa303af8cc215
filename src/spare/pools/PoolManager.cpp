/*
 * Keeps copies of templates in pools by lower-case name and lends them out. GetItem takes a
 * prepared copy or has Make create one; Abandon switches it off and, unless told to act at once,
 * queues it for Tick, which frees it in a later frame. The state in the Recycler decides who may
 * have a copy, while the pool lists hold every copy that was made until it dies or the pool is
 * cleared. Listeners in subjects are told of these steps.
 */
#include "spare/pools/PoolManager.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Resources.h"
#include "engine/data/Text.h"
#include "engine/ui/Templates.h"
#include "foundation/Debugger.h"

namespace ZDPool {

bool PoolManager::Contains(std::string_view itemName) const { return pools_.contains(engine::LowerCase(itemName)); }

Ref<Recycler> PoolManager::FindPrepared(std::string_view itemName) {
  const auto pool = pools_.find(engine::LowerCase(itemName));
  if (pool == pools_.end()) return {};
  auto& copies = pool->second.all;
  // Dead copies must go first, since the search below calls IsPrepared on whatever is left.
  std::erase_if(copies, [](const auto& copy) { return !copy; });  // their parents may have taken them along
  const auto free = std::ranges::find_if(copies, [](const auto& copy) { return copy->IsPrepared(); });
  return free == copies.end() ? Ref<Recycler>() : *free;
}

Ref<Recycler> PoolManager::Make(const std::string& itemName, InstantiateReason reason) {
  const auto pool = pools_.find(engine::LowerCase(itemName));
  // A known item is made by the spelling that worked first, so "popup" after "Popup" still finds
  // its template.
  const Ref<SceneObject> copy =
      engine::Templates::Make(pool == pools_.end() ? itemName : pool->second.templateName,
                              reason == InstantiateReason::WarmUp ? &Object() : nullptr, false);
  // Thrown before the pool is entered, so Contains stays false for a name without a template.
  if (!copy) throw std::invalid_argument("Can't find item - " + itemName);
  Ref<Recycler> mark = copy->Get<Recycler>();
  if (!mark) mark = &copy->Add<Recycler>();
  mark->itemName = itemName;
  pools_.try_emplace(engine::LowerCase(itemName), Copies{itemName, {}}).first->second.all.push_back(mark);
  // Told before GetItem tells OnGetItem: PoolRecorder expects a free copy to be counted before it
  // is taken.
  subjects.Tell(&IPoolEvent::OnInstantiate, itemName, reason);
  return mark;
}

Ref<SceneObject> PoolManager::GetItem(const std::string& itemName, Ref<SceneObject> parent) {
  Ref<Recycler> copy = FindPrepared(itemName);
  if (!copy) copy = Make(itemName, InstantiateReason::GetItem);
  SceneObject& object = copy->Object();
  if (parent) object.SetParent(parent, SceneObject::Keep::World);
  object.SetActive(true);
  copy->state = RecycleState::OCCUPIED;
  subjects.Tell(&IPoolEvent::OnGetItem, itemName);
  return &object;
}

void PoolManager::Abandon(Ref<SceneObject> object, bool atOnce) {
  const Ref<Recycler> copy = object->Get<Recycler>();
  Debugger::Assert(bool(copy), object->name + " is not 'ZDRecycler' item");
  if (atOnce) {
    // Back below the manager, so that the copy does not die with the parent it was lent to.
    object->SetParent(&Object(), SceneObject::Keep::World);
    copy->state = RecycleState::PREPARED;
  } else if (copy->state != RecycleState::ABANDONED) {
    copy->state = RecycleState::ABANDONED;
    copy->abandonedIn = World::Current().clock.Frame();
    // Queued once: a second call before Tick finds the state ABANDONED and keeps the first frame
    // number.
    abandoned_.push_back(copy);
  }
  object->SetActive(false);
  subjects.Tell(&IPoolEvent::OnAbandon, copy->itemName);
}

// Frees what was handed back in an earlier frame. A copy that somebody took again meanwhile is theirs.
void PoolManager::Tick() {
  const int now = World::Current().clock.Frame();
  std::erase_if(abandoned_, [&](const Ref<Recycler>& copy) {
    if (!copy || copy->state != RecycleState::ABANDONED) return true;
    // Handed back in frame 10, a copy stays queued through frame 10 and becomes free at the first
    // Tick after it.
    if (copy->abandonedIn == now) return false;
    copy->state = RecycleState::PREPARED;
    copy->Object().SetParent(&Object(), SceneObject::Keep::World);
    return true;
  });
}

void PoolManager::WarmUpItem(const std::string& itemName, int count) {
  const auto pool = pools_.find(engine::LowerCase(itemName));
  const auto isAlive = [](const Ref<Recycler>& copy) { return bool(copy); };  // some died with their parents
  // Dead copies stay listed until the next FindPrepared, so the list's size would be too high.
  // With 3 alive and a count of 5, two are made.
  const int present = pool == pools_.end() ? 0 : static_cast<int>(std::ranges::count_if(pool->second.all, isAlive));
  for (int i = present; i < count; ++i) Make(itemName, InstantiateReason::WarmUp);
}

Task<> PoolManager::WarmUpByRecordAsync(std::vector<WarmUpInfo> infos, std::function<void(int, int)> progress) {
  constexpr double secondsInAFrame = 0.034;
  int total = 0, done = 0;
  for (const WarmUpInfo& info : infos) total += info.count;
  if (progress) progress(0, total);
  double begin = World::Current().clock.Real();
  for (const WarmUpInfo& info : infos)
    for (int i = 0; i < info.count; ++i) {
      Make(info.itemName, InstantiateReason::WarmUp);
      if (progress) progress(++done, total);
      // Checked after a copy is made, so even a slow template gets one copy done per frame. At 10
      // ms each, four are made before the wait.
      if (World::Current().clock.Real() - begin < secondsInAFrame) continue;
      co_await NextFrame();
      // Taken anew after the wait, or the time between frames would use up the budget.
      begin = World::Current().clock.Real();
    }
}

int PoolManager::GetPreparedItemCount(std::string_view itemName) const {
  // Throws for an item that has no pool yet; ask Contains first.
  return static_cast<int>(std::ranges::count_if(pools_.at(engine::LowerCase(itemName)).all,
                                                [](const auto& copy) { return copy && copy->IsPrepared(); }));
}

std::vector<Ref<SceneObject>> PoolManager::GetUsingItems(std::string_view itemName) const {
  std::vector<Ref<SceneObject>> used;
  for (const auto& [key, pool] : pools_) {
    if (!itemName.empty() && key != engine::LowerCase(itemName)) continue;
    for (const Ref<Recycler>& copy : pool.all)
      if (copy && !copy->IsPrepared()) used.push_back(&copy->Object());
  }
  return used;
}

void PoolManager::ClearPool(bool force) {
  if (clearFlag == ClearFlag::DontClear && !force) return;
  // The list is emptied before its copies are destroyed, but the pool's entry stays, so Contains
  // still knows the item.
  for (auto& [key, pool] : pools_)
    for (const Ref<Recycler>& copy : std::exchange(pool.all, {}))
      if (copy) World::Current().Destroy(copy->Object());
  subjects.Tell(&IPoolEvent::OnClearPool);
}

void PoolManager::Clear(bool force) {
  if (clearFlag == ClearFlag::DontClear && !force) return;
  // The flag was already checked here, so the inner call is forced.
  ClearPool(true);
  pools_.clear();
  engine::Resources::FreeUnused();
}

}  // namespace ZDPool
