#pragma once

#include <functional>
#include <string>

namespace platform {

// The one gate to the cloud service. It starts after the platform; what is asked of it before waits for that. Where the
// service is not available, what waits is dropped, and so is all that comes later.
class FirebaseInitializer {
 public:
  // Before the first scene.
  static void Init();

  static bool FinishedCheckFirebase();  // one way or the other
  static bool CheckAndFixedFirebase();  // and it can be used

  static void InvokeWithInitSafety(std::function<void()> action);
  // Those that wait come before everything else that does.
  static void SetUserPropertyWithInitSafety(const std::string& key, const std::string& value);
};

}  // namespace platform
using platform::FirebaseInitializer;
