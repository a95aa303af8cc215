/*
 * Lets several signs share one place, choosing anew whenever a countdown ends.
 */
#include "outgame/BannerGroup.h"

#include <algorithm>

#include "outgame/CountdownText.h"

void SubBannerBase::Enabled() {
  // TimeLeft is asked again at each step and must keep giving a value while the sign counts.
  if (TimeLeft()) timeLeft->Count([self = Ref(this)] { return *self->TimeLeft(); });
}

void SubBannerBase::OnTimeOver() { Object().GetAround<BannerGroup>()->ForceRefresh(); }

void BannerGroup::ForceRefresh() {
  const auto shown = std::ranges::find_if(subBanners, [](const auto& banner) { return banner->IsNeeded(); });
  for (const Ref<SubBannerBase>& banner : subBanners)
    banner->Object().SetActive(shown != subBanners.end() && banner == *shown);
  Show(shown != subBanners.end());
}
