#pragma once

#include <string>

enum class QualitySettingOption : int { Medium, Low };

// Decides once, at the start, whether the device is a weak one, and then asks less of it.
class QualitySettingHandler {
 public:
  static void Initialize();
  static bool IsLowRamMemory();
  // Whether the device's model is on the list of those that cannot keep up.
  static bool CheckIsMyDeviceLow();
  // The scale is that of the picture against the screen's own density.
  static void SetSettingAndDPIFactor(QualitySettingOption option, float targetResolutionScale);
};

// Notes in the log that the system runs short of memory, at most once a minute.
class LowMemoryHandler {
 public:
  static void Initialize();
  static void OnLowMemory();
};
