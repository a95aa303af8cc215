/*
 * Shows at most one of its banners: a refresh hides them all and then turns on the first that says
 * it is needed. While the lobby is open, a shared event lets a banner ask for that choice to be
 * made again.
 */
#include "outgame/FreeEventBannerGroup.h"

#include <algorithm>

#include "net/ServerTime.h"

void FreeEventBannerGroup::OnLobbyEnter() {
  FreeEventBannerBase::OnNeedBannerGroupUpdate.Add(Ref(this), &FreeEventBannerGroup::OnNeedBannerGroupUpdate);
  ForceRefresh();
}

void FreeEventBannerGroup::OnLobbyExit() {
  FreeEventBannerBase::OnNeedBannerGroupUpdate.Remove(Ref(this), &FreeEventBannerGroup::OnNeedBannerGroupUpdate);
  for (const Ref<FreeEventBannerBase>& banner : subBanners) {
    if (!banner->IsActive()) continue;
    banner->Object().SetActive(false);
    banner->OnBannerTurnOff();
  }
}

void FreeEventBannerGroup::ForceRefresh() {
  isRefreshing_ = true;
  for (const Ref<FreeEventBannerBase>& banner : subBanners) banner->Object().SetActive(false);
  const auto shown = std::ranges::find_if(subBanners, [](const auto& banner) { return banner->IsNeeded(); });
  // Without a valid server time the whole group stays hidden, even if a banner is needed.
  const bool showsOne = ServerTime::Instance().IsValidServerTime() && shown != subBanners.end();
  Object().SetActive(showsOne);
  if (showsOne) {
    (*shown)->Object().SetActive(true);
    (*shown)->OnBannerTurnOn();
  }
  isRefreshing_ = false;
}

// One that asks while it is being shown has its way a frame later.
void FreeEventBannerGroup::OnNeedBannerGroupUpdate() {
  if (!isRefreshing_) return ForceRefresh();
  // The group may be gone when the posted call runs, so it is checked first.
  World::Current().Post([self = Ref(this)] {
    if (self) self->ForceRefresh();
  });
}
