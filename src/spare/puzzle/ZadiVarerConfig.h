#pragma once

#include "foundation/Host.h"
#include "foundation/SettingsAsset.h"

// Switches for whoever works on the puzzle. In this build they answer false, whatever the asset says.
struct ZadiVarerConfig : SingletonScriptableBase<ZadiVarerConfig> {
  static constexpr std::string_view assetPath = "Serialization/ZadiVarerConfig";

  bool debug = false;
  bool scrollMap = false;
  bool pauseOnInputPKey = true;

  static bool Debug() { return false; }
  static bool ScrollMap() { return false; }
  static bool PauseOnInputPKey() { return false; }

  // Only makes sure that the asset is loaded.
  static void DoNothing();
  void OnInitialize();

  BOOST_DESCRIBE_CLASS(ZadiVarerConfig, (), (debug, scrollMap, pauseOnInputPKey), (), ())
};

// Marks the object that comes with the switches and outlives every scene.
class VeziVeduzConfigHelper final : public Component {
 public:
  void Created() override { World::Current().Keep(Object()); }
};
