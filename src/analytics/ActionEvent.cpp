/*
 * Runs one lasting counter: a rise is stored, told to listeners, logged if the rule wants it, and
 * then held against the thresholds. The last threshold told of is stored beside the value, so it
 * is not told again after a restart or a reset. A watching counter is raised by a listener and
 * then takes the same path.
 */
#include "analytics/ActionEvent.h"

#include <fmt/format.h>

#include "analytics/AnalyticsHelper.h"
#include "platform/Profile.h"

using engine::Date;
using engine::TimeSpan;

namespace analytics {

ActionEvent::ActionEvent(ActionEventRule rule)
    : rule_(std::move(rule)), value_(rule_.key + "_Value"), sendValue_(rule_.key + "_SendValue") {}

void ActionEvent::SetValue(int value) {
  // An equal or lower value stops here, so neither listeners nor the log hear of it.
  if (value <= Value()) return;
  value_.Set(value);
  OnChangeValue(value);
  if (rule_.tellsChange && !rule_.thresholds.empty()) AnalyticsHelper::LogEvent(rule_.key, value);
  CheckAndSend();
}

// ---- another counter ----

void ActionEvent::Watch(ActionEvent& related) {
  const int lowest = related.rule_.thresholds.empty() ? 0 : related.rule_.thresholds.front();
  related.OnChangeValue.Add([this, lowest](int value) {
    // The boundary is read at each rise, so one that is set later still counts. A second 1 is no
    // rise, so this tells once.
    if (!IsTimeout() && value >= cv30BoundaryValue.value_or(lowest)) SetValue(1);
  });
}

// ---- thresholds ----

bool ActionEvent::IsTimeout() const {
  const TimeSpan sinceInstall = Date::Now() - Profile::InstallTime();
  // Counted from midnight, not from the hour: installed at 18:00, a D7 counter ends 6 days and 6
  // hours later.
  const TimeSpan sinceInstallDate = Date::Now() - Profile::InstallTime().Midnight();
  switch (rule_.type) {
    case ActionEventType::INST: return sinceInstall >= TimeSpan::OfDays(1);
    case ActionEventType::D7: return sinceInstallDate >= TimeSpan::OfDays(7);
    case ActionEventType::D10: return sinceInstallDate >= TimeSpan::OfDays(10);
    default: return false;
  }
}

void ActionEvent::CheckAndSend() {
  if (IsTimeout()) return;
  if (rule_.thresholds.empty()) {
    // Without thresholds an INST counter tells of the value 1 only.
    const bool isSpent = rule_.type == ActionEventType::INST && Value() > 1;
    if (!isSpent) AnalyticsHelper::LogEvent(rule_.key, ANALYTICS_TYPE::ALL, 1);
    return;
  }
  std::vector<int> reached;
  for (const int threshold : rule_.thresholds)
    if (threshold > sendValue_.Get() && threshold <= Value()) reached.push_back(threshold);
  // With thresholds 10, 20 and 30, 10 told of and a value of 35, 20 and 30 are reached: Each sends
  // both, Highest sends 30, OnlyExact sends nothing. At exactly 30, OnlyExact would send 30.
  if (rule_.reach == ThresholdReach::OnlyExact) std::erase_if(reached, [this](int one) { return one != Value(); });
  if (rule_.reach == ThresholdReach::Highest && !reached.empty()) reached = {reached.back()};
  for (const int threshold : reached) SendThreshold(threshold);
}

// The mark comes first: better never told of than twice.
void ActionEvent::SendThreshold(int threshold) {
  sendValue_.Set(threshold);
  AnalyticsHelper::LogEvent(fmt::format("{}_{}", rule_.key, threshold), ANALYTICS_TYPE::ALL, 1);
}

}  // namespace analytics
