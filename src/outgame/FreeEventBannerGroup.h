#pragma once

#include <vector>

#include "outgame/BannerBase.h"

// One of the signs for offers that cost nothing. It calls the event when its own offer comes or goes.
class FreeEventBannerBase : public SubBannerBase {
 public:
  static inline Event<> OnNeedBannerGroupUpdate;

 private:
  BOOST_DESCRIBE_CLASS(FreeEventBannerBase, (SubBannerBase), (), (), ())
};

// Shows the first of them whose offer stands, or nothing. The offers go by the server's clock.
class FreeEventBannerGroup : public BannerBase {
 public:
  void OnLobbyEnter() override;
  void OnLobbyExit() override;
  void ForceRefresh() override;

 private:
  void OnNeedBannerGroupUpdate();

  bool isRefreshing_ = false;

  std::vector<Ref<FreeEventBannerBase>> subBanners;  // the most welcome one first
  BOOST_DESCRIBE_CLASS(FreeEventBannerGroup, (BannerBase), (), (), (subBanners))
};
