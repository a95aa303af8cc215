/*
 * Plays sound files by name. A clip is loaded when first asked for, stays in a map and owns its
 * sources, which are used again once they are idle. Music builds on the same clips, with one
 * pointer per channel. Its fades are tweens named after the channel, and a new start or stop
 * completes the running fade first, so that two never compete for one channel.
 */
#include "foundation/ZDSound.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"

using engine::SoundClip;
using engine::SoundSource;

static constexpr float fadeSeconds = 0.5f;

// ---- one recording ----

static bool IsHeard(Ref<SoundSource> source) { return source->IsPlaying() && source->Volume() > 0; }

// A source running at volume 0 does not count, so a piece that has faded out is no longer playing
// even before it is stopped.
bool ZDSound::ClipInfo::IsPlaying() const { return std::ranges::any_of(sources_, IsHeard); }

bool ZDSound::ClipInfo::Play(float volume, bool loop, float pitch) {
  // Only sources that have really stopped are idle; one that runs silently is still taken.
  const auto idle = std::ranges::find_if(sources_, [](const auto& source) { return !source->IsPlaying(); });
  // A capped clip got its sources from SetMaxChannel, so with none idle all its channels are
  // taken. An uncapped clip makes another source below.
  if (idle == sources_.end() && maxCnt_ > 0) {
    if (ZDSound::Instance().warnOnSkip)
      engine::Log::Warning(
          fmt::format("ZDSoundHelper : ChannelCount({}) for clip[{}] exceeded. skipping..", maxCnt_, clip_->Name()));
    return false;
  }
  const Ref<SoundSource> source = idle == sources_.end() ? CreateAudioSource() : *idle;
  source->loop = loop;
  source->SetVolume(volume);
  source->SetPitch(pitch);
  source->Play();
  return true;
}

void ZDSound::ClipInfo::Stop() {
  for (const Ref<SoundSource>& source : sources_)
    if (source->IsPlaying()) source->SetVolume(0), source->Stop();
}

void ZDSound::ClipInfo::SetVolume(float volume) {
  for (const Ref<SoundSource>& source : sources_) source->SetVolume(volume);
}

void ZDSound::ClipInfo::SetPitch(float amount) {
  for (const Ref<SoundSource>& source : sources_) source->SetPitch(amount);
}

void ZDSound::ClipInfo::SetMaxChannel(int max) {
  maxCnt_ = max;
  // Asking for the last index fills the list up to it: a cap of 3 asks for index 2 and leaves at
  // least three sources.
  if (max > 0) GetPlayer(max - 1);
}

// Makes the missing sources first, so even a clip that never played has a valid, silent player.
Ref<SoundSource> ZDSound::ClipInfo::GetPlayer(int index) {
  while (static_cast<int>(sources_.size()) <= index) CreateAudioSource();
  return sources_[index];
}

Ref<SoundSource> ZDSound::ClipInfo::CreateAudioSource() {
  World& world = World::Current();
  // All sources hang on one kept object, so a change of scene does not take them away.
  Ref<SceneObject> shelf = world.Find("+ZDSound");
  if (!shelf) {
    shelf = &world.Make("+ZDSound");
    world.Keep(*shelf);
  }
  SoundSource& source = world.Make(clip_->Name() + "_" + std::to_string(sources_.size()), &*shelf).Add<SoundSource>();
  source.clip = clip_;
  source.SetVolume(0);
  return sources_.emplace_back(&source);
}

// ---- all of them ----

ZDSound::ClipInfo* ZDSound::FindClipInfoByName(std::string_view clipName) {
  const auto found = clips_.find(clipName);
  if (found != clips_.end()) return &found->second;
  const std::string path = fmt::format("{}/sounds/{}.ogg", engine::Resources::Folder(), clipName);
  // A std::map leaves its entries in place when others are added, so the pointers in clipsForBGM_
  // and in the fades stay valid. A missing file is not remembered and is looked for again at the
  // next call.
  if (std::filesystem::exists(path)) return &clips_.emplace(clipName, std::make_shared<SoundClip>(path)).first->second;
  Debugger::Assert(false, "Can't found audio clip - " + std::string(clipName));
  return nullptr;
}

void ZDSound::Play(std::string_view clipName, float volume, bool loop, float pitch) {
  ClipInfo* clip = FindClipInfoByName(clipName);
  if (clip) clip->Play(volume, loop, pitch);
}

void ZDSound::Stop(std::string_view clipName) {
  if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->Stop();
}

void ZDSound::StopAll() {
  for (auto& [name, clip] : clips_) clip.Stop();
}

