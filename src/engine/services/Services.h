#pragma once

#include <memory>

#include "engine/services/AdService.h"
#include "engine/services/AgeSignals.h"
#include "engine/services/Attribution.h"
#include "engine/services/CloudService.h"
#include "engine/services/ConsentForm.h"
#include "engine/services/GameService.h"
#include "engine/services/HelpDesk.h"
#include "engine/services/Reminders.h"
#include "engine/services/SocialSignIn.h"
#include "engine/services/StoreService.h"
#include "engine/services/UpdateService.h"

namespace engine {

// The outside services of this machine. Whatever is asked of one is answered once, on the main thread, in a later
// frame; a failure is an answer too. On a desktop each is an honest stand-in; tests script the stand-ins or put
// services of their own here.
struct Services {
  std::unique_ptr<StoreService> store;
  std::unique_ptr<UpdateService> updates;
  std::unique_ptr<AdService> ads;
  std::unique_ptr<ConsentForm> consent;
  std::unique_ptr<AgeSignals> ageSignals;  // none: the device has no such plug-in
  std::unique_ptr<SocialSignIn> facebook, google;
  std::unique_ptr<GameService> games;
  std::unique_ptr<CloudService> cloud;
  std::unique_ptr<Attribution> attribution;
  std::unique_ptr<Reminders> reminders;
  std::unique_ptr<HelpDesk> help;  // none on a desktop

  // Stand-ins for everything, until others are put in their place.
  static Services& Current();
  static void Reset();
};

}  // namespace engine
