#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "foundation/SingletonBehaviour.h"

namespace engine {
class Animator;
}  // namespace engine

// Small scripts for templates. Each acts by itself while it is switched on.

// Lets a part of its object bob up and down, after a pause of its own, so that no two bob together.
class BlockUpDown : public Component {
 public:
  void Enabled() override;
  void Disabled() override;

 private:
  Routine CoBob();

  Ref<SceneObject> target;
  Vec3 offset{0, 0.1f, 0};
  float duration = 1;  // of one way

  BOOST_DESCRIBE_CLASS(BlockUpDown, (), (), (), (target, offset, duration))
};

// Turns its object, in degrees a second.
class ShineRotate : public Component {
 public:
  void Tick() override;

 private:
  float xSpeed = 0, ySpeed = 0, zSpeed = 0;

  BOOST_DESCRIBE_CLASS(ShineRotate, (), (), (), (xSpeed, ySpeed, zSpeed))
};

// The same by the clock, so that all of them show the same angle.
class ShineRotateUnify : public Component {
 public:
  void Created() override { Tick(); }
  void Tick() override;

 private:
  float xSpeed = 0, ySpeed = 0, zSpeed = 0;

  BOOST_DESCRIBE_CLASS(ShineRotateUnify, (), (), (), (xSpeed, ySpeed, zSpeed))
};

// Gives what lies on a canvas the measure of the world.
class GridScaler : public Component {
 public:
  void Enabled() override;

  BOOST_DESCRIBE_CLASS(GridScaler, (), (), (), ())
};

// Lets the heroine cry from anywhere in her loop, so that no two sob together.
class LumiCrying : public Component {
 public:
  void Enabled() override;

 private:
  Ref<engine::Animator> lumi;

  BOOST_DESCRIBE_CLASS(LumiCrying, (), (), (), (lumi))
};

// How often some sounds may be heard at the same time.
class SoundMaxChannel : public SingletonBehaviour<SoundMaxChannel> {
 public:
  struct SoundChannel {
    std::string soundName;
    int maxChannel = 0;  // below 0 for as often as it likes
    BOOST_DESCRIBE_CLASS(SoundChannel, (), (soundName, maxChannel), (), ())
  };

  void Started() override;

 private:
  std::vector<SoundChannel> sounds;

  BOOST_DESCRIBE_CLASS(SoundMaxChannel, (), (), (), (sounds))
};
