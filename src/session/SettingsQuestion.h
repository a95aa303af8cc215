#pragma once

// Opens the player's settings, from the start screen and from between the levels.
struct SettingsQuestion {
  const char* screen = "SettingPopup";
  bool canChangeName = false;
};
