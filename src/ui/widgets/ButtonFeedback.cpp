/*
 * Scales objects in answer to pointer events. Three of the components note the scale at rest in
 * Created and work out later sizes from it, so repeated presses do not add up.
 * ButtonTweenCanvasWithGraph keeps no such scale; it runs its pop-in, idle cycle and press under
 * the object's name, by which Disabled kills them together.
 */
#include "ui/widgets/ButtonFeedback.h"

using engine::PointerEvent;

// ---- ButtonScaleUpDown ----

void ButtonScaleUpDown::Created() {
  if (!target) target = &Object();
  originScale_ = target->Scale();
}

void ButtonScaleUpDown::Show(bool isPressed) {
  target->SetScale(isPressed ? originScale_ * scaleFactor : originScale_);
}

// The flag stays set when the finger slides off: leaving shows the rest size, coming back shows
// the pressed one, until the release clears it.
void ButtonScaleUpDown::OnPointerDown(const PointerEvent&) { Show(isClick_ = true); }
void ButtonScaleUpDown::OnPointerUp(const PointerEvent&) { Show(isClick_ = false); }
void ButtonScaleUpDown::OnPointerEnter(const PointerEvent&) {
  if (isClick_) Show(true);
}
void ButtonScaleUpDown::OnPointerExit(const PointerEvent&) {
  if (isClick_) Show(false);
}

// ---- ButtonTweenCanvas ----

void ButtonTweenCanvas::Created() {
  if (!target) target = &Object();
  onUpScale_ = target->Scale();
  // From here on onDownScale is a full scale and no longer a factor: 1.1 at a rest scale of 2
  // becomes 2.2. Running this twice would multiply it again.
  onDownScale = onDownScale * onUpScale_;
}

void ButtonTweenCanvas::OnPointerDown(const PointerEvent&) {
  if (tweenDuration > 0) target->SetScale(onUpScale_);
  TweenTo(onDownScale);
}
void ButtonTweenCanvas::OnPointerUp(const PointerEvent&) { TweenTo(onUpScale_); }
void ButtonTweenCanvas::OnPointerExit(const PointerEvent&) { TweenTo(onUpScale_); }

void ButtonTweenCanvas::TweenTo(Vec3 scale) {
  if (tweenDuration <= 0) return target->SetScale(scale);
  // The running tween is ended before its successor starts, so two do not pull at one scale.
  tween_.Complete();
  tween_ = ScaleTo(target, scale, tweenDuration).Eased(easeType, {1.2f, 0.15f}).Unscaled();
}

// ---- ButtonTweenCanvasWithGraph ----

void ButtonTweenCanvasWithGraph::Created() {
  const Vec3 rest = target->Scale();
  target->SetScale(0);
  // Idling waits for the end of the pop-in, because CoIdle takes the scale it finds as its base.
  ScaleTo(target, rest, floatingTime).Named(Object().name).OnComplete([self = Ref(this)] { self->CoIdle(); });
}

void ButtonTweenCanvasWithGraph::Disabled() { World::Current().tweens.Kill(Object().name); }

Routine ButtonTweenCanvasWithGraph::CoIdle() {
  for (;;) {
    const Vec3 rest = target->Scale();
    // From rest 1 to idleScale 1.1 the way is 0.1, so a curve value of 0.5 shows 1.05. A curve
    // that ends at 0 brings the scale back to where the next round starts.
    const float width = idleScale - rest.x, height = idleScale - rest.y;
    const Tween cycle = engine::CountTo(Ref(this), 0, 1, idleDuration, [this, rest, width, height](float t) {
      // Without a curve the value is t itself, a straight climb.
      const auto at = [t](const auto& curve) { return curve ? curve->At(t) : t; };
      target->SetScale({rest.x + width * at(idleXCurve), rest.y + height * at(idleYCurve), rest.z});
    });
    cycle.Eased(Ease::Linear).Named(Object().name);
    co_await cycle.Ended();
  }
}

void ButtonTweenCanvasWithGraph::OnPointerDown(const PointerEvent&) { Press(onDownScale); }
void ButtonTweenCanvasWithGraph::OnPointerUp(const PointerEvent&) { Press({1, 1, 1}); }

void ButtonTweenCanvasWithGraph::Press(Vec3 scale) {
  // The press scales the component's own object and the idle cycle scales target, so where these
  // differ both can run at once.
  const Tween tween = ScaleTo(&Object(), scale, tweenDuration).Named(Object().name);
  if (clickCurve) tween.Eased(clickCurve);
}

// ---- JellyButtonTween ----

void JellyButtonTween::Created() {
  if (!target) target = &Object();
  rest_ = target->Scale();
}

// Hiding may come in the middle of a swing, so each showing starts from rest.
void JellyButtonTween::Enabled() { target->SetScale(rest_); }

void JellyButtonTween::OnPointerDown(const PointerEvent&) {
  // With a duration this is only the start of the swing: rest before shrinking, rest * onDownScale
  // before swelling. Without one it is the whole answer: the smaller size if isDownScale is set,
  // otherwise rest, and the release sets the other.
  target->SetScale(isDownScale == (tweenDuration > 0) ? rest_ : rest_ * onDownScale);
  if (tweenDuration > 0) TweenButton(false);
}

void JellyButtonTween::OnPointerUp(const PointerEvent&) {
  if (tweenDuration > 0) return TweenButton(true);
  target->SetScale(isDownScale ? rest_ : rest_ * onDownScale);
}

void JellyButtonTween::TweenButton(bool forUp) {
  // The flag starts as true, so a release with no press before it does nothing, and neither does a
  // second call in the same direction.
  if (isTweeningUp_ == forUp) return;
  tween_.Complete(false);
  isTweeningUp_ = forUp;
  // By default a press aims at 0.9 of rest when it shrinks and at 1.1 when it swells; a release
  // aims at rest itself.
  const float factor = forUp ? 1 : isDownScale ? onDownScale : onUpScale;
  tween_ = ScaleTo(target, rest_ * factor, tweenDuration).Eased(Ease::OutElastic, {1.2f, 0.15f}).Unscaled();
}
