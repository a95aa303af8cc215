/*
 * Plays clips through OpenAL with one worker thread beside the game. Open starts the worker, which
 * opens the device and then decodes what Prepare queues. Play takes a voice and begins it at once,
 * or lets it wait until its clip is decoded; BeginWaiting, hung on the World's `arrives`, starts
 * those later. The worker never touches the voices, and the mutex guards the queue and the sign to
 * end.
 */
#include "engine/sound/SoundDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace engine {

// More at once are noise.
static constexpr int voiceCount = 48;
// Anything longer is music, which takes 10 MB a minute: only what plays keeps them.
static constexpr float longestEffect = 15;

SoundDevice& SoundDevice::Current() {
  static SoundDevice& device = *new SoundDevice;  // outlives every clip
  return device;
}

void SoundDevice::Open() {
  if (worker_.joinable()) return;
  ending_ = false;
  // Set before the thread exists; afterwards it could overwrite the worker's false and leave the
  // device opening forever.
  isOpening_ = true;
  worker_ = std::thread([this] { Work(); });
  World::Current().arrives.Add([this] { BeginWaiting(); });
}

void SoundDevice::Close() {
  if (!worker_.joinable()) return;
  {
    // Under the lock, so that the worker cannot miss the sign between testing its condition and
    // falling asleep.
    const std::scoped_lock lock(mutex_);
    ending_ = true;
    toDecode_.clear();
  }
  wake_.notify_one();
  // A clip being decoded is finished first; only then may the context that the worker set up be
  // torn down, sources before context, context before device.
  worker_.join();
  isOpen_ = false;
  for (Voice& voice : voices_) alDeleteSources(1, &voice.number);
  voices_.clear();
  alcMakeContextCurrent(nullptr);
  if (context_) alcDestroyContext(static_cast<ALCcontext*>(context_));
  if (device_) alcCloseDevice(static_cast<ALCdevice*>(device_));
  context_ = device_ = nullptr;
}

