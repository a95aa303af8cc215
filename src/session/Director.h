#pragma once

#include <string>

// What the whole run of the program is about.
class Director {
 public:
  // The level is played in the champions league.
  static inline bool IsChampionsLeague = false;

  // ---- what the player hears, as the options say ----

  // The present screen's music.
  static inline std::string bgmName;
  // Plays it, or nothing when music is off.
  static void BGMSetting(bool useFade);
  static void BGMStop();
  static void SFXSetting();
  // The player switches it on or off, for good. They say which it is now.
  static bool SwitchBGM();
  static bool SwitchSFX();

 private:
  static inline std::string playing;
};
