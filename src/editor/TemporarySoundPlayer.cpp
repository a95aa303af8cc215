/*
 * Plays sound files through a pool of sources on one object, which is found by name or made at
 * first use and kept by the world. Each call takes a source that is silent and adds one only when
 * all are busy.
 */
#include "editor/TemporarySoundPlayer.h"

#include <algorithm>

#include "engine/data/Files.h"
#include "foundation/TSNLogger.h"

using engine::Files;
using engine::SoundSource;

TemporarySoundPlayer& TemporarySoundPlayer::Instance() {
  static constexpr const char* name = "TemporarySoundPlayer";
  World& world = World::Current();
  if (const Ref<SceneObject> object = world.Find(name)) return *object->Get<TemporarySoundPlayer>();
  SceneObject& object = world.Make(name);
  world.Keep(object);
  return object.Add<TemporarySoundPlayer>();
}

void TemporarySoundPlayer::Play(const SoundAdjustment& sound) {
  const std::string path = Files::Folder() + "/Sound/" + Files::PathPart(sound.runtimeSoundNameWithExtension);
  // Made before a source is chosen, so a file that throws leaves the pool as it was.
  const auto clip = std::make_shared<engine::SoundClip>(path);
  auto free = std::ranges::find_if(audioSourceList_, [](const auto& source) { return !source->IsPlaying(); });
  if (free == audioSourceList_.end()) {
    if (audioSourceList_.size() == MAX_AUDIO_SOURCE_COUNT) return TSNLogger::LogError("AudioClip Count == MAX_COUNT");
    // insert returns the place of the new entry; the old iterator may be invalid once the vector
    // has grown.
    free = audioSourceList_.insert(free, &Object().Add<SoundSource>());
  }
  SoundSource& source = **free;
  source.clip = clip;
  source.SetPitch(sound.speed);
  source.Play(sound.delay);
}