// Beside the game: opens the device, which may take long, then decodes what is asked for.
void SoundDevice::Work() {
  ALCdevice* device = alcOpenDevice(nullptr);
  device_ = device;
  context_ = device ? alcCreateContext(device, nullptr) : nullptr;
  // OpenAL's current context holds for the whole process, so the game's thread can use it as well.
  if (context_ && alcMakeContextCurrent(static_cast<ALCcontext*>(context_))) {
    alListenerf(AL_GAIN, masterVolume_);
    isOpen_ = true;
  } else {
    Log::Information("There is no sound device; the game plays in silence.");
  }
  // Cleared only after isOpen_ has its final value, since Play and BeginWaiting ask for this one
  // first.
  isOpening_ = false;

  std::unique_lock lock(mutex_);
  for (;;) {
    wake_.wait(lock, [this] { return ending_ || !toDecode_.empty(); });
    if (ending_) return;
    const std::shared_ptr<SoundClip> clip = toDecode_.front();
    toDecode_.pop_front();
    // A clip may be queued several times before it is decoded; the later turns end here. Without a
    // device nothing is decoded.
    if (clip->isDecoded_ || !isOpen_) continue;
    // Decoding runs unlocked, so that Prepare does not hold up the game meanwhile.
    lock.unlock();
    try {
      clip->Decode();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
    lock.lock();
  }
}

void SoundDevice::Prepare(std::shared_ptr<SoundClip> clip) {
  if (!worker_.joinable() || clip->isDecoded_) return;
  {
    const std::scoped_lock lock(mutex_);
    toDecode_.push_back(std::move(clip));
  }
  wake_.notify_one();
}

// The device takes a decoded clip's samples over.
bool SoundDevice::GiveBuffer(SoundClip& clip) {
  if (!clip.isDecoded_) return false;
  if (clip.buffer_) return true;
  alGenBuffers(1, &clip.buffer_);
  // OpenAL copies the samples. From here on buffer_ shows that the device has them, and later
  // plays share that buffer.
  alBufferData(clip.buffer_, clip.channels_ == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, clip.samples_.data(),
               static_cast<ALsizei>(clip.samples_.size() * sizeof(std::int16_t)), clip.rate_);
  clip.samples_ = {};
  return true;
}

SoundDevice::Voice* SoundDevice::FreeVoice() {
  for (Voice& voice : voices_) {
    // A waiting voice is not playing yet, so by its state alone it would look free.
    if (voice.waits) continue;
    ALint state = 0;
    alGetSourcei(voice.number, AL_SOURCE_STATE, &state);
    if (state != AL_PLAYING && state != AL_PAUSED) return &voice;
  }
  // With all 48 voices busy the new sound is dropped, and none that plays is cut off.
  if (voices_.size() >= voiceCount) return nullptr;
  std::uint32_t number = 0;
  alGenSources(1, &number);
  if (alGetError() != AL_NO_ERROR) return nullptr;
  alSourcei(number, AL_SOURCE_RELATIVE, AL_TRUE);
  return &voices_.emplace_back(Voice{.number = number, .source = {}, .clip = {}});
}

SoundDevice::Voice* SoundDevice::VoiceOf(const SoundSource& source) {
  const auto found =
      std::ranges::find_if(voices_, [&](const Voice& voice) { return voice.source.Id() == source.Id(); });
  return found == voices_.end() ? nullptr : &*found;
}

void SoundDevice::Play(SoundSource& source) {
  // Kept until the device is open; BeginWaiting then plays those that still exist and still want
  // to play.
  if (isOpening_) return early_.push_back(&source);
  if (!isOpen_) return;
  const int frame = World::Current().clock.Frame();
  // Ten pops of one frame would be too loud: they sound as one, a little louder.
  for (Voice& voice : voices_)
    if (voice.frame == frame && voice.clip == source.clip && voice.pitch == source.Pitch() && voice.source) {
      ++voice.together;
      return Tune(voice);
    }
  Voice* voice = FreeVoice();
  if (!voice) return;
  voice->source = &source;
  voice->clip = source.clip;
  voice->frame = frame;
  voice->together = 1;
  voice->pitch = source.Pitch();
  if (GiveBuffer(*source.clip)) return Begin(*voice);
  voice->waits = true;
  Prepare(source.clip);
}

void SoundDevice::Begin(Voice& voice) {
  voice.waits = false;
  alSourcei(voice.number, AL_BUFFER, static_cast<ALint>(voice.clip->buffer_));
  alSourcei(voice.number, AL_LOOPING, voice.source->loop ? AL_TRUE : AL_FALSE);
  Tune(voice);
  alSourcePlay(voice.number);
  // Started and then paused, because SetPaused resumes only sources in the paused state, not ones
  // that never began.
  if (paused_) alSourcePause(voice.number);
}

void SoundDevice::Tune(const Voice& voice) {
  // One sound gives 1, two give 1.12, eight give 1.36; from eleven on the limit of 1.4 holds.
  const float louder = std::min(1 + 0.12f * std::log2(static_cast<float>(voice.together)), 1.4f);
  alSourcef(voice.number, AL_GAIN, voice.source->Volume() * louder);
  // OpenAL accepts only pitches above zero.
  alSourcef(voice.number, AL_PITCH, std::max(voice.source->Pitch(), 0.01f));
}

void SoundDevice::Free(SoundClip& clip) {
  if (clip.buffer_ && isOpen_) alDeleteBuffers(1, &clip.buffer_);
}

void SoundDevice::BeginWaiting() {
  if (isOpening_) return;
  for (const Ref<SoundSource>& source : std::exchange(early_, {}))
    if (source && source->IsPlaying()) Play(*source);
  if (!isOpen_) return;
  for (Voice& voice : voices_)
    if (voice.waits) {
      // The source vanished before its clip was ready, so the voice becomes free again.
      if (!voice.source)
        voice.waits = false;
      else if (GiveBuffer(*voice.clip))
        Begin(voice);
    }
}

void SoundDevice::Stop(SoundSource& source) {
  Voice* voice = isOpen_ ? VoiceOf(source) : nullptr;
  if (!voice) return;
  voice->waits = false;
  voice->source = nullptr;
  alSourceStop(voice->number);
  if (voice->clip->Seconds() > longestEffect) Forget(*voice);
}

// The clip is decoded anew when it plays next, unless another voice still has it.
void SoundDevice::Forget(const Voice& voice) {
  SoundClip& clip = *voice.clip;
  // A buffer cannot be deleted while a source holds it, so it is detached first.
  alSourcei(voice.number, AL_BUFFER, 0);
  // Clears any older error, so that the check below sees only what the deletion reports.
  alGetError();
  alDeleteBuffers(1, &clip.buffer_);
  // An error here means that another voice still uses the buffer, and the clip keeps it.
  if (!clip.buffer_ || alGetError() != AL_NO_ERROR) return;
  clip.buffer_ = 0;
  clip.isDecoded_ = false;
}

void SoundDevice::Update(SoundSource& source) {
  if (const Voice* voice = isOpen_ ? VoiceOf(source) : nullptr) Tune(*voice);
}

void SoundDevice::SetMasterVolume(float volume) {
  // Remembered even without a device, because Work applies it on opening.
  masterVolume_ = volume;
  if (isOpen_) alListenerf(AL_GAIN, volume);
}

void SoundDevice::SetPaused(bool paused) {
  if (paused_ == paused) return;
  paused_ = paused;
  if (!isOpen_) return;
  for (const Voice& voice : voices_) {
    ALint state = 0;
    alGetSourcei(voice.number, AL_SOURCE_STATE, &state);
    // Finished voices are in neither state, so resuming does not play them a second time.
    if (paused && state == AL_PLAYING) alSourcePause(voice.number);
    if (!paused && state == AL_PAUSED) alSourcePlay(voice.number);
  }
}

}  // namespace engine