bool ZDSound::IsPlaying(std::string_view clipName) const {
  // Looks only among the loaded clips, so that asking neither loads a file nor reports a missing
  // one.
  const auto found = clips_.find(clipName);
  return found != clips_.end() && found->second.IsPlaying();
}

void ZDSound::SetMaxChannelForClip(std::string_view clipName, int maxChn) {
  if (ClipInfo* clip = FindClipInfoByName(clipName)) clip->SetMaxChannel(maxChn);
}

void ZDSound::SetPitch(std::string_view clipName, float amount, bool useFade) {
  ClipInfo* clip = FindClipInfoByName(clipName);
  if (!clip) return;
  const std::string tween = "SetPitch_" + std::string(clipName);
  // An earlier pitch fade of this clip jumps to its end, so it cannot overwrite the new pitch
  // later.
  World::Current().tweens.Complete(tween);
  if (useFade)
    PitchTo(clip->GetPlayer(), amount, fadeSeconds).Named(tween);
  else
    clip->SetPitch(amount);
}

// ---- music ----

static std::string FadeOf(int channel) { return "BGM_Fade_" + std::to_string(channel); }

void ZDSound::PlayBGM(std::string_view clipName, float volume, int channel, bool loop, bool useFade) {
  if (isOtherMusicPlaying && isOtherMusicPlaying()) return;
  // Channels count from 0 and the list never shrinks: channel 2 on an empty list makes three
  // entries, the first two of them null.
  clipsForBGM_.resize(std::max<std::size_t>(clipsForBGM_.size(), channel + 1));
  ClipInfo* next = FindClipInfoByName(clipName);
  if (!next) return TSNLogger::LogError("ZDSound.PlayBGM fail : clip not found " + std::string(clipName));
  ClipInfo* last = std::exchange(clipsForBGM_[channel], next);
  // Completing the old fade also starts the piece it still held back. That piece is `last` here,
  // so it has to run before the code below stops it or asks whether it is heard.
  World::Current().tweens.Complete(FadeOf(channel));
  if (!useFade) {
    if (last) last->Stop();
    next->Play(volume, loop);
    return;
  }
  const bool isLastHeard = last && last->IsPlaying();
  if (isLastHeard && last == next) return;
  const Sequence fade = Sequence::Begin();
  fade.Named(FadeOf(channel));
  // With a piece to fade out, the times are: silent at 0.5 seconds, the next one starts at 0.8,
  // the old one is stopped at 1.3. Otherwise the next piece starts without a wait.
  if (isLastHeard) fade.Append(VolumeTo(last->GetPlayer(), 0, fadeSeconds)).AppendPause(0.3f);
  fade.AppendCall([=] { next->Play(volume, loop); });
  if (isLastHeard) fade.AppendPause(fadeSeconds).AppendCall([last] { last->Stop(); });
}

void ZDSound::StopBGM(int channel, bool useFade, float fadeTime) {
  if (channel >= static_cast<int>(clipsForBGM_.size())) return;
  World::Current().tweens.Complete(FadeOf(channel));  // a piece that was still to come has begun now
  ClipInfo* clip = clipsForBGM_[channel];
  if (!clip || !clip->IsPlaying()) return;
  if (!useFade) return clip->Stop();
  const Sequence fade = Sequence::Begin();
  fade.Append(VolumeTo(clip->GetPlayer(), 0, fadeTime)).AppendCall([clip] { clip->Stop(); }).Named(FadeOf(channel));
}

void ZDSound::StopBGMAll(bool useFade) {
  for (std::size_t channel = 0; channel < clipsForBGM_.size(); ++channel) StopBGM(static_cast<int>(channel), useFade);
}

bool ZDSound::IsPlayingBGM(int channel) const {
  return channel < static_cast<int>(clipsForBGM_.size()) && clipsForBGM_[channel] && clipsForBGM_[channel]->IsPlaying();
}

void ZDSound::SetVolumeSFX(float volume) {
  // Music is told from effects by the channels' pointers. As a channel keeps its last piece, that
  // clip counts as music even after it has stopped.
  for (auto& [name, clip] : clips_)
    if (std::ranges::find(clipsForBGM_, &clip) == clipsForBGM_.end()) clip.SetVolume(volume);
}

void ZDSound::SetVolumeBGM(float volume) {
  for (ClipInfo* clip : clipsForBGM_)
    if (clip) clip->GetPlayer()->SetVolume(volume);
}

// Needs a piece on channel 0. While there are no channels at all, at() throws std::out_of_range.
float ZDSound::VolumeOfBGM() { return clipsForBGM_.at(0)->GetPlayer()->Volume(); }
