/*
 * Answers two separate questions: which store the game came through, by PlatformContext, and which
 * system it runs on, by the device's facts. The runtime store checks need both to agree, so a
 * Google build on a desktop passes IsGoogleStore but not IsRuntimeGoogleStore. Nothing is kept
 * here.
 */
#pragma once

#include "engine/device/Device.h"
#include "platform/PlatformContext.h"

namespace platform {

// Through which store the game came, and on what it really runs.
class ApplicationUtil {
 public:
  // These eight compare one and the same value, so at most one of them is true.
  static bool IsGoogleStore() { return PlatformContext::storeType() == StoreType::GoogleStore; }
  static bool IsAmazonStore() { return PlatformContext::storeType() == StoreType::AmazonStore; }
  static bool IsAppleStore() { return PlatformContext::storeType() == StoreType::AppleStore; }
  static bool IsMacAppStore() { return PlatformContext::storeType() == StoreType::MacAppStore; }
  static bool IsWindowsStore() { return PlatformContext::storeType() == StoreType::WindowsStore; }
  static bool IsWindowsStandAlone() { return PlatformContext::storeType() == StoreType::WindowsStandAlone; }
  static bool IsLinuxStandAlone() { return PlatformContext::storeType() == StoreType::LinuxStandAlone; }
  static bool HasNotStore() { return PlatformContext::storeType() == StoreType::None; }

  // The host layer knows desktops with Linux and phones with Android; tests may name iOS as the device's system.
  static bool IsRuntimeAndroid() { return engine::Device::Current().facts.androidLevel > 0; }
  // Only the beginning counts, so a version may follow the name; capitals matter.
  static bool IsRuntimeIOS() { return engine::Device::Current().facts.system.starts_with("iOS"); }
  // Linux is what remains: no Android level above 0 and no iOS name.
  static bool IsRuntimeLinux() { return !IsRuntimeAndroid() && !IsRuntimeIOS(); }
  // Constants, so callers may keep branches for these systems, which then never run.
  static constexpr bool IsRuntimeOSX() { return false; }
  static constexpr bool IsRuntimeWindows() { return false; }

  static bool IsRuntimeGoogleStore() { return IsRuntimeAndroid() && IsGoogleStore(); }
  static bool IsRuntimeAmazonStore() { return IsRuntimeAndroid() && IsAmazonStore(); }
  static bool IsRuntimeAppleStore() { return IsRuntimeIOS() && IsAppleStore(); }
  // Follows from IsRuntimeOSX and IsRuntimeWindows being false. IsMacAppStore and IsWindowsStore
  // can still be true, as they ask only for the store.
  static constexpr bool IsRuntimeMacAppStore() { return false; }
  static constexpr bool IsRuntimeWindowsStore() { return false; }
};

}  // namespace platform
using platform::ApplicationUtil;
