/*
 * Runs small endless motions on scene objects in three ways: a step at each tick, looping tweens,
 * and routines that start tweens and then wait. What Enabled starts, Disabled stops, by way of a
 * kept handle or the tween's target.
 */
#include "spare/widgets/IdleMotion.h"

using engine::Loop;

void Rotate::Tick() {
  Vec3 angles = Object().Rotation();
  // Scaled by the time since the last frame, so the frame rate does not matter: 0.02 seconds turn
  // it by 2 degrees.
  angles.y += World::Current().clock.Delta() * 100;
  Object().SetRotation(angles);
}

void AnimateFadeInOut::Enabled() {
  Object().alpha = src;
  sequence_.Kill();
  sequence_ = Sequence::Begin();
  const auto fade = [this](float alpha, float seconds, const auto& curve) {
    const Tween tween = FadeTo(&Object(), alpha, seconds);
    return curve ? tween.Eased(curve) : tween.Eased(Ease::InOutSine);
  };
  sequence_.Append(fade(dst, forwardDuration, forwardCurve)).Append(fade(src, backwardDuration, backwardCurve));
  sequence_.Looped(-1);
}

Routine AnimateScale::CoAnimateScale() {
  // With the defaults a full round lasts 0.5 + 0.5 + 0.5 + 2 = 3.5 seconds, as only every second
  // pump waits for the delay.
  for (bool restsAfter = false;; restsAfter = !restsAfter) {
    World::Current().tweens.Complete(&Object());
    Object().SetScale(1);
    ScaleTo(&Object(), downScale, dur).Eased(Ease::Linear);
    co_await Seconds(dur);
    ScaleTo(&Object(), upScale, dur).Eased(Ease::Linear);
    co_await Seconds(restsAfter ? delay : dur);
  }
}

void AnimateShine::Created() { tween_ = TurnTo(&Object(), Vec3{0, 0, 90}, animateSec).Eased(Ease::Linear).Looped(-1); }

Routine AnimateTongTong::CoAnimateTongTong() {
  const Vec3 rest = Object().Position();
  for (;;) {
    World::Current().tweens.Complete(&Object());
    Sequence::Begin()
        .Append(MoveTo(&Object(), rest + Vec3{0, offset, 0}, 0.3f).Eased(Ease::OutQuad))
        .Append(MoveTo(&Object(), rest, 0.7f).Eased(Ease::OutBounce));
    // The hop takes 0.3 + 0.7 seconds, which leaves one second of rest.
    co_await Seconds(2);
  }
}

void AnimateUpDown::StartAnimation() {
  // The swing runs between its starting place and the target, so it has to start from the original
  // place.
  StopAnimation();
  tween_ = MoveTo(&Object(), orgPosition_ + offset, duration).Eased(Ease::InOutSine).Looped(-1, Loop::SwingBack);
}

void AnimateUpDown::StopAnimation() {
  tween_.Kill();
  Object().SetPosition(orgPosition_);
}

void PuddingAnimation2::Created() {
  if (!target) target = &Object();
  originScale_ = target->Scale();
}

void PuddingAnimation2::Do() {
  World::Current().tweens.Kill(target);
  ScaleTo(target, {scaleFactor.x, scaleFactor.y, target->Scale().z}, duration)
      .Eased(Ease::InOutCubic)
      .Looped(-1, Loop::SwingBack);
}

void PuddingAnimation2::Stop() {
  World::Current().tweens.Kill(target);
  target->SetScale(originScale_);
}
