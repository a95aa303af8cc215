#pragma once

#include <vector>

#include "editor/SoundSelector.h"
#include "engine/sound/SoundSource.h"
#include "foundation/Host.h"

// Plays sound files that are not among the game's. It lives across scenes.
class TemporarySoundPlayer : public Component {
 public:
  static TemporarySoundPlayer& Instance();

  // Throws when there is no sound in the file. One too many at a time is refused.
  void Play(const SoundAdjustment& sound);

 private:
  static constexpr std::size_t MAX_AUDIO_SOURCE_COUNT = 20;
  std::vector<Ref<engine::SoundSource>> audioSourceList_;
};
