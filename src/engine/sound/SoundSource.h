#pragma once

#include <memory>

#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "engine/core/Tween.h"
#include "engine/sound/SoundClip.h"

namespace engine {

// Plays one clip at a time. Whether it plays is a matter of unscaled frame time, not of the device, so that a machine
// without sound runs the same game.
class SoundSource : public Component {
 public:
  std::shared_ptr<SoundClip> clip;
  bool loop = false;

  float Volume() const { return volume_; }
  void SetVolume(float volume);
  float Pitch() const { return pitch_; }
  void SetPitch(float pitch);

  // From the beginning, after a delay in unscaled seconds.
  void Play(float delay = 0);
  void Stop();
  bool IsPlaying() const;

  void Tick() override;
  void Disabled() override { Stop(); }

 private:
  friend class SoundDevice;

  Microseconds Length() const;
  void End();

  float volume_ = 1, pitch_ = 1;
  bool playing_ = false;
  bool sounding_ = false;  // the device was asked to play
  Microseconds begin_ = 0;
  double played_ = 0;  // seconds of the clip that were over at begin_
};

// Moves the volume or pitch.
Tween VolumeTo(Ref<SoundSource> source, float volume, float seconds);
Tween PitchTo(Ref<SoundSource> source, float pitch, float seconds);

}  // namespace engine
