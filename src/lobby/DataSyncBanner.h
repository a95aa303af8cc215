#pragma once

#include "outgame/PlateBanner.h"

// Invites to sign in, so that nothing is lost with the device.
class DataSyncBanner : public PlateBanner {
 public:
  void ForceRefresh() override;
  void OnClickBanner();

 private:
  BOOST_DESCRIBE_CLASS(DataSyncBanner, (PlateBanner), (OnClickBanner), (), ())
};
