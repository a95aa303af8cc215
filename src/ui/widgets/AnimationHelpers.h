#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "foundation/Host.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

// What clips call on their way, and what keeps a picture in its state.

// Plays a sound for a clip and silences it when the object is hidden.
class AnimationSound : public Component {
 public:
  void Play(const std::string& sound);
  void Disabled() override;

 private:
  std::string clipName_;  // played last
  BOOST_DESCRIBE_CLASS(AnimationSound, (), (Play), (), ())
};

// A chest that was open when it was hidden is open when it is shown again.
class AnimatorContinuousPlayer : public Component {
 public:
  Ref<engine::Animator> anim;
  std::string playAnimKey;

  void Play(const std::string& key);
  void Enabled() override;

 private:
  BOOST_DESCRIBE_CLASS(AnimatorContinuousPlayer, (), (Play, anim, playAnimKey), (), ())
};

// Tells another object of a moment in a clip: every component there that has the method `receiveFuncName` hears it.
class AnimatorEventReceiver : public Component {
 public:
  Ref<SceneObject> eventReceiver;
  std::string receiveFuncName;

  void OnEventTrigger(int evData);
  void OnSoundTrigger(const std::string& clipName);

 private:
  BOOST_DESCRIBE_CLASS(AnimatorEventReceiver, (), (OnEventTrigger, OnSoundTrigger, eventReceiver, receiveFuncName), (),
                       ())
};

// Starts particles by their places in the list: "2,0".
class AnimatorParticleRunner : public Component {
 public:
  std::vector<Ref<engine::Particles>> particles;

  void PlayParticles(const std::string& indicesStr);

 private:
  BOOST_DESCRIBE_CLASS(AnimatorParticleRunner, (), (PlayParticles, particles), (), ())
};

// Fits a background to the width of its frame whenever it is shown.
class BGScaler : public Component {
 public:
  void Enabled() override;

 private:
  BOOST_DESCRIBE_CLASS(BGScaler, (), (), (), ())
};

// Lets a background grow on screens that are longer than it is.
class LongScreenCover : public Component {
 public:
  void LateTick() override;

 private:
  BOOST_DESCRIBE_CLASS(LongScreenCover, (), (), (), ())
};
