/*
 * Saves the battle's last answers when the focus is lost, with a pause between two saves.
 */
#include "events/battle/TeamBattleCache.h"

#include "net/ConfigManager.h"

namespace {

struct BattleConfig {
  bool useAutoSaveCache = false;
};
BOOST_DESCRIBE_STRUCT(BattleConfig, (), (useAutoSaveCache))

}  // namespace

void TeamBattleCache::OnApplicationFocus(bool focused) {
  constexpr double pause = 2;
  const double now = World::Current().clock.Real();
  // After a save at second 10 the next can come from 12 on; as savedAt_ starts at 0, the first has
  // to wait for second 2.
  if (focused || now < savedAt_ + pause) return;
  if (!ConfigManager::GetConfig<BattleConfig>("corletbattle").value_or(BattleConfig()).useAutoSaveCache) return;
  savedAt_ = now;
  // Hands over a copy, so later answers can change last without touching it.
  file_.Save(std::make_shared<const Data>(last));
}
