#pragma once

#include <boost/describe.hpp>
#include <functional>

#include "foundation/Host.h"

// How something comes and goes: both routines end when the motion has.
class IAnimationHandler {
 public:
  virtual Routine CoShowAnimation() = 0;
  virtual Routine CoHideAnimation() = 0;

 protected:
  virtual ~IAnimationHandler() = default;
};

// What the elastic popup motions share. A new motion takes the place of one that runs, whose callback never comes.
class PopupAnimation : public Component, public IAnimationHandler {
 public:
  Ref<SceneObject> target;
  float showDuration = 0.7f, closeDuration = 0.3f;
  Ease showEase = Ease::OutElastic, closeEase = Ease::InElastic;

  virtual void AnimateShow(std::function<void()> onComplete) = 0;
  virtual void AnimateClose(std::function<void()> onComplete) = 0;

  Routine CoShowAnimation() override;
  Routine CoHideAnimation() override;

 protected:
  void Play(Tween motion, std::function<void()> onComplete);
  engine::EaseShape ShowShape(float amplitude) const { return {amplitude, showDuration * 0.625f}; }
  engine::EaseShape CloseShape(float amplitude) const { return {amplitude, closeDuration * 1.625f}; }

 private:
  Sequence sequence_;
  BOOST_DESCRIBE_CLASS(PopupAnimation, (), (target, showDuration, closeDuration, showEase, closeEase), (), ())
};

// Drops in from above and is lifted out again.
class PopupAnimationV2 : public PopupAnimation {
 public:
  void Created() override { originalPos_ = target->Position(); }
  void AnimateShow(std::function<void()> onComplete) override;
  void AnimateClose(std::function<void()> onComplete) override;

 private:
  Vec3 originalPos_;
  BOOST_DESCRIBE_CLASS(PopupAnimationV2, (PopupAnimation), (), (), ())
};

// Grows out of nothing and shrinks away; a backdrop stands behind it while it is open.
class PopupScaleAnimation : public PopupAnimation {
 public:
  Ref<SceneObject> bg;
  float easeParam = 1.5f;  // the swing's amplitude

  void AnimateShow(std::function<void()> onComplete) override;
  void AnimateClose(std::function<void()> onComplete) override;

 private:
  BOOST_DESCRIBE_CLASS(PopupScaleAnimation, (PopupAnimation), (bg, easeParam), (), ())
};
