/*
 * Gives the rest of the program static calls for events, items, levels and player properties, and
 * passes them to the World's AnalyticsManager, which holds the state: the senders, the user
 * properties and the events of other threads. An ordinary event goes through the manager's
 * LogEvent, where consent is checked. Purchases and ad revenue take another way: Tell looks
 * through the senders for those that also implement the fitting interface and calls them directly.
 */
#include "analytics/AnalyticsHelper.h"

#include <algorithm>

#include "analytics/AnalyticsManager.h"
#include "analytics/Constants.h"
#include "engine/data/Text.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"
#include "platform/Profile.h"

namespace analytics {

void AnalyticsHelper::BindEvents() { AnalyticsManager::Current().BindEvents(); }

bool AnalyticsHelper::LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType,
                               const EventParameters& parameters) try {
  // Off the main thread, true means that the event was taken, not that it was sent: consent and
  // crash checks run when OnApplicationPause(false) replays the list. The lambda copies name, type
  // and parameters, since the caller's may be gone when it runs.
  if (!IsMainThread()) {
    World::Current().Post(
        [=] { AnalyticsManager::Current().analyticsInfos.push_back({eventName, analyticsType, parameters}); });
    return true;
  }
  return AnalyticsManager::Current().LogEvent(eventName, analyticsType, parameters);
}
FAILS_WITH(false)

// ---- items ----

static void LogCurrency(const char* eventName, const std::string& item, int count) {
  AnalyticsHelper::LogEvent(eventName, ANALYTICS_TYPE::FIREBASE,
                            {{"virtual_currency_name", item}, {"value", static_cast<double>(count)}});
}

// Two events leave: one for the cloud service alone, then the full one by position to the default
// receivers. The result is that of the second. The values carry no names here, so their order must
// stay the same as in LogItemEarn and LogItemBuy.
bool AnalyticsHelper::LogItemUse(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice) {
  LogCurrency(Constants::FirRecommendEvents::SPEND_VIRTUAL_CURRENCY, item, count);
  return LogEvent(Constants::IAP_Events::USE, item, count, total, Profile::LastStageName(), where, unitPrice);
}

bool AnalyticsHelper::LogItemEarn(const std::string& item, int count, int total, const std::string& where,
                                  float unitPrice) {
  LogCurrency(Constants::FirRecommendEvents::EARN_VIRTUAL_CURRENCY, item, count);
  return LogEvent(Constants::IAP_Events::EARN, item, count, total, Profile::LastStageName(), where, unitPrice);
}

bool AnalyticsHelper::LogItemBuy(const std::string& item, int count, int total, const std::string& where,
                                 float unitPrice) {
  return LogEvent(Constants::IAP_Events::BUY, item, count, total, Profile::LastStageName(), where, unitPrice);
}

// ---- levels ----

bool AnalyticsHelper::StartStageEvent(const std::string& stage, int level) {
  return AnalyticsManager::Current().StartStageEvent(stage, level);
}
// The stars and how narrow it was go out with the game's own events.
bool AnalyticsHelper::EndStageEvent(bool isCleared, int, float, int level) {
  return AnalyticsManager::Current().EndStageEvent(isCleared, level);
}

// ---- the account's end ----

// The services take 64 letters in one value.
static bool LogAccountDeletion(const char* status, const std::string& reason) {
  static constexpr std::size_t length = 64;
  // Cuts by UTF-16 units: a reason of 150 becomes units 0 to 63, 64 to 127 and 128 to 149. What
  // lies beyond 192 is dropped.
  const auto part = [&](std::size_t index) { return engine::CutUtf16(reason, index * length, length); };
  return AnalyticsHelper::LogEvent(Constants::ACCOUNT_DELETION, ANALYTICS_TYPE::FIREBASE,
                                   {{"v1", status}, {"v2", part(0)}, {"v3", part(1)}, {"v4", part(2)}});
}

bool AnalyticsHelper::LogAccountDeleteSucceed() { return LogAccountDeletion("success", {}); }
bool AnalyticsHelper::LogAccountDeleteFailed(const std::string& reason) { return LogAccountDeletion("fail", reason); }

// ---- senders ----

// Tells those senders that are a T beside that, and how many there were.
template <class T, class... Parameters, class... Arguments>
static int Tell(void (T::*operation)(Parameters...), const Arguments&... arguments) {
  int count = 0;
  // T is no base of IAnalyticsSender, so the cast looks sideways in the object and succeeds when
  // the sender's class inherits T as well. With AnalyticsAppsflyerSender as the one
  // IAdEventSender, an ad event counts 1.
  for (const auto& sender : AnalyticsManager::Current().senders)
    if (T* teller = dynamic_cast<T*>(sender.get())) (teller->*operation)(arguments...), ++count;
  return count;
}

void AnalyticsHelper::SendPurchaseEventRequest(const EventParameters& purchase) {
  Tell(&IPurchaseEventSender::SendPurchaseEventRequest, purchase);
}

void AnalyticsHelper::SendAdEventRequest(const EventParameters& ad) {
  if (Tell(&IAdEventSender::SendAdEventRequest, ad) == 0)
    TSNLogger::LogWarning(
        "AnalyticsManager.SendAdEventRequest: None of the Senders have been sent. Please check if any Senders have "
        "inherited from IAdEventSender");
}

// Reaches the senders that have joined by now; one added later keeps its own setting until this is
// called again.
void AnalyticsHelper::SetLogInterval(int milliseconds) {
  Tell(&IAnalyticsRequestableSender::SetInterval, milliseconds);
}
void AnalyticsHelper::SetLogCountAtOnce(int count) { Tell(&IAnalyticsRequestableSender::SetRequestCountAtOnce, count); }

// The sender must not be null. A refused one is destroyed, since ownership came in with the
// argument. Neither this nor RemoveSender may be called from inside a sender's SendLog, as
// AnalyticsManager::Send is then walking the same vector.
bool AnalyticsHelper::AddSender(std::unique_ptr<IAnalyticsSender> sender) {
  auto& senders = AnalyticsManager::Current().senders;
  const auto isSame = [&](const auto& other) { return other->AnalyticsType() == sender->AnalyticsType(); };
  if (std::ranges::any_of(senders, isSame)) return false;
  senders.push_back(std::move(sender));
  return true;
}

// Removing destroys the sender, along with the events it still holds in memory, such as the
// waiting list of AnalyticsAppsflyerSender.
bool AnalyticsHelper::RemoveSender(ANALYTICS_TYPE type) {
  return std::erase_if(AnalyticsManager::Current().senders,
                       [type](const auto& sender) { return sender->AnalyticsType() == type; }) > 0;
}

int AnalyticsHelper::SenderCount() { return static_cast<int>(AnalyticsManager::Current().senders.size()); }

// ---- the player ----

bool AnalyticsHelper::MayTell() { return Platform::IsTOSAgreed() || !Platform::IsNeedTargetingAdsAgree(); }

bool AnalyticsHelper::SetUserProperty(const std::string& key, const std::string& value) try {
  return AnalyticsManager::Current().SetUserProperty(key, value);
}
FAILS_WITH(false)

std::string AnalyticsHelper::GetUserProperty(const std::string& key) {
  const TextPairs& properties = UserProperties();
  const auto known = std::ranges::find(properties, key, &TextPairs::value_type::first);
  return known == properties.end() ? std::string() : known->second;
}

// This is the manager's own list, not a copy. A later SetUserProperty may move or change its
// entries, so don't hold on to one across such a call.
const TextPairs& AnalyticsHelper::UserProperties() { return AnalyticsManager::Current().userProperties; }

}  // namespace analytics
