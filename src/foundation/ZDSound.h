#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound/SoundSource.h"
#include "foundation/Singleton.h"

// Plays the recordings of the folder "sounds" by name: effects, which may overlap themselves, and one piece of music on
// each channel. It knows no player's settings; the game asks ZDSoundHelper.
class ZDSound : public Singleton<ZDSound> {
 public:
  // A recording and the sources that play it. They only grow in number, so that steady play makes nothing new.
  class ClipInfo {
   public:
    explicit ClipInfo(std::shared_ptr<engine::SoundClip> clip, int max = 0) : clip_(std::move(clip)), maxCnt_(max) {}

    // Something can be heard of it.
    bool IsPlaying() const;
    // False when all its channels are taken.
    bool Play(float volume, bool loop, float pitch = 1);
    void Stop();
    void SetVolume(float volume);
    void SetPitch(float amount);
    // 0 for any number. A higher cap makes the missing sources at once, a lower one removes none.
    void SetMaxChannel(int max);
    Ref<engine::SoundSource> GetPlayer(int index = 0);

   private:
    Ref<engine::SoundSource> CreateAudioSource();

    std::shared_ptr<engine::SoundClip> clip_;
    int maxCnt_;
    std::vector<Ref<engine::SoundSource>> sources_;
  };

  void Play(std::string_view clipName, float volume = 1, bool loop = false, float pitch = 1);
  void Stop(std::string_view clipName);
  void StopAll();
  bool IsPlaying(std::string_view clipName) const;
  void SetMaxChannelForClip(std::string_view clipName, int maxChn);
  void SetPitch(std::string_view clipName, float amount, bool useFade = true);

  // With a fade, the channel's last piece dies away first. One that can be heard already plays on.
  void PlayBGM(std::string_view clipName, float volume = 1, int channel = 0, bool loop = true, bool useFade = true);
  void StopBGM(int channel = 0, bool useFade = true, float fadeTime = 0.5f);
  void StopBGMAll(bool useFade = true);
  bool IsPlayingBGM(int channel = 0) const;

  void SetVolumeSFX(float volume);
  void SetVolumeBGM(float volume);
  // Of the first channel.
  float VolumeOfBGM();

  // Says when a sound is left out because its channels are taken.
  bool warnOnSkip = true;
  // The platform knows whether another program plays music, which ours leaves alone.
  static inline std::function<bool()> isOtherMusicPlaying;

 private:
  ClipInfo* FindClipInfoByName(std::string_view clipName);

  std::map<std::string, ClipInfo, std::less<>> clips_;
  std::vector<ClipInfo*> clipsForBGM_;  // by channel; a silent channel keeps its last
};
