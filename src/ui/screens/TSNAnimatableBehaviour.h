#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <vector>

#include "foundation/TSNBehaviour.h"

enum class UIAnimationInType : int {
  None,
  Appear,
  AppearToLeft,
  AppearToRight,
  AppearToUp,
  AppearToDown,
  AppearWithoutScaleAnim,
  Delay
};
BOOST_DESCRIBE_ENUM(UIAnimationInType, None, Appear, AppearToLeft, AppearToRight, AppearToUp, AppearToDown,
                    AppearWithoutScaleAnim, Delay)
enum class UIAnimationOutType : int {
  None,
  Disappear,
  DisappearToLeft,
  DisappearToRight,
  DisappearToUp,
  DisappearToDown,
  DisappearWithoutScaleAnim,
  Delay
};
BOOST_DESCRIBE_ENUM(UIAnimationOutType, None, Disappear, DisappearToLeft, DisappearToRight, DisappearToUp,
                    DisappearToDown, DisappearWithoutScaleAnim, Delay)

struct UIAnimationFactor {
  float delay = 0, distance = 0, duration = 0, fadeDuration = 0;
};
BOOST_DESCRIBE_STRUCT(UIAnimationFactor, (), (delay, distance, duration, fadeDuration))

// One part of a screen that comes and goes in its own way.
struct UIAnimationElement {
  Ref<SceneObject> group;       // is faded and switched on and off
  Ref<SceneObject> baseRectTr;  // is moved and scaled
  UIAnimationFactor inAnimFactor, outAnimFactor;
  UIAnimationInType inAnim = UIAnimationInType::None;
  UIAnimationOutType outAnim = UIAnimationOutType::None;

  // While it runs.
  Vec2 baseOriginPos, baseOriginScale;
  Sequence inOutSeq;
};
BOOST_DESCRIBE_STRUCT(UIAnimationElement, (), (group, baseRectTr, inAnimFactor, outAnimFactor, inAnim, outAnim))

// A screen whose parts move in and out. The end of the last part counts as the end of all. It is reported once for
// each call, whatever becomes of the animation: a call that another one overtakes reports its end at that moment.
class TSNAnimatableBehaviour : public TSNBehaviour {
 public:
  std::vector<UIAnimationElement> animationElements;

  virtual void RunInAnimation(float globalDelay, std::function<void()> endCallback);
  virtual void RunOutAnimation(float globalDelay, std::function<void()> endCallback);

  void Created() override;
  void Destroyed() override;

 private:
  void Run(std::function<void()> endCallback, const std::function<bool(UIAnimationElement&)>& animate);
  bool AnimateIn(UIAnimationElement& element, float globalDelay);
  bool AnimateOut(UIAnimationElement& element, float globalDelay);
  void End();

  std::function<void()> endCallback_;
  BOOST_DESCRIBE_CLASS(TSNAnimatableBehaviour, (), (animationElements), (), ())
};
