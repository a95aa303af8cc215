/*
 * Reads sound files through libsndfile in two steps: the constructor takes only format and length
 * from the header, and Decode later reads all samples as 16-bit numbers on the sound device's
 * worker thread.
 */
#include "engine/sound/SoundClip.h"

#include <sndfile.h>

#include <filesystem>
#include <stdexcept>

#include "engine/sound/SoundDevice.h"

namespace engine {

using File = std::unique_ptr<SNDFILE, decltype(&sf_close)>;

static File Open(const std::string& path, SF_INFO& info) {
  File file(sf_open(path.c_str(), SFM_READ, &info), sf_close);
  if (!file) throw std::runtime_error(path + ": no sound can be read: " + sf_strerror(nullptr));
  return file;
}

SoundClip::SoundClip(std::string path) : path_(std::move(path)), name_(std::filesystem::path(path_).stem()) {
  SF_INFO info{};
  Open(path_, info);
  if (info.channels < 1 || info.channels > 2 || info.samplerate <= 0)
    throw std::runtime_error(path_ + ": sounds have one or two channels");
  channels_ = info.channels;
  rate_ = info.samplerate;
  seconds_ = static_cast<float>(info.frames) / static_cast<float>(rate_);
}

SoundClip::~SoundClip() { SoundDevice::Current().Free(*this); }

void SoundClip::Decode() {
  SF_INFO info{};
  const File file = Open(path_, info);
  std::vector<std::int16_t> samples(static_cast<std::size_t>(info.frames * info.channels));
  // Counts frames, not numbers: 1000 stereo frames fill 2000 numbers. Fewer may come than the
  // header promised, hence the resize.
  const sf_count_t read = sf_readf_short(file.get(), samples.data(), info.frames);
  samples.resize(static_cast<std::size_t>(read * info.channels));
  samples_ = std::move(samples);
  // Set last, because the game's thread takes the samples as soon as it sees this.
  isDecoded_ = true;
}

}  // namespace engine
