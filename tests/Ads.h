#pragma once

#include "ads/AdManager.h"
#include "consent/Controllers.h"
#include "engine/services/StandIns.h"
#include "net/NetworkChecker.h"
#include "platform/Module.h"
#include "platform/PlatformContext.h"

// Starts the game's ads on a test network that has a video for everybody. A few frames later they are there. What the
// player makes of one stands in the network's `script`.
inline engine::AdStandIn& StartAds() {
  auto& network = dynamic_cast<engine::AdStandIn&>(*engine::Services::Current().ads);
  network.script = engine::AdStandIn::Script{};
  GlobalNetworkChecker::SetCheckerWithEngineDefault({});
  AgeSignals::Controllers::CheckAgeAsync().Forget();
  Module::AddModuleContext(std::make_unique<PlatformContext>());
  Module::AddModuleContext(std::make_unique<AdManager>());
  Module::InitAsync().Forget();
  return network;
}
