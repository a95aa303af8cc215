#pragma once

#include "ui/screens/TopMenuBase.h"

class CoinInfo;
class HeartInfo;

// The panels that a screen can have above it; the table of screens names them by number.
struct TopMenuResourcePanelTypeImpl {
  static constexpr TopMenuResourcePanelType Heart = 0, Coin = 1, HeartWithoutBtn = 2, CoinWithoutBtn = 3;
};

// The bar of lives and coins. Some screens show them without the ways to the store.
class TopMenu : public TopMenuBase {
 public:
  void SetState(const TopMenuState& state) override;

 private:
  Ref<HeartInfo> heartInfo;
  Ref<CoinInfo> coinInfo;
  BOOST_DESCRIBE_CLASS(TopMenu, (TopMenuBase), (), (), (heartInfo, coinInfo))
};
