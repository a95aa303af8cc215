#pragma once

#include <boost/describe.hpp>
#include <memory>
#include <string>

#include "engine/controls/Pointer.h"
#include "foundation/Host.h"

// How things give under a finger.

// Hands a click on with a constant text. Templates bind OnClickObject to a button.
class ButtonEventHook : public Component {
 public:
  Event<const std::string&> ev;
  std::string arg;
  void OnClickObject() { ev(arg); }

 private:
  BOOST_DESCRIBE_CLASS(ButtonEventHook, (), (OnClickObject, ev, arg), (), ())
};

// Larger at once while it is held.
class ButtonScaleUpDown : public Component,
                          public engine::IPointerDown,
                          public engine::IPointerUp,
                          public engine::IPointerEnter,
                          public engine::IPointerExit {
 public:
  Ref<SceneObject> target;  // the object itself when none is given
  float scaleFactor = 1.1f;

  void Created() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;
  void OnPointerEnter(const engine::PointerEvent& event) override;
  void OnPointerExit(const engine::PointerEvent& event) override;

 private:
  void Show(bool isPressed);
  Vec3 originScale_;
  bool isClick_ = false;
  BOOST_DESCRIBE_CLASS(ButtonScaleUpDown, (), (target, scaleFactor), (), ())
};

// Grows under the finger and eases back: the feel of every button of the kit.
class ButtonTweenCanvas : public Component,
                          public engine::IPointerDown,
                          public engine::IPointerUp,
                          public engine::IPointerExit {
 public:
  Ref<SceneObject> target;
  Vec3 onDownScale{1.1f, 1.1f, 1.1f};  // of the scale at rest
  float tweenDuration = 0.05f;
  Ease easeType = Ease::Linear;

  void Created() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;
  void OnPointerExit(const engine::PointerEvent& event) override;

 private:
  void TweenTo(Vec3 scale);
  Vec3 onUpScale_;
  Tween tween_;
  BOOST_DESCRIBE_CLASS(ButtonTweenCanvas, (), (target, onDownScale, tweenDuration, easeType), (), ())
};

// Pops in when it is made, breathes along drawn curves, and answers a press along another.
class ButtonTweenCanvasWithGraph : public Component, public engine::IPointerDown, public engine::IPointerUp {
 public:
  Ref<SceneObject> target;
  std::shared_ptr<const engine::Curve> clickCurve, idleXCurve, idleYCurve;
  Vec3 onDownScale{1.1f, 1.1f, 1.1f};
  float idleScale = 1.1f, idleDuration = 0.5f, tweenDuration = 0.05f, floatingTime = 0.5f;

  void Created() override;
  void Disabled() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

 private:
  Routine CoIdle();
  void Press(Vec3 scale);
  BOOST_DESCRIBE_CLASS(ButtonTweenCanvasWithGraph, (),
                       (target, clickCurve, idleXCurve, idleYCurve, onDownScale, idleScale, idleDuration, tweenDuration,
                        floatingTime),
                       (), ())
};

// Wobbles like jelly: a press swells or shrinks it with an elastic swing.
class JellyButtonTween : public Component, public engine::IPointerDown, public engine::IPointerUp {
 public:
  Ref<SceneObject> target;
  float onDownScale = 0.9f, onUpScale = 1.1f, tweenDuration = 1.3f;
  bool isDownScale = false;  // a press shrinks it

  void Created() override;
  void Enabled() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

 private:
  void TweenButton(bool forUp);
  Vec3 rest_;
  Tween tween_;
  bool isTweeningUp_ = true;
  BOOST_DESCRIBE_CLASS(JellyButtonTween, (), (target, onDownScale, onUpScale, tweenDuration, isDownScale), (), ())
};
