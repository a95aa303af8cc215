#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <source_location>
#include <typeindex>
#include <vector>

#include "foundation/Guard.h"

// The base of interfaces whose functions are events.
class ISubjectEvent {
 protected:
  virtual ~ISubjectEvent() = default;
};

// Keeps who listens to which interface of events, in the order in which they subscribed. The same one twice counts
// once.
class SubjectManager {
 public:
  template <std::derived_from<ISubjectEvent> T>
  void Subscribe(std::shared_ptr<T> handler) {
    auto& subject = subjects_[typeid(T)];
    if (std::ranges::find(subject, handler) == subject.end()) subject.push_back(std::move(handler));
  }
  template <std::derived_from<ISubjectEvent> T>
  void Unsubscribe(const std::shared_ptr<T>& handler) {
    std::erase(subjects_[typeid(T)], handler);
  }
  // Calls one of the interface's functions on everybody. One that fails does not silence the next.
  template <std::derived_from<ISubjectEvent> T, class... Parameters, class... Arguments>
  void Tell(void (T::*event)(Parameters...), const Arguments&... arguments) {
    const auto subject = subjects_.find(typeid(T));
    if (subject == subjects_.end()) return;
    for (const auto& handler : std::vector(subject->second)) try {
        (static_cast<T&>(*handler).*event)(arguments...);
      } catch (...) {
        LogCaught(std::source_location::current());
      }
  }

 private:
  std::map<std::type_index, std::vector<std::shared_ptr<ISubjectEvent>>> subjects_;
};
