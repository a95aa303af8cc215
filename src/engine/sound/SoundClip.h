#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A recording. Opening it reads only its length; the sound itself is decoded beside the game when it is first needed.
class SoundClip {
 public:
  // Throws with the file's name when there is no sound in it.
  explicit SoundClip(std::string path);
  SoundClip(const SoundClip&) = delete;
  ~SoundClip();

  const std::string& Name() const { return name_; }
  float Seconds() const { return seconds_; }

 private:
  friend class SoundDevice;
  void Decode();

  std::string path_, name_;
  float seconds_ = 0;
  int channels_ = 1, rate_ = 48000;
  std::vector<std::int16_t> samples_;  // until the device has them
  std::atomic<bool> isDecoded_ = false;
  std::uint32_t buffer_ = 0;
};

}  // namespace engine
