#pragma once

#include "outgame/BannerGroup.h"

// Free coins for videos, so many a day. Days are the device's.
class MetaRewardBanner : public SubBannerBase {
 public:
  bool IsNeeded() const override;
  // Until there are new ones.
  std::optional<engine::TimeSpan> TimeLeft() const override;

  void OnClickBanner();

 private:
  BOOST_DESCRIBE_CLASS(MetaRewardBanner, (SubBannerBase), (OnClickBanner), (), ())
};
