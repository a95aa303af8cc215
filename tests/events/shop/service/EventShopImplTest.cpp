/*
 * Checks when the shop's banner is wanted and that its end is timed. The implementation is started
 * first and then fed states through the manager, and the banner is asked for anew after each
 * change of state or of won levels.
 */
#include "events/shop/service/EventShopImpl.h"

#include "events/shop/service/EventShopManager.h"
#include "tests/rewards/PlayerTest.h"
#include "time/TimerTypeImpl.h"

namespace {

class EventShopImplTest : public PlayerTest {
 protected:
  // The server has said so.
  static void Tell(const EventShopInfo& info) {
    // Set before the event is raised, as a handler may read the manager instead of its argument.
    EventShopManager::Instance().info = info;
    EventShopManager::Instance().OnShopInfoChanged(info);
  }
};

TEST_F(EventShopImplTest, IsSeenWhileItIsOpen) {
  EventShopImpl::Start();
  const std::int64_t now = ServerTime::Now().UnixMilliseconds(), hour = 3'600'000;
  Tell({.eventEndTime = now + hour, .nextEventStartTime = now + 2 * hour});
  EXPECT_TRUE(TimerManager::Instance().IsRunning(TimerTypeImpl::EventShopEnd));
  // The banner needs 35 won levels: 34 are the last that hide it.
  Win(34);
  EXPECT_FALSE(EventShopImpl::NeedToShowBanner());
  Win(35);
  EXPECT_TRUE(EventShopImpl::NeedToShowBanner());
  Tell({.eventEndTime = now + hour, .isRewarded = true});
  EXPECT_FALSE(EventShopImpl::NeedToShowBanner());
  // isRewarded is false again here, so only the end hides the banner. The very moment of the end
  // is already too late.
  Tell({.eventEndTime = now});
  EXPECT_FALSE(EventShopImpl::NeedToShowBanner());
}

}  // namespace
