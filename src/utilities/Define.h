#pragma once

// What kind of build the game takes itself for. The game plays by a phone's release rules on every machine, so these
// never choose platform code.
struct Define {
  static constexpr bool IsEditor = false;
  static constexpr bool IsStandalone = false;
  static constexpr bool IsStandaloneDevice = false;
  static constexpr bool IsDeploy = true;
  static constexpr bool IsDevelop = false;
  static constexpr bool IsAndroid = true;
  static constexpr bool IsAndroidDevice = true;
  static constexpr bool IsIOS = false;
  static constexpr bool IsIOSDevice = false;
};
