#pragma once

#include "lobby/CollectingBanner.h"

struct EventShopInfo;

// The shop that takes bears, for as long as it sells.
class EventShopBanner : public CollectingBanner {
 public:
  void OnLobbyEnter() override;
  void OnLobbyExit() override;
  void ForceRefresh() override;
  Routine CoCollect(int begunBefore) override;

  void OnClickBanner();

 private:
  void CreateImpl() override;
  void OnEventShopInfoChanged(const EventShopInfo&) { ForceRefresh(); }
  BOOST_DESCRIBE_CLASS(EventShopBanner, (CollectingBanner), (OnClickBanner, ForceRefresh), (), ())
};
