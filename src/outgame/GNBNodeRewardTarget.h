#pragma once

#include "outgame/BannerBase.h"

// A place among the lobby's signs where rewards land, and nothing else.
class GNBNodeRewardTarget : public BannerBase, public IMoveDestination {
 public:
  void OnLobbyEnter() override {}
  void OnLobbyExit() override {}

  Vec3 GetPosition() const override { return Object().WorldPosition(); }
  Routine CoShowArriveEffect(int data) override;

 private:
  BOOST_DESCRIBE_CLASS(GNBNodeRewardTarget, (BannerBase), (), (), ())
};
