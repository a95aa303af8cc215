/*
 * Sets the shop's two timers from each answer of the server and decides whether its banner is
 * shown.
 */
#include "events/shop/service/EventShopImpl.h"

#include "events/shop/service/EventShopManager.h"
#include "player/PathProgress.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"

static void Follow(const EventShopInfo& info) {
  TimerManager& timers = TimerManager::Instance();
  timers.AddTimer(TimerTypeImpl::EventShopEnd, engine::Date::FromUnixMilliseconds(info.eventEndTime));
  timers.AddTimer(TimerTypeImpl::EventShopNextStart, engine::Date::FromUnixMilliseconds(info.nextEventStartTime));
}

void EventShopImpl::Start() { EventShopManager::Instance().OnShopInfoChanged.Add(Follow); }

bool EventShopImpl::NeedToShowBanner() {
  const EventShopInfo& info = EventShopManager::Instance().info;
  // Before the first answer eventEndTime is 0, so the time test fails and the banner stays away.
  return PathProgress::LastLevel() >= OPEN_LEVEL && !info.isRewarded &&
         ServerTime::Now().UnixMilliseconds() < info.eventEndTime;
}
