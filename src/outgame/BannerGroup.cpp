#include "outgame/BannerGroup.h"

#include <algorithm>

#include "engine/draw/Text.h"
#include "rewards/TimerTextUpdater.h"

void SubBannerBase::Enabled() {
  if (TimeLeft()) countdown_ = CoCountDown();
}

// Once its offer is over, another may take the place.
Routine SubBannerBase::CoCountDown() {
  for (; IsNeeded(); co_await Seconds(0.33f)) timeLeft->SetText(TimerTextUpdater::GetTimerText(*TimeLeft()));
  if (const Ref<BannerGroup> group = Object().GetAround<BannerGroup>()) group->ForceRefresh();
}

void BannerGroup::ForceRefresh() {
  const auto shown = std::ranges::find_if(subBanners, [](const auto& banner) { return banner->IsNeeded(); });
  for (const Ref<SubBannerBase>& banner : subBanners)
    banner->Object().SetActive(shown != subBanners.end() && banner == *shown);
  Show(shown != subBanners.end());
}
