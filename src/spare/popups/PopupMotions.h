#pragma once

#include <boost/describe.hpp>

#include "ui/widgets/PopupAnimation.h"

// How popups come and go. The motion stands beside the PopupHandler.

// Behind the panel it gets dark; the panel grows out of nothing, a little too far, and settles. It goes at once.
class DefaultAnimation : public Component, public IAnimationHandler {
 public:
  Ref<SceneObject> curtain, root;
  float inCurtainAlpha = 0.75f, inCurtainDuration = 0.12f, inDuration = 0.25f;

  Routine CoShowAnimation() override;
  Routine CoHideAnimation() override { co_return; }

 private:
  BOOST_DESCRIBE_CLASS(DefaultAnimation, (), (curtain, root, inCurtainAlpha, inCurtainDuration, inDuration), (), ())
};

// The same with a scale for both ends, and with fading.
class ScaleAnimation : public Component, public IAnimationHandler {
 public:
  Ref<SceneObject> curtain, root;
  float inCurtainAlpha = 0.75f, inCurtainDuration = 0.125f;
  Vec3 inStartScale;
  float inDuration = 0.25f;
  Ease inEaseType = Ease::OutBack;
  bool inFadeRoot = false;
  Vec3 outEndScale;
  float outDuration = 0;
  Ease outEaseType = Ease::Linear;
  bool outFadeRoot = false;

  Routine CoShowAnimation() override;
  Routine CoHideAnimation() override;

 private:
  BOOST_DESCRIBE_CLASS(ScaleAnimation, (),
                       (curtain, root, inCurtainAlpha, inCurtainDuration, inStartScale, inDuration, inEaseType,
                        inFadeRoot, outEndScale, outDuration, outEaseType, outFadeRoot),
                       (), ())
};

// The panel slides in from one side of the screen and out to one.
class SlideAnimation : public Component, public IAnimationHandler {
 public:
  enum class DIRECTION : int { RANDOM, LEFT, RIGHT, UP, DOWN };
  BOOST_DESCRIBE_NESTED_ENUM(DIRECTION, RANDOM, LEFT, RIGHT, UP, DOWN)

  Ref<SceneObject> root;
  DIRECTION inDirection = DIRECTION::RANDOM, outDirection = DIRECTION::RANDOM;
  float inDuration = 0.5f, outDuration = 0.5f;
  Ease inEaseType = Ease::OutBack, outEaseType = Ease::InBack;

  Routine CoShowAnimation() override;
  Routine CoHideAnimation() override;

 private:
  // Where the panel is out of sight.
  Vec2 GetTargetPosition(DIRECTION direction) const;
  BOOST_DESCRIBE_CLASS(SlideAnimation, (),
                       (root, inDirection, outDirection, inDuration, outDuration, inEaseType, outEaseType), (), ())
};
