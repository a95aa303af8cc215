#include "analytics/AnalyticsFletchelSender.h"

#include "analytics/Constants.h"

namespace analytics {

AnalyticsFletchelSender::AnalyticsFletchelSender(const std::string& logUrl) {
  SceneObject& object = World::Current().Make("EventLog");
  World::Current().Keep(object);
  dispatcher_ = &object.Add<SwiftrecDispatcher>();
  dispatcher_->logUrl = logUrl;
}

AnalyticsFletchelSender::~AnalyticsFletchelSender() {
  if (dispatcher_) World::Current().Destroy(dispatcher_->Object());
}

// The end of a session leaves at once, since the program may never run again, and once more in its turn: the log knows
// it by its id.
void AnalyticsFletchelSender::SendLog(const std::string& eventName, EventParameters parameters, ANALYTICS_TYPE) {
  if (dispatcher_->logUrl.empty()) return;
  SwiftrecRecord record(eventName, parameters.ToStringDictionary());
  if (eventName == Constants::SESSION_EVENT) dispatcher_->SendImmediately(record);
  dispatcher_->Add(std::move(record));
}

}  // namespace analytics
