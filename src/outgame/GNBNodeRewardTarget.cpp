#include "outgame/GNBNodeRewardTarget.h"

Routine GNBNodeRewardTarget::CoShowArriveEffect(int) {
  const Ref<SceneObject> self = &Object();
  self->SetScale(1);
  ScaleTo(self, 0.95f, 0.1f).Eased(Ease::Linear);
  co_await Seconds(0.1f);
  ScaleTo(self, 1, 0.1f).Eased(Ease::OutElastic, {0.1f, 0.15f});
  co_await Seconds(0.1f);
}
