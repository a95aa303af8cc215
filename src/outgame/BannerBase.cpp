/*
 * Decides whether a banner is offered and plays its fade and bounce.
 */
#include "outgame/BannerBase.h"

#include "ui/screens/SceneUIManager.h"

bool BannerBase::IsOffered(const char* screen, bool isThere) {
  return isThere && SceneUIManager::Instance()->HasScreen(screen);
}

void BannerBase::Show(bool isShown) {
  const Ref<SceneObject> self = &Object();
  // Read before SetActive, or a banner already in view would fade in again at each refresh.
  const bool comes = isShown && !self->IsActiveItself();
  self->SetActive(isShown);
  if (comes) FadeTo(self, 1, 0.3f).From(0);
}

Routine BannerBase::CoGive() {
  const Ref<SceneObject> self = &Object();
  // A bounce cut short may have left it smaller.
  self->SetScale(1);
  co_await ScaleTo(self, 0.95f, 0.1f).Eased(Ease::Linear).Ended();
  co_await ScaleTo(self, 1, 0.1f).Eased(Ease::OutElastic, {0.1f, 0.15f}).Ended();
}
