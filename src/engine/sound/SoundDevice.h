#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/core/Life.h"
#include "engine/sound/SoundSource.h"

namespace engine {

// The loudspeaker. Until it is opened, and on a machine without one, sources play in silence.
class SoundDevice {
 public:
  static SoundDevice& Current();

  // Returns at once: the device and the decoding of clips begin beside the game.
  void Open();
  // At the end of the program.
  void Close();

  void SetMasterVolume(float volume);
  // The whole program falls silent and goes on where it was.
  void SetPaused(bool paused);
  // Decodes a clip before it is needed.
  void Prepare(std::shared_ptr<SoundClip> clip);

  // For SoundSource and SoundClip.
  void Play(SoundSource& source);
  void Stop(SoundSource& source);
  void Update(SoundSource& source);
  void Free(SoundClip& clip);

 private:
  struct Voice {
    std::uint32_t number;
    Ref<SoundSource> source;
    std::shared_ptr<SoundClip> clip;
    int frame = 0;     // in which it began
    int together = 0;  // how many equal sounds of that frame it stands for
    float pitch = 1;
    bool waits = false;  // for its clip to be decoded
  };

  void Work();
  void BeginWaiting();
  bool GiveBuffer(SoundClip& clip);
  void Begin(Voice& voice);
  void Tune(const Voice& voice);
  void Forget(const Voice& voice);
  Voice* VoiceOf(const SoundSource& source);
  Voice* FreeVoice();

  std::vector<Voice> voices_;
  std::atomic<float> masterVolume_ = 1;
  bool paused_ = false;

  std::atomic<bool> isOpen_ = false;
  std::atomic<bool> isOpening_ = false;
  std::vector<Ref<SoundSource>> early_;  // began to play while the device was opening
  std::thread worker_;
  std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<std::shared_ptr<SoundClip>> toDecode_;
  bool ending_ = false;
  void* device_ = nullptr;
  void* context_ = nullptr;
};

}  // namespace engine
