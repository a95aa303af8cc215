#pragma once

#include <fmt/format.h>

#include <boost/describe.hpp>
#include <boost/mp11/algorithm.hpp>
#include <memory>
#include <string>

#include "analytics/AnalyticsSender.h"

namespace analytics {

template <class T>
concept EventRecord = engine::Described<T> && requires { std::string(T::event); };

// The one door for events. Whoever sends them on joins as a sender; callers need not know who does. Nothing here fails
// its caller. From any thread, though events of other threads wait until the player comes back to the game.
//
//   AnalyticsHelper::LogEvent("EasyModeLevel", "Level_12");
//   AnalyticsHelper::LogEvent("af_lv3", ANALYTICS_TYPE::APPSFLYER, {{"af_lv3", "1"}});
class AnalyticsHelper {
 public:
  // Before the first scene.
  static void BindEvents();

  // Values by position, to the event log and the cloud service. False for an event that may not be sent.
  template <class... T>
  static bool LogEvent(const std::string& eventName, const T&... values) {
    return LogEvent(eventName, DEFAULT_ANALYTICS_TYPE, EventParameters::CreateFromValues(values...));
  }
  template <class... T>
  static bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType, const T&... values) {
    return LogEvent(eventName, analyticsType, EventParameters::CreateFromValues(values...));
  }
  static bool LogEvent(const std::string& eventName, ANALYTICS_TYPE analyticsType, const EventParameters& parameters);
  // A record that names its event: its members are the values.
  template <EventRecord Record>
  static bool LogEvent(const Record& record) {
    EventParameters parameters;
    boost::mp11::mp_for_each<boost::describe::describe_members<Record, boost::describe::mod_any_access>>(
        [&](auto member) { parameters.data.array.push_back(engine::Json(record.*member.pointer).AsText()); });
    return LogEvent(std::string(Record::event), DEFAULT_ANALYTICS_TYPE, parameters);
  }

  // Something of the wallet was used, earned or bought: so much of it, so much there is now, why, and what one is
  // worth.
  static bool LogItemUse(const std::string& item, int count, int total, const std::string& where, float unitPrice);
  static bool LogItemEarn(const std::string& item, int count, int total, const std::string& where, float unitPrice);
  static bool LogItemBuy(const std::string& item, int count, int total, const std::string& where, float unitPrice);

  // A level in play, one at a time. False for an end without its start, or for a start before the last one's end.
  static bool StartStageEvent(const std::string& stage, int level);
  static bool EndStageEvent(bool isCleared, int starCount, float narrowness, int level);

  static bool LogAccountDeleteSucceed();
  static bool LogAccountDeleteFailed(const std::string& reason);

  // ---- purchases and advertisements, to those who count their money: PurchaseEventSchema, AdEventSchema ----

  template <engine::Described Record>
  static void SendPurchaseEventRequest(const Record& purchase) {
    SendPurchaseEventRequest(EventParameters::FromRecord(purchase));
  }
  template <engine::Described Record>
  static void SendAdEventRequest(const Record& ad) {
    SendAdEventRequest(EventParameters::FromRecord(ad));
  }
  static void SendPurchaseEventRequest(const EventParameters& purchase);
  static void SendAdEventRequest(const EventParameters& ad);

  // ---- who sends them on, in the order in which they joined ----

  // Not when there is one of its kind.
  static bool AddSender(std::unique_ptr<IAnalyticsSender> sender);
  static bool RemoveSender(ANALYTICS_TYPE type);
  static int SenderCount();
  // For those that send in batches.
  static void SetLogInterval(int milliseconds);
  static void SetLogCountAtOnce(int count);

  // ---- what is known of the player ----

  // Where the law asks for consent to targeted advertisements, nothing leaves before the terms are agreed to.
  static bool MayTell();

  // It travels with events. Senders hear of it only once the player has agreed, where the law asks.
  static bool SetUserProperty(const std::string& key, const std::string& value);
  // Raises a stored sum, and tells the new one.
  template <class Preference>
  static void RaiseUserProperty(const Preference& sum, const std::string& key, decltype(sum.Get()) by) {
    sum.Set(sum.Get() + by);
    SetUserProperty(key, fmt::format("{}", sum.Get()));
  }
  // Empty when it was never set.
  static std::string GetUserProperty(const std::string& key);
  static const TextPairs& UserProperties();
};

}  // namespace analytics
using analytics::AnalyticsHelper;
