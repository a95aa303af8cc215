#pragma once

#include <string>

#include "foundation/Host.h"

// Names of events that go to the cloud service alone. Whoever sends them on listens here.
class FirebaseEvent {
 public:
  static Event<const std::string&>& OnLogEvent() { return World::Current().Own<Listeners>().onLogEvent; }
  static void FireOnLogEvent(const std::string& eventName) { OnLogEvent()(eventName); }

 private:
  struct Listeners {
    Event<const std::string&> onLogEvent;
  };
};
