#pragma once

#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "platform/ApplicationEventHelper.h"
#include "platform/ConfigurationTable.h"
#include "platform/Module.h"

namespace platform {

// The platform's own module: it keeps when the game was installed and last played, tells a player's return from the way
// back out of something that the game had opened, and samples the frame rate.
class PlatformContext : public IModuleContext, public IApplicationEventListener {
 public:
  // Nothing before the platform's start.
  static PlatformContext* Instance();

  // Read once. Without a readable asset it is empty.
  static const platform::ConfigurationTable& ConfigurationTable();
  static StoreType storeType() { return ConfigurationTable().storeType; }
  // The last part of the package's name.
  static std::string AppID();
  static std::string appDisplayName();

  bool isFirstRun = false;
  // UTC; that of the run before.
  engine::Date lastPlayed, installed;
  // What the game has opened and the player comes back from next.
  std::optional<std::string> recoverPoint;

  void Initialize() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationQuit() override;

 private:
  void ReadDates();
};

}  // namespace platform
using platform::PlatformContext;
