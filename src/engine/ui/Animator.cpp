/*
 * Moves scene objects along the keys of the clip that plays and calls the handlers that the clip
 * lists. Play, also reached through flags and triggers, picks a clip by name and shows it at once;
 * Tick then advances `time_` by the game clock and shows the new moment, with GoRound for looping
 * clips. A handler may start or stop a clip in between, so `playing_` is compared after showing.
 */
#include "engine/ui/Animator.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Lull.h"
#include "engine/core/World.h"
#include "engine/ui/Clips.h"

namespace engine {

static void Show(const Clip::Track& track, SceneObject& object, float time) {
  const std::vector<Clip::Key>& keys = track.keys;
  std::size_t i = 0;
  while (i + 1 < keys.size() && keys[i + 1].time <= time) ++i;
  const ClipProperty& property = *track.property;
  // The last key, a stepped property and a time before the first key take a key's value as it is,
  // with its sprite. `keys` must hold at least one.
  if (i + 1 >= keys.size() || property.steps || time <= keys[i].time)
    return property.write(object, keys[i].numbers, keys[i].sprite);
  const Clip::Key &a = keys[i], &b = keys[i + 1];
  // The two times differ here, as `time` lies after a and before b. Linearly, keys at 1 and 3
  // seconds with 10 and 20 give 12.5 at 1.5 seconds.
  const float t = Eased(track.ease, (time - a.time) / (b.time - a.time));
  float numbers[4];
  for (int n = 0; n < property.numbers; ++n) numbers[n] = a.numbers[n] + (b.numbers[n] - a.numbers[n]) * t;
  property.write(object, numbers, nullptr);
}

bool Animator::Has(std::string_view clip) const {
  return clips_ && std::ranges::any_of(clips_->clips, [&](const Clip& one) { return one.name == clip; });
}

float Animator::Play(std::string_view name, float normalizedTime) {
  if (clips_)
    for (std::size_t i = 0; i < clips_->clips.size(); ++i) {
      const Clip& clip = clips_->clips[i];
      if (clip.name != name) continue;
      playing_ = last_ = static_cast<int>(i);
      time_ = normalizedTime * clip.length;
      rests_ = false;
      Show(time_, time_);
      return clip.length;
    }
  Log::Warning("'" + Object().name + "' has no clip '" + std::string(name) + "'");
  return 0;
}

const std::string& Animator::Current() const {
  static const std::string none;
  return last_ < 0 ? none : clips_->clips[static_cast<std::size_t>(last_)].name;
}

float Animator::Length() const { return last_ < 0 ? 0 : clips_->clips[static_cast<std::size_t>(last_)].length; }

float Animator::NormalizedTime() const { return Length() > 0 ? time_ / Length() : 1; }

void Animator::SetFlag(std::string_view name, bool value) {
  if (!clips_) return;
  const bool isPlaying = playing_ >= 0 && clips_->clips[static_cast<std::size_t>(playing_)].when == name;
  if (value && !isPlaying) SetTrigger(name);
  if (value || !isPlaying) return;
  Stop();
  PlayFirst();
}

void Animator::SetTrigger(std::string_view name) {
  if (!clips_) return;
  for (const Clip& clip : clips_->clips)
    if (clip.when == name) {
      Play(clip.name);
      return;
    }
}

void Animator::PlayFirst() {
  if (first_ >= 0) Play(clips_->clips[static_cast<std::size_t>(first_)].name);
}

void Animator::Enabled() {
  if (playing_ < 0) PlayFirst();
}

// Everything as it is at `to`; calls that lie behind `from` and not behind `to` are made.
void Animator::Show(float from, float to) {
  const Clip& clip = clips_->clips[static_cast<std::size_t>(playing_)];
  for (const Clip::Track& track : clip.tracks)
    if (const Ref<SceneObject>& target = targets_[static_cast<std::size_t>(track.target)])
      engine::Show(track, *target, to);
  const int playing = playing_;
  // `from` is left out and `to` included, so that a call on the border of two frames is made once.
  // Play at the beginning shows from 0 to 0, where the second test lets a call at 0 through.
  for (const Clip::Call& call : clip.calls)
    if ((call.time > from && call.time <= to) || (call.time == 0 && from == 0 && to == 0)) {
      calls_[static_cast<std::size_t>(call.handler)]();
      if (playing_ != playing) return;
    }
}

// It ends its rounds, as nobody sees then when it comes to rest.
void Animator::GoRound(const Clip& clip) {
  const bool isLull = clip.rests > 0 && std::min(time_, Lull::Current().Seconds()) > clip.rests;
  if (rests_ && isLull) return;
  // After a rest a new round begins, and -1 lets calls at 0 through again.
  const float from = std::exchange(rests_, false) ? -1 : std::fmod(time_, clip.length);
  time_ += World::Current().clock.Delta();
  const float to = std::fmod(time_, clip.length);
  if (to >= from) return Show(from, to);
  const int playing = playing_;
  Show(from, clip.length);
  if (playing_ != playing) return;
  // With a length of 2, a step from 1.9 to 2.1 shows 1.9 to 2 and then the new round up to 0.1. A
  // rest takes the 0.1 back, so that `time_` stands at 2.
  rests_ = isLull;
  if (rests_)
    time_ -= to;
  else
    Show(-1, to);
}

void Animator::Tick() {
  if (playing_ < 0) return;
  const Clip& clip = clips_->clips[static_cast<std::size_t>(playing_)];
  if (clip.loops && clip.length > 0) return GoRound(clip);
  const float before = time_;
  time_ += World::Current().clock.Delta();
  if (time_ < clip.length) return Show(before, time_);
  time_ = clip.length;
  const int ending = playing_;
  Show(before, clip.length);
  if (playing_ != ending) return;
  // Cleared before `ended`, so that a clip which a listener plays is not stopped again here.
  playing_ = -1;
  ended(clip.name);
}

}  // namespace engine
