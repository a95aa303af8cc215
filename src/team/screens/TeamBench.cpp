/*
 * Seats or hides each friend by whether his album collection is complete. CoGather relies on what
 * Enabled last set.
 */
#include "team/screens/TeamBench.h"

#include "album/CollectionManager.h"

static bool HasCome(std::size_t key) {
  for (const Collection& friends : CollectionManager::Instance().CollectionList())
    if (friends.key == static_cast<int>(key)) return friends.IsComplete();
  return false;
}

void TeamBench::Enabled() {
  for (std::size_t i = 0; i < sitting.size(); ++i) {
    // Index 0 stands for key 1. A key without a collection counts as not come.
    const bool sits = HasCome(i + 1);
    sitting[i]->SetActive(sits);
    peeping[i]->SetActive(!sits);
  }
}

Routine TeamBench::CoGather() {
  std::vector<Ref<SceneObject>> coming;
  for (std::size_t i = 0; i < sitting.size(); ++i)
    coming.push_back(sitting[i]->IsActiveItself() ? sitting[i] : peeping[i]);
  for (const Ref<SceneObject>& one : coming) one->SetScale(0);
  co_await Seconds(0.6f);
  for (const Ref<SceneObject>& one : coming) {
    // Starts lie 0.25 seconds apart but each takes 0.4, so neighbours overlap.
    ScaleTo(one, 1, 0.4f).Eased(Ease::OutBack);
    co_await Seconds(0.25f);
  }
}
