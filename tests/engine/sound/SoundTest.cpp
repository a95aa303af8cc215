/*
 * Plays silent WAV files, written on the spot, through SoundSource: once with no device, where the
 * steps of the world decide when a sound ends, and once with OpenAL's null device, where real
 * sources and buffers are looked at. The last test checks that the error for a file without sound
 * names the file.
 */
#include <AL/al.h>
#include <AL/alc.h>
#include <gtest/gtest.h>
#include <sndfile.h>

#include <chrono>
#include <thread>

#include "engine/core/World.h"
#include "engine/data/ScratchFolder.h"
#include "engine/sound/SoundDevice.h"

using namespace engine;

namespace {

std::shared_ptr<SoundClip> Silence(float seconds) {
  // Static, so that the files stay until the program ends and a clip may read its own later.
  static const ScratchFolder folder;
  const std::string path = folder.Path() + "/silence" + std::to_string(seconds) + ".wav";
  SF_INFO info{.frames = 0,
               .samplerate = 8000,
               .channels = 1,
               .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16,
               .sections = 0,
               .seekable = 0};
  SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
  // New elements are 0, which is silence; at 8000 a second, 0.5 seconds take 4000.
  const std::vector<short> samples(static_cast<std::size_t>(seconds * 8000));
  sf_writef_short(file, samples.data(), static_cast<sf_count_t>(samples.size()));
  sf_close(file);
  return std::make_shared<SoundClip>(path);
}

TEST(Sound, PlaysInFrameTimeWithoutADevice) {
  World world;
  const auto source = [&](float seconds, float pitch) {
    Ref<SoundSource> made = &world.Make("source").Add<SoundSource>();
    made->clip = Silence(seconds);
    made->SetPitch(pitch);
    made->Play();
    return made;
  };
  const Ref<SoundSource> slow = source(1, 0.5f), music = source(30, 1), other = source(30, 1);
  // One second at half pitch lasts 2 seconds, or 20 steps of 0.1. With timeScale at 0 it still has
  // to end, on the twentieth.
  world.clock.timeScale = 0;
  for (int frame = 1; frame < 20; ++frame) world.Step(0.1);
  EXPECT_TRUE(slow->IsPlaying());
  world.Step(0.1);
  EXPECT_FALSE(slow->IsPlaying());
  EXPECT_TRUE(music->IsPlaying() && other->IsPlaying());
  music->Stop();
  EXPECT_FALSE(music->IsPlaying());
}

// With the library's null device, so that the worker, the buffers and the voices run for real.
TEST(Sound, ADeviceDecodesAndPlays) {
  setenv("ALSOFT_DRIVERS", "null", 1);
  World world;
  SoundDevice& device = SoundDevice::Current();
  device.Open();

  // The first music begins before the device is ready. Once it stops, its samples go, and come back with it.
  const Ref<SoundSource> music = &world.Make("music").Add<SoundSource>();
  music->clip = Silence(30);
  for (int time = 0; time < 2; ++time) {
    music->Play();
    ALint state = 0, buffer = 0;
    // The pauses give the worker real time: up to 500 of at least 2 ms, about a second.
    for (int frame = 0; frame < 500 && state != AL_PLAYING; ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      world.Step(0.01);
      // Source 1 is taken to be the music's, the first to play; without a context the library
      // cannot be asked.
      if (alcGetCurrentContext() && alIsSource(1)) alGetSourcei(1, AL_SOURCE_STATE, &state);
    }
    EXPECT_EQ(state, AL_PLAYING);
    alGetSourcei(1, AL_BUFFER, &buffer);
    music->Stop();
    EXPECT_FALSE(alIsBuffer(buffer));
  }
  music->Play();

  const auto clip = Silence(0.5f);
  std::vector<Ref<SoundSource>> pops;
  for (int i = 0; i < 60; ++i) {
    pops.push_back(&world.Make("pop").Add<SoundSource>());
    pops.back()->clip = clip;
  }
  for (int frame = 0; frame < 200; ++frame) {
    if (frame % 10 == 0)
      for (const Ref<SoundSource>& pop : pops) pop->Play();
    // This one was started again just above, so it is destroyed while it plays.
    if (frame == 100) world.Destroy(pops[0]->Object()), pops.erase(pops.begin());
    world.Step(0.01);
  }
  device.SetPaused(true);
  device.SetPaused(false);
  // Last started in frame 190, the pops have had 10 steps of 0.01, far less than their half
  // second.
  EXPECT_TRUE(pops[0]->IsPlaying());
  device.Close();
}

TEST(Sound, ADamagedFileNamesItself) {
  try {
    SoundClip clip("CMakeLists.txt");
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_NE(std::string(error.what()).find("CMakeLists.txt"), std::string::npos);
  }
}

}  // namespace
