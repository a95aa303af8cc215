#pragma once

#include "foundation/Host.h"

// Keeps the social network from using more of the player's data than it must.
class FacebookInitializer {
 public:
  // Once for each installation, as soon as the network's service is ready.
  static Task<> BeforeSceneLoad();
};
