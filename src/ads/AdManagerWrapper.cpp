#include "ads/AdManagerWrapper.h"

#include <memory>

#include "engine/services/Services.h"

Task<AdLoadResult> AdManagerWrapper::Load(std::string zone) {
  engine::AdService& ads = *engine::Services::Current().ads;
  const Signal<engine::AdLoad> found;
  ads.Load({.kind = engine::AdKind::Rewarded, .unit = zone}, [found](const engine::AdLoad& ad) { found.Give(ad); });
  co_await found.Given();
  if (found.Value().ad == 0) co_return AdLoadResult{};

  const Signal<VideoResult> ended;
  const auto result = std::make_shared<VideoResult>(VideoResult::USER_CANCELED);
  ads.Show(found.Value().ad, {.onRewarded = [result] { *result = VideoResult::COMPLETE_SHOW; },
                              .onClosed = [result, ended] { ended.Give(*result); },
                              .onFailed = [ended](const engine::AdError&) { ended.Give(VideoResult::SHOW_FAILED); }});
  co_await ended.Given();
  co_return AdLoadResult{true, ended.Value()};
}
