/*
 * A collecting banner that follows the treasure hunt manager while the lobby is open and redraws
 * whenever the hunt's info changes.
 */
#pragma once

#include "lobby/CollectingBanner.h"

struct TreasureHuntInfo;

// How much of the treasure map was found.
class TreasureHuntBanner : public CollectingBanner {
 public:
  void OnLobbyEnter() override;
  void OnLobbyExit() override;  // it stays
  void ForceRefresh() override;
  bool HasPresent() const override;
  Routine CoCollect(int begunBefore) override;

  void OnClickBanner();

 private:
  void CreateImpl() override;
  // The argument is ignored, since ForceRefresh reads the manager itself.
  void OnTreasureHuntInfoChanged(const TreasureHuntInfo&) { ForceRefresh(); }
  BOOST_DESCRIBE_CLASS(TreasureHuntBanner, (CollectingBanner), (OnClickBanner), (), ())
};
