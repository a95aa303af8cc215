/*
 * Connects the event shop to the lobby: when its row, dot and greeting show, and when the server
 * is asked about it. All of this reads the one EventShopInfo in EventShopManager. Its
 * OnShopInfoChanged is passed on as changed, which in turn updates the dot. The purchases
 * themselves are not made here; Open only shows the popup and asks for the state again afterwards.
 */
#include "events/shop/EventShop.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/shop/EventShopGoodsItem.h"
#include "events/shop/EventShopLedger.h"
#include "events/shop/EventShopPopup.h"
#include "events/shop/EventShopQuestion.h"
#include "events/shop/service/EventFinds.h"
#include "events/shop/service/EventShopImpl.h"
#include "events/shop/service/EventShopManager.h"
#include "foundation/Room.h"
#include "outgame/CountdownText.h"
#include "outgame/OpenAndCollect.h"
#include "player/Root.h"
#include "rewards/RewardItemHandler.h"
#include "time/ServerTime.h"
#include "ui/screens/BadgeManager.h"

static EventShopManager& Shop() { return EventShopManager::Instance(); }
static const EventShopInfo& Info() { return Shop().info; }

static bool CanBuy() {
  // A price equal to the player's bears can be paid. With nothing shown the result is false.
  return std::ranges::any_of(Info().Shown(), [](const EventShopInfo::Goods& goods) {
    return !goods.isBought && goods.cost <= Info().eventCoin;
  });
}
// An empty table counts as well.
static bool CanTakeGift() { return std::ranges::all_of(Info().Shown(), &EventShopInfo::Goods::isBought); }

EventShop::EventShop()
    : LiveEvent({"RezidUderuv", "Btn_EventShopBanner", EventShopQuestion{}.screen,
                 &Data::UserRecord::isEventShopTutorialComplete}) {
  EventShopImpl::Start();
  Shop().OnShopInfoChanged.Add([this](const EventShopInfo&) { changed(); });
  // The dot needs both: the row must be there and something must be within reach, or it would
  // point to a shop that is not listed.
  changed.Add([this] { BadgeManager::Instance().ShowDot("eventShop/buyable", HasRow() && CanBuy()); });
  // Another account must not see the bears and goods of the one before. So the info is emptied and
  // shown as such first, and only then is the server asked again.
  VantorHelper::OnAccountChanged().Add([this] {
    Shop().info = {};
    changed();
    OnVisit();
  });
}

void EventShop::RegisterClasses() {
  engine::Register<EventShopGoodsItem>("EventShopGoodsItem");
  engine::Register<EventShopPopup>("EventShopPopup");
}

namespace rooms {
extern const Room eventsShop{.levels = {EventFinds::Start}, .player = {EventShopLedger::Start}};
}

// ---- how it stands ----

void EventShop::OnVisit() {
  // Debts are passed along with the times, since goods may still be owed when the sale is over.
  // Nobody waits for this task.
  AskForNext(Info().eventEndTime, Info().nextEventStartTime, EventShopLedger::OwesGoods()).Forget();
}
Task<> EventShop::AskServer() { co_await Shop().RequestGetEventShopState(); }

std::optional<engine::Date> EventShop::End() const { return engine::Date::FromUnixMilliseconds(Info().eventEndTime); }
// The end of the sale identifies the season, cut from milliseconds to seconds: 1787000000000 gives
// "RezidUderuv_1787000000".
std::string EventShop::Season() const { return fmt::format("RezidUderuv_{}", Info().eventEndTime / 1000); }

// Whoever has paid for everything may leave before the gift comes: the server has still to hear of his payment.
Task<> EventShop::Open(From from) {
  co_await OpenAndCollect(EventShopQuestion{.referrer = from == From::Greeting ? "Popup" : "Banner"});
  OnVisit();
}

// ---- what is seen of it ----

bool EventShop::HasRow() const { return EventShopImpl::NeedToShowBanner(); }
// Full until the gift is taken, as long as there is something to do: goods that can be paid for,
// or the gift itself once everything is bought.
LiveEvent::Row EventShop::GetRow() const {
  return {.title = "Event Shop",
          .description = "Trade the bears that you find in levels!",
          .isFull = !Info().isRewarded && (CanBuy() || CanTakeGift()),
          .wasTaken = Info().isRewarded};
}
LiveEvent::Opening EventShop::Opens() const { return {GetRow().title, EventShopImpl::OPEN_LEVEL}; }
LiveEvent::Sign EventShop::GetSign() const { return {.found = "blocker_teddy"}; }

int EventShop::OnTheWay() const { return Shop().CurrCollectCoinCount; }
void EventShop::Arrive() { Shop().ClearCollectCoinCount(); }

// Once while it sells; in its last days until the player has waved it off. The popup notes both.
bool EventShop::IsGreetingDue() const {
  // The note is the end time itself as text, so one left by an earlier event does not match and
  // the greeting falls due again.
  const auto isNoted = [](const char* key, std::int64_t time) {
    return engine::Preferences::GetText(key) == std::to_string(time);
  };
  if (!IsGuideSeen() || Info().isRewarded) return false;
  const std::int64_t now = ServerTime::Now().UnixMilliseconds();
  // Before the sale ends only the first note counts, from then until the claim end only the
  // second, so an event can greet once in each phase. While both times are 0 nothing is due.
  if (now < Info().eventEndTime) return !isNoted("EventShop_LastPoppedNormalTime", Info().eventEndTime);
  return now < Info().eventClaimEndTime && !isNoted("EventShop_LastPoppedClaimTime", Info().eventClaimEndTime);
}
