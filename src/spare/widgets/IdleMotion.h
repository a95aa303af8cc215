#pragma once

#include <boost/describe.hpp>
#include <memory>

#include "foundation/Host.h"

// More that keeps a decoration alive while it is shown.

// Turns about its upright axis, 100 degrees a second.
class Rotate : public Component {
 public:
  void Tick() override;

 private:
  BOOST_DESCRIBE_CLASS(Rotate, (), (), (), ())
};

// Fades in and out.
class AnimateFadeInOut : public Component {
 public:
  float forwardDuration = 1, backwardDuration = 1, src = 0.5f, dst = 1;
  std::shared_ptr<const engine::Curve> forwardCurve, backwardCurve;
  void Enabled() override;
  void Disabled() override { sequence_.Kill(); }

 private:
  Sequence sequence_;
  BOOST_DESCRIBE_CLASS(AnimateFadeInOut, (), (forwardDuration, backwardDuration, src, dst, forwardCurve, backwardCurve),
                       (), ())
};

// Pumps down and up, twice, then rests.
class AnimateScale : public Component {
 public:
  float downScale = 0.9f, upScale = 1, dur = 0.5f, delay = 2;
  void Enabled() override { routine_ = CoAnimateScale(); }
  void Disabled() override { routine_.Stop(); }

 private:
  Routine CoAnimateScale();
  Routine routine_;
  BOOST_DESCRIBE_CLASS(AnimateScale, (), (downScale, upScale, dur, delay), (), ())
};

// Turns a shine of four rays slowly, a quarter each loop.
class AnimateShine : public Component {
 public:
  float animateSec = 8;
  void Created() override;
  void StopAnimation() { tween_.Kill(); }

 private:
  Tween tween_;
  BOOST_DESCRIBE_CLASS(AnimateShine, (), (StopAnimation, animateSec), (), ())
};

// Hops up and falls back with a bounce, every two seconds.
class AnimateTongTong : public Component {
 public:
  float offset = 0.3f;
  void Enabled() override { routine_ = CoAnimateTongTong(); }
  void Disabled() override { routine_.Stop(); }

 private:
  Routine CoAnimateTongTong();
  Routine routine_;
  BOOST_DESCRIBE_CLASS(AnimateTongTong, (), (offset), (), ())
};

// Floats up and down.
class AnimateUpDown : public Component {
 public:
  Vec3 offset{0, 0.15f, 0};
  float duration = 1;
  void Created() override { orgPosition_ = Object().Position(); }
  void Enabled() override { StartAnimation(); }
  void Disabled() override { StopAnimation(); }
  void StartAnimation();
  void StopAnimation();

 private:
  Tween tween_;
  Vec3 orgPosition_;
  BOOST_DESCRIBE_CLASS(AnimateUpDown, (), (StartAnimation, StopAnimation, offset, duration), (), ())
};

// Squashes and stretches gently.
class PuddingAnimation2 : public Component {
 public:
  Ref<SceneObject> target;
  Vec2 scaleFactor{1.02f, 0.97f};
  float duration = 1;
  void Created() override;
  void Enabled() override { Do(); }
  void Disabled() override { Stop(); }
  void Do();
  void Stop();

 private:
  Vec3 originScale_;
  BOOST_DESCRIBE_CLASS(PuddingAnimation2, (), (Do, Stop, target, scaleFactor, duration), (), ())
};
