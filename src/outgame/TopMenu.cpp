/*
 * Hands a screen's state to the base menu, then turns the life and coin buttons on only if the
 * state lists plain Heart or Coin; the WithoutBtn kinds leave them off.
 */
#include "outgame/TopMenu.h"

#include <algorithm>

#include "outgame/CoinInfo.h"
#include "outgame/HeartInfo.h"

void TopMenu::SetState(const TopMenuState& state) {
  using Panel = TopMenuResourcePanelTypeImpl;
  const auto shows = [&](TopMenuResourcePanelType type) {
    return std::ranges::find(state.resPanelTypes, type) != state.resPanelTypes.end();
  };
  TopMenuBase::SetState(state);
  heartInfo->EnableButton(shows(Panel::Heart));
  coinInfo->EnableButtonPlus(shows(Panel::Coin));
}
