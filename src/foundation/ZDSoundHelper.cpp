/*
 * Puts the player's settings between the game and ZDSound: the switches decide whether a sound, a
 * piece or a vibration starts, and the volumes are handed on with it. Stopping passes through
 * whatever the switches say. The settings live in one object that the world owns and are read from
 * the preferences when it is made. Setters store a value and touch the sound layer only when it
 * differs from the old one.
 */
#include "foundation/ZDSoundHelper.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/sound/SoundDevice.h"
#include "foundation/ZDSound.h"

using engine::Preferences;
using engine::SoundDevice;

// A setting and the key under which it outlives the program.
template <class T>
class Kept {
 public:
  // Read() uses key_, which works because key_ is declared before value_ and so is initialised
  // first. Keep the fields in that order.
  explicit Kept(const char* key) : key_(key), value_(Read()) {}
  operator T() const { return value_; }

  // False when nothing changes.
  bool Set(T value) {
    if (value == value_) return false;
    value_ = value;
    if constexpr (std::is_same_v<T, bool>)
      Preferences::SetInt(key_, value ? 1 : 0);
    else
      Preferences::SetFloat(key_, value);
    return true;
  }

 private:
  // The fallback is 1 for both kinds: a switch that was never stored is on, a volume is full.
  T Read() const {
    if constexpr (std::is_same_v<T, bool>)
      return Preferences::GetInt(key_, 1) == 1;
    else
      return Preferences::GetFloat(key_, 1);
  }

  const char* key_;
  T value_;
};

struct ZDSoundHelper::Settings {
  Kept<bool> enableSFX{"Sound.enableSFX"}, enableBGM{"Sound.enableBGM"}, enableHaptic{"Sound.enableHaptic"};
  Kept<float> volumeMaster{"Sound.volumeMaster"}, volumeSFX{"Sound.volumeSFX"}, volumeBGM{"Sound.volumeBGM"};

  // The device needs the master volume once, before anything sounds; the other two go along with
  // each start.
  Settings() { SoundDevice::Current().SetMasterVolume(volumeMaster); }
};

ZDSoundHelper::Settings& ZDSoundHelper::Current() { return World::Current().Own<Settings>(); }

// ---- effects ----

void ZDSoundHelper::Play(std::string_view clipName, bool loop, float pitch) { Play(clipName, 1.0f, loop, pitch); }

void ZDSoundHelper::Play(std::string_view clipName, float volume, bool loop, float pitch) {
  constexpr float fastestHeard = 2;  // a faster game is only noise
  // An effects volume of 0.5 and a sound's own 0.8 give 0.4. At a time scale of exactly 2 it still
  // plays, at 3 it is dropped before the clip is even looked up.
  if (EnableSFX() && World::Current().clock.timeScale <= fastestHeard)
    ZDSound::Instance().Play(clipName, VolumeSFX() * volume, loop, pitch);
}

void ZDSoundHelper::PlayOnce(std::string_view clipName, float volume, bool loop, float pitch) {
  // Counts as playing only what can be heard, so a running source at volume 0 does not prevent a
  // new start.
  if (!IsPlaying(clipName)) Play(clipName, volume, loop, pitch);
}

void ZDSoundHelper::Stop(std::string_view clipName) { ZDSound::Instance().Stop(clipName); }
void ZDSoundHelper::StopAll() { ZDSound::Instance().StopAll(); }
bool ZDSoundHelper::IsPlaying(std::string_view clipName) { return ZDSound::Instance().IsPlaying(clipName); }
void ZDSoundHelper::SetMaxChannelForClip(std::string_view clipName, int maxChn) {
  ZDSound::Instance().SetMaxChannelForClip(clipName, maxChn);
}

// ---- music ----

void ZDSoundHelper::PlayBGM(std::string_view clipName, int channel, bool loop, bool useFade) {
  // While music is off the request is dropped, not remembered, so the game has to ask again after
  // switching it on.
  if (EnableBGM()) ZDSound::Instance().PlayBGM(clipName, VolumeBGM(), channel, loop, useFade);
}
void ZDSoundHelper::StopBGM(int channel, bool useFade, float fadeTime) {
  ZDSound::Instance().StopBGM(channel, useFade, fadeTime);
}
void ZDSoundHelper::StopBGMAll(bool useFade) { ZDSound::Instance().StopBGMAll(useFade); }

void ZDSoundHelper::Vibrate(int milliseconds) {
  if (EnableHaptic()) engine::Device::Current().Vibrate(milliseconds);
}

// ---- the player's settings ----

bool ZDSoundHelper::EnableSFX() { return Current().enableSFX; }
bool ZDSoundHelper::EnableBGM() { return Current().enableBGM; }
bool ZDSoundHelper::EnableHaptic() { return Current().enableHaptic; }
float ZDSoundHelper::VolumeMaster() { return Current().volumeMaster; }
float ZDSoundHelper::VolumeSFX() { return Current().volumeSFX; }
float ZDSoundHelper::VolumeBGM() { return Current().volumeBGM; }

void ZDSoundHelper::SetEnableSFX(bool value) { Current().enableSFX.Set(value); }
void ZDSoundHelper::SetEnableHaptic(bool value) { Current().enableHaptic.Set(value); }
void ZDSoundHelper::SetEnableBGM(bool value) {
  // Set() comes first, as it tells whether the switch moved: a second "off" starts no further
  // fade.
  if (Current().enableBGM.Set(value) && !value) StopBGMAll();
}
void ZDSoundHelper::SetVolumeMaster(float value) {
  // The device holds this factor itself, so no clip needs a new volume.
  if (Current().volumeMaster.Set(value)) SoundDevice::Current().SetMasterVolume(value);
}
void ZDSoundHelper::SetVolumeSFX(float value) {
  // Carries the new volume to the effect sources that exist already; later sounds pick it up in
  // Play.
  if (Current().volumeSFX.Set(value)) ZDSound::Instance().SetVolumeSFX(value);
}
void ZDSoundHelper::SetVolumeBGM(float value) {
  // Reaches the pieces now on the channels; later ones get the volume through PlayBGM.
  if (Current().volumeBGM.Set(value)) ZDSound::Instance().SetVolumeBGM(value);
}
