/*
 * Shows the event shop's sign while the shop asks for it, and plays the arrival of coins that
 * levels brought. The coins wait in EventShopManager: CoCollect takes them and clears the count,
 * and OnLobbyExit drops what is left. From entering the lobby until leaving it, each change of the
 * shop refreshes the sign.
 */
#include "lobby/EventShopBanner.h"

#include <fmt/format.h>

#include "events/EventQuestions.h"
#include "events/service/EventShopImpl.h"
#include "events/service/EventShopManager.h"
#include "outgame/OpenAndCollect.h"

static EventShopManager& Shop() { return EventShopManager::Instance(); }

void EventShopBanner::CreateImpl() {
  AddSeason("RezidUderuv", [] { return fmt::format("RezidUderuv_{}", Shop().info.eventEndTime / 1000); });
}

void EventShopBanner::OnLobbyEnter() {
  Shop().OnShopInfoChanged.Add(Ref(this), &EventShopBanner::OnEventShopInfoChanged);
  CollectingBanner::OnLobbyEnter();
}

void EventShopBanner::OnLobbyExit() {
  Shop().OnShopInfoChanged.Remove(Ref(this), &EventShopBanner::OnEventShopInfoChanged);
  Shop().ClearCollectCoinCount();
  CollectingBanner::OnLobbyExit();
}

void EventShopBanner::ForceRefresh() { Show(IsOffered(EventShopQuestion{}.screen, EventShopImpl::NeedToShowBanner())); }

Routine EventShopBanner::CoCollect(int begunBefore) {
  const int coins = Shop().CurrCollectCoinCount;
  if (!IsActive() || coins < 1) co_return;
  // Cleared before the wait, so a second call during the flight finds no coins and plays nothing.
  Shop().ClearCollectCoinCount();
  co_await CoReceive(coins, begunBefore);
}

void EventShopBanner::OnClickBanner() { OpenAndCollect(EventShopQuestion{}).Forget(); }
