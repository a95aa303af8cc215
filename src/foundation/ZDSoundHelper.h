#pragma once

#include <string_view>

// What the game plays and how the player wants it: effects, music and vibration can be switched off and have volumes
// from 0 to 1. The settings outlive the program. A name that no recording has is logged and nothing sounds.
class ZDSoundHelper {
 public:
  // ---- effects ----

  static void Play(std::string_view clipName, bool loop = false, float pitch = 1);
  static void Play(std::string_view clipName, float volume, bool loop = false, float pitch = 1);
  // Only when nothing is heard of it yet.
  static void PlayOnce(std::string_view clipName, float volume = 1, bool loop = false, float pitch = 1);
  static void Stop(std::string_view clipName);
  static void StopAll();
  static bool IsPlaying(std::string_view clipName);
  // How often the effect may sound at the same time.
  static void SetMaxChannelForClip(std::string_view clipName, int maxChn);

  // ---- music ----

  static void PlayBGM(std::string_view clipName, int channel = 0, bool loop = true, bool useFade = true);
  static void StopBGM(int channel = 0, bool useFade = true, float fadeTime = 0.5f);
  static void StopBGMAll(bool useFade = true);

  // Where the device can.
  static void Vibrate(int milliseconds);

  // ---- the player's settings ----

  static bool EnableSFX();
  static void SetEnableSFX(bool value);
  static bool EnableBGM();
  // Off: the music fades out. On: it waits for the next piece.
  static void SetEnableBGM(bool value);
  static bool EnableHaptic();
  static void SetEnableHaptic(bool value);
  static float VolumeMaster();
  static void SetVolumeMaster(float value);
  static float VolumeSFX();
  static void SetVolumeSFX(float value);
  static float VolumeBGM();
  static void SetVolumeBGM(float value);

 private:
  struct Settings;
  static Settings& Current();
};
