/*
 * Small components that serve animation clips and backgrounds. Some turn a name or number into a
 * sound, an animation, a call on another object or a start of particles. AnimationSound and
 * AnimatorContinuousPlayer keep the last name, so that hiding the object can stop it or showing
 * the object can replay it. The two for backgrounds work out a scale from the object's own size
 * and its parent's.
 */
#include "ui/widgets/AnimationHelpers.h"

#include <algorithm>
#include <sstream>

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"

// ---- AnimationSound ----

void AnimationSound::Play(const std::string& sound) {
  ZDSoundHelper::Play(sound);
  clipName_ = sound;
}

void AnimationSound::Disabled() {
  // A name that is empty or all spaces gives npos, and then there is nothing to stop.
  if (clipName_.find_first_not_of(' ') != std::string::npos) ZDSoundHelper::Stop(clipName_);
}

// ---- AnimatorContinuousPlayer ----

void AnimatorContinuousPlayer::Play(const std::string& key) try {
  // Kept before the animator is asked, so Enabled can start the same animation when the object is
  // next shown.
  playAnimKey = key;
  anim->Play(key);
}
FAILS_WITH()

void AnimatorContinuousPlayer::Enabled() {
  if (!playAnimKey.empty()) anim->Play(playAnimKey);
}

// ---- AnimatorEventReceiver ----

void AnimatorEventReceiver::OnEventTrigger(int evData) {
  if (eventReceiver) engine::Send(*eventReceiver, receiveFuncName, std::to_string(evData));
}

void AnimatorEventReceiver::OnSoundTrigger(const std::string& clipName) { ZDSoundHelper::Play(clipName); }

// ---- AnimatorParticleRunner ----

// Those before a wrong place have started.
void AnimatorParticleRunner::PlayParticles(const std::string& indicesStr) try {
  // The added comma closes the last place like the others: "2,0" gives 2 and 0, while an empty
  // text gives one empty place, at which stoi throws.
  std::istringstream list(indicesStr + ",");
  for (std::string place; std::getline(list, place, ',');) {
    // A negative place becomes a huge index, so at() throws for it as for one past the end.
    const Ref<engine::Particles> chosen = particles.at(static_cast<std::size_t>(std::stoi(place)));
    chosen->Object().SetActive(true);
    chosen->Play();
  }
}
FAILS_WITH()

// ---- BGScaler ----

void BGScaler::Enabled() {
  const float width = Object().GetRect().Size().x;
  const Ref<SceneObject> frame = Object().Parent();
  if (width <= 0 || !frame) return;
  // A frame 1080 wide around a picture 720 wide gives 1.5; the check above keeps the division from
  // a width of 0.
  const float scale = frame->GetRect().Size().x / width;
  Object().SetScale({scale, scale, 0});
}

void LongScreenCover::LateTick() {
  const float height = Object().GetRect().Size().y, screen = Object().Parent()->GetRect().Size().y;
  // It grows but does not shrink: 2400 over 2000 gives 1.2, while a shorter screen gives 1.
  if (height > 0) Object().SetScale(std::max(screen / height, 1.f));
}
