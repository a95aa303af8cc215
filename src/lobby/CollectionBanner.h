#pragma once

#include "lobby/CollectingBanner.h"

// How far the weekday's mission is.
class CollectionBanner : public CollectingBanner {
 public:
  void OnLobbyExit() override;
  void ForceRefresh() override;
  bool HasPresent() const override;
  Routine CoCollect(int begunBefore) override;

  void OnClickBanner();

 private:
  Ref<engine::Image> eventItem, missionItem;  // what the day asks for: beside the bar, and on its way there
  BOOST_DESCRIBE_CLASS(CollectionBanner, (CollectingBanner), (OnClickBanner), (), (eventItem, missionItem))
};
