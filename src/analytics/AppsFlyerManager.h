#pragma once

#include "foundation/Host.h"
#include "platform/Module.h"

namespace analytics {

// Starts the attribution service where the player's consent allows it, tells it on which days players are back, and
// keeps what it knows of the advertisement that brought this one. A consent that is withdrawn stops it for good; one
// that comes later counts from the next start.
class AppsFlyerManager : public IModuleContext {
 public:
  AppsFlyerManager();
  void Initialize() override;

  static bool IsInitialized();

 private:
  static Task<> Start();
};

}  // namespace analytics
