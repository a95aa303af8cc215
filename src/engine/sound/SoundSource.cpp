/*
 * Keeps the time of a sound by the world's unscaled clock and hands the sounding itself to the
 * SoundDevice. Play notes the moment of the start in `begin_` and asks the device at once, or
 * leaves that to Tick when there is a delay. Tick watches the clock and ends a source whose clip
 * is over, while Stop also tells the device.
 */
#include "engine/sound/SoundSource.h"

#include "engine/core/World.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

static Microseconds Now() { return World::Current().clock.Unscaled(); }

// How long the rest of the clip lasts from `begin_` on at the present pitch.
Microseconds SoundSource::Length() const {
  // With 2 of 10 seconds over, pitch 2 leaves 4 seconds. At a pitch of zero or below the clip has
  // no end, and half of the maximum leaves room for adding `begin_`.
  return pitch_ > 0 ? ToMicroseconds((clip->Seconds() - played_) / pitch_) : INT64_MAX / 2;
}

void SoundSource::Play(float delay) {
  Stop();
  if (!clip || !IsActive()) return;
  playing_ = true;
  SetResting(false);
  played_ = 0;
  begin_ = Now() + ToMicroseconds(delay);
  if (delay > 0) return;
  sounding_ = true;
  SoundDevice::Current().Play(*this);
}

void SoundSource::Stop() {
  if (sounding_) SoundDevice::Current().Stop(*this);
  End();
}

void SoundSource::End() {
  playing_ = sounding_ = false;
  SetResting(true);
}

bool SoundSource::IsPlaying() const { return playing_ && (loop || Now() < begin_ + Length()); }

void SoundSource::Tick() {
  if (!playing_) return End();
  if (!sounding_ && Now() >= begin_) {
    sounding_ = true;
    SoundDevice::Current().Play(*this);
  }
  if (!IsPlaying()) End();
}

void SoundSource::SetVolume(float volume) {
  volume_ = volume;
  if (sounding_) SoundDevice::Current().Update(*this);
}

void SoundSource::SetPitch(float pitch) {
  // What was heard at the old pitch is added up before the new one counts: 3 seconds at pitch 2
  // make 6 in `played_`. During a delay nothing has been heard yet.
  if (playing_ && Now() > begin_) {
    played_ += static_cast<double>(Now() - begin_) * 1e-6 * pitch_;
    begin_ = Now();
  }
  pitch_ = pitch;
  if (sounding_) SoundDevice::Current().Update(*this);
}

static const Property<SoundSource> volumeOf{1, [](SoundSource& source, float* n) { *n = source.Volume(); },
                                            [](SoundSource& source, const float* n) { source.SetVolume(*n); }};
static const Property<SoundSource> pitchOf{1, [](SoundSource& source, float* n) { *n = source.Pitch(); },
                                           [](SoundSource& source, const float* n) { source.SetPitch(*n); }};

Tween VolumeTo(Ref<SoundSource> source, float volume, float seconds) {
  return TweenTo(source, volumeOf, {volume}, seconds);
}
Tween PitchTo(Ref<SoundSource> source, float pitch, float seconds) {
  return TweenTo(source, pitchOf, {pitch}, seconds);
}

}  // namespace engine
