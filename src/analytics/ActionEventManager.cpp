/*
 * Keeps the counters in a registry owned by the current world, built from the catalogue, and lets
 * callers raise them by key. Prices first go into a stored total, which is then set as cents.
 * Settings from afar only replace the boundaries of watching counters.
 */
#include "analytics/ActionEventManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <deque>

#include "analytics/PeriodicTimer.h"
#include "foundation/Assertion.h"
#include "foundation/TSNLogger.h"

namespace analytics {

namespace {

struct Registry {
  std::deque<ActionEvent> all;  // they stay where they are, since some listen to others
  std::string coinInventoryId = "coin";

  Registry() {
    // All counters are made before any is linked, since a rule may watch one further down:
    // AEO_LEVEL_CV30 stands before AEO_LEVEL.
    for (const ActionEventRule& rule : ActionEventCatalogue()) all.emplace_back(rule);
    for (ActionEvent& event : all) {
      // A watched key must be in the catalogue, as the result of Find is used without a test.
      if (!event.Rule().watches.empty()) event.Watch(*Find(event.Rule().watches));
      if (event.Rule().type == ActionEventType::DAILY)
        PeriodicTimer::Add(engine::TimeSpan::OfDays(1), [&event] { event.Reset(); });
    }
  }
  ActionEvent* Find(std::string_view key) {
    const auto found = std::ranges::find(all, key, [](const ActionEvent& event) { return event.Rule().key; });
    return found == all.end() ? nullptr : &*found;
  }
};
Registry& Now() { return World::Current().Own<Registry>(); }

}  // namespace

void ActionEventManager::AddValue(std::string_view key, int value) {
  // Zero or a negative number changes nothing, because the counter takes only rises.
  if (ActionEvent* event = GetActionEvent(key)) event->SetValue(event->Value() + value);
}

void ActionEventManager::SetValue(std::string_view key, int value) {
  if (ActionEvent* event = GetActionEvent(key)) event->SetValue(value);
}

void ActionEventManager::AddPrice(std::string_view key, float price) {
  Assertion::Check(price > 0, "must price > 0f, check coin's unit price");
  const FloatPlayerPrefs total(std::string(key) + "_TotalPrice");
  total.Set(total.Get() + price);
  // Cents come from the whole total, so small prices add up: three times 0.004 is 0.012, which
  // counts as 1, while each alone would be cut to 0.
  SetValue(key, static_cast<int>(total.Get() * 100));
}

const std::string& ActionEventManager::CoinInventoryId() { return Now().coinInventoryId; }
void ActionEventManager::SetCoinInventoryId(const std::string& inventoryId) { Now().coinInventoryId = inventoryId; }

ActionEvent* ActionEventManager::GetActionEvent(std::string_view key) {
  ActionEvent* event = Now().Find(key);
  if (!event) TSNLogger::LogError(fmt::format("not contains ActionEvent Key : {}", key));
  return event;
}

void ActionEventManager::OnReadyActionEventConfig(const std::vector<ActionEventConfig>& configs) {
  for (const auto& [key, boundary] : configs) {
    TSNLogger::Log([&] { return fmt::format("{} : cv30BoundaryValue : {}", key, boundary); });
    // This checks nothing by itself: the new boundary is first used when the watched counter next
    // rises.
    if (ActionEvent* event = GetActionEvent(key)) event->cv30BoundaryValue = boundary;
  }
}

}  // namespace analytics
