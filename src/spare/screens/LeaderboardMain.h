#pragma once

#include "outgame/OutgamePageBase.h"

class UIBase;

// The leaderboard as one of the lobby's pages, in place of the popup.
class LeaderboardMain : public OutgamePageBase {
 public:
  void OnEnter() override;

 private:
  Ref<UIBase> board;
  BOOST_DESCRIBE_CLASS(LeaderboardMain, (OutgamePageBase), (), (), (board))
};
