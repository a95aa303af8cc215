#pragma once

#include <memory>

namespace platform {

// Hears how the program comes, goes and ends, from AddListener on for as long as it lives.
class IApplicationEventListener {
 public:
  IApplicationEventListener(const IApplicationEventListener&) = delete;

  // Lower ones hear first, equal ones in the order in which they joined. It never changes.
  virtual int callbackOrder() const { return 0; }
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationQuit() {}

 protected:
  IApplicationEventListener() = default;
  virtual ~IApplicationEventListener() = default;

 private:
  friend class ApplicationEventHelper;
  // Owns nothing: weak copies of it tell whether the listener still lives.
  const std::shared_ptr<IApplicationEventListener> self_{this, [](IApplicationEventListener*) {}};
};

// The one place through which services hear focus, pause and quit, in an order that they can choose. One that throws
// keeps those behind it from hearing that event.
class ApplicationEventHelper {
 public:
  // Added twice, it still hears once.
  static void AddListener(IApplicationEventListener& listener);
  static void RemoveListener(IApplicationEventListener& listener);

 private:
  struct Hub;
};

}  // namespace platform
using platform::ApplicationEventHelper;
using platform::IApplicationEventListener;
