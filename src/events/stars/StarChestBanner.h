#pragma once

#include <optional>

#include "outgame/EventSign.h"

struct InventoryItem;

// The sign of the chest that stars fill. It gives under each one that lands.
class StarChestBanner : public EventSign {
 public:
  void OnLobbyEnter() override;
  void OnLobbyExit() override;

  // The wallet has more stars than these, but they still fly. It stays so until ShowAll.
  void ManualStarCountUpdate(int count);
  void ShowAll();
  // Full, and glad to be opened.
  void Hop() { PunchScale(&Object(), {-0.1f, 0.25f, 0}, 0.8f, 5); }

  // With the count that the chest shows from now on.
  Routine CoShowArriveEffect(int updateStarCount) override;

  void OnClickBanner() override { CoOpen(); }

 private:
  LiveEvent::Sign Look() const override;
  void OnWalletItemChanged(const InventoryItem& item, int count);
  Routine CoOpen();

  std::optional<int> landed_;
  BOOST_DESCRIBE_CLASS(StarChestBanner, (EventSign), (), (), ())
};
