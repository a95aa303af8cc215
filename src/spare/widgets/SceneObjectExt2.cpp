/*
 * Builds tweens that turn, scale, move and colour a scene object, and mostly hands them back for
 * the caller to extend. Settle completes what already moves the object before a new motion reads
 * its start. Colour tweens are kept by the Graphic instead, so a fade and a motion can run side by
 * side, and whole sequences are found by the object's name. Activate runs as a colour tween
 * starts, and Deactivate as a fade-out or Popout ends.
 */
#include "spare/widgets/SceneObjectExt2.h"

#include <cmath>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Image.h"
#include "foundation/TSNLogger.h"

using engine::Graphic;
using engine::Loop;

namespace SceneObjectExt2 {

// Completed, not killed: a relative motion begun halfway through another would count from the
// halfway place, and the object would drift a little each time.
static void Settle(const Ref<SceneObject>& object) { World::Current().tweens.Complete(Ref<engine::Living>(object)); }

// ---- turns ----

static Tween TurnBy(const Ref<SceneObject>& object, Vec3 degrees, float dur) {
  Settle(object);
  // The sign of the duration only chooses the loop: -2 gives a turn of 2 seconds that repeats.
  const Tween turn = TurnTo(object, degrees, std::abs(dur)).Relative().Eased(Ease::Linear);
  return dur < 0 ? turn.Looped(-1) : turn;
}

Tween Round(Ref<SceneObject> object, int count, float dur, bool clockwise) {
  return TurnBy(object, {0, 0, (clockwise ? -360.0f : 360.0f) * static_cast<float>(count)}, dur);
}
Tween RoundX(Ref<SceneObject> object, float angle, float dur) { return TurnBy(object, {angle, 0, 0}, dur); }
Tween RoundY(Ref<SceneObject> object, float angle, float dur) { return TurnBy(object, {0, angle, 0}, dur); }
Tween Rotate(Ref<SceneObject> object, float eulerZ, float dur) {
  return TurnBy(object, {0, 0, eulerZ}, dur).Eased(Ease::OutQuad);
}
Tween RotateY(Ref<SceneObject> object, float eulerY, float dur) {
  return TurnBy(object, {0, eulerY, 0}, dur).Eased(Ease::OutQuad);
}

Tween Shake(Ref<SceneObject> object, float dur, Vec2 offset) {
  Settle(object);
  // Read after Settle, so that a shake begun during another takes the true angle of rest and not
  // one still swinging.
  const Vec3 rest = object->Rotation();
  return TurnTo(object, rest, dur)
      .From(rest + AtDepth(offset, 0))
      .Eased(Ease::OutElastic, {.amount = 0.1f, .period = 0.15f});
}

// ---- coming and going ----

Tween Popup(Ref<SceneObject> object, float dur) {
  Settle(object);
  // Grows from the scale the object has now, so it has to be small beforehand, as Popout leaves it
  // at 0.
  return ScaleTo(object, 1, dur).Eased(Ease::OutBack).OnStart([object] { Activate(object); });
}

Tween Popout(Ref<SceneObject> object, float dur, bool autoDestruct) {
  Settle(object);
  return ScaleTo(object, 0, dur).Eased(Ease::InQuad).OnComplete([object, autoDestruct] {
    Deactivate(object, autoDestruct);
  });
}

Tween PopupFadeIn(Ref<SceneObject> object, float dur) {
  // The fade belongs to the Graphic, so the Settle that follows does not finish it.
  FadeIn(object, dur);
  Settle(object);
  // The target is the object's own scale once settled, whereas Popup ends at 1.
  return ScaleTo(object, object->Scale(), dur).From(Vec3{2, 2, 2});
}

Tween PopupFadeOut(Ref<SceneObject> object, float dur, bool autoDestruct) {
  FadeOut(object, dur, autoDestruct);
  Settle(object);
  return ScaleTo(object, 2, dur);
}

void PopRotate(Ref<SceneObject> object) {
  World::Current().tweens.Complete(object->name);
  // Read after a running pop has been completed; otherwise the enlarged size would be taken for
  // the normal one.
  const Vec3 rest = object->Scale();
  // Growth fills 0 to 0.2 seconds and the turn 0.2 to 1.2, so shrinking at 1.3 begins just after
  // the turn.
  const Sequence sequence = Sequence::Begin();
  sequence.Append(ScaleTo(object, rest * 1.2f, 0.2f))
      .Append(Round(object, 1, 1))
      .Insert(1.3f, ScaleTo(object, rest, 0.2f))
      .Named(object->name);
}

// ---- moves ----

Tween Bounce(Ref<SceneObject> object, float offsetY, int count, float period, const std::string& tweenId) {
  Settle(object);
  const Vec3 place = object->WorldPosition();
  // One loop covers the way there and back within the period, so 3 loops of 0.2 last 0.6 seconds.
  const Tween bounce = FollowPath(object, {place, place + Vec3{0, offsetY, 0}, place}, period);
  if (!tweenId.empty()) bounce.Named(tweenId);
  return bounce.Eased(Ease::OutBounce).Looped(count);
}

Tween Slide(Ref<SceneObject> object, Vec3 offset, float dur, Ease ease, float easeParam) {
  Settle(object);
  return MoveInWorldTo(object, offset, dur).Relative().Eased(ease, {.amount = easeParam});
}
Tween SlideLocal(Ref<SceneObject> object, Vec3 offset, float dur, Ease ease, float easeParam) {
  Settle(object);
  return MoveTo(object, offset, dur).Relative().Eased(ease, {.amount = easeParam});
}
Tween SlideLocalAbs(Ref<SceneObject> object, Vec3 place, float dur, Ease ease, float easeParam) {
  Settle(object);
  return MoveTo(object, place, dur).Eased(ease, {.amount = easeParam});
}
Tween SlideX(Ref<SceneObject> object, float xPos, float dur, Ease ease, float easeParam) {
  return SlideLocal(object, {xPos, 0, 0}, dur, ease, easeParam);
}
Tween SlideY(Ref<SceneObject> object, float yPos, float dur, Ease ease, float easeParam) {
  return SlideLocal(object, {0, yPos, 0}, dur, ease, easeParam);
}
Tween SlideXAbs(Ref<SceneObject> object, float xPos, float dur, Ease ease, float easeParam) {
  Settle(object);
  return MoveXTo(object, xPos, dur).Eased(ease, {.amount = easeParam});
}
Tween SlideYAbs(Ref<SceneObject> object, float yPos, float dur, Ease ease, float easeParam) {
  Settle(object);
  return MoveYTo(object, yPos, dur).Eased(ease, {.amount = easeParam});
}
Tween SlideXYElastic(Ref<SceneObject> object, float xPos, float yPos, float dur, float amplitude, float period) {
  return SlideLocal(object, {xPos, yPos, 0}, dur).Eased(Ease::OutElastic, {amplitude, period});
}

// ---- colours ----

// A colour's tweens are found by the picture or text that wears it, apart from the object's motions.
static Tween ChangeColor(const Ref<Graphic>& graphic, float duration, Color color, Callback onComplete) {
  // Shown when the tween starts and not when it is built, so a tween placed later in a sequence
  // does not show its object early.
  const Tween tween = ColorTo(graphic, color, duration).OnStart([graphic] { Activate(&graphic->Object()); });
  return onComplete ? tween.OnComplete(std::move(onComplete)) : tween;
}

static Tween ChangeAlpha(const Ref<Graphic>& graphic, float duration, float alpha, Callback onComplete = {}) {
  Color color = graphic->color;
  color.a = alpha;
  return ChangeColor(graphic, duration, color, std::move(onComplete));
}

Tween ChangeColor(Ref<SceneObject> object, float duration, Color targetColor, Callback onComplete) {
  const Ref<Graphic> graphic = object->Get<Graphic>();
  // Without a Graphic the caller gets an empty tween, and onComplete is not called.
  if (!graphic) return {};
  World::Current().tweens.Complete(graphic);
  return ChangeColor(graphic, duration, targetColor, std::move(onComplete));
}

Tween FadeIn(Ref<SceneObject> object, float duration, float targetAlpha, Callback onComplete) {
  const Ref<Graphic> graphic = object->Get<Graphic>();
  if (!graphic) return {};
  // Killed rather than completed, since the end of an unfinished FadeOut carries a Deactivate that
  // would hide the object again.
  World::Current().tweens.Kill(graphic);
  graphic->color.a = 0;
  return ChangeAlpha(graphic, duration, targetAlpha, std::move(onComplete));
}

Tween FadeOut(Ref<SceneObject> object, float duration, bool deActivate, Callback onComplete) {
  const Ref<Graphic> graphic = object->Get<Graphic>();
  if (!graphic) return {};
  World::Current().tweens.Complete(graphic);
  // The caller's callback is passed through Deactivate, so it runs once the object is hidden.
  return ChangeAlpha(graphic, duration, 0, [=] { Deactivate(object, deActivate, onComplete); });
}

template <class Fade>
static Sequence FadeAll(const Ref<SceneObject>& object, Callback onComplete, Fade fade) {
  // The name is the key here as in PopRotate, so a running pop under the same name is completed
  // too.
  World::Current().tweens.Complete(object->name);
  const Sequence sequence = Sequence::Begin();
  // Every part is inserted at 0, so all fade together and the whole takes no longer than one fade.
  for (const Ref<Graphic>& graphic : object->GetBelow<Graphic>()) sequence.Insert(0, fade(&graphic->Object()));
  sequence.Named(object->name);
  if (onComplete) sequence.OnComplete(std::move(onComplete));
  return sequence;
}

Sequence FadeInRecursively(Ref<SceneObject> object, float duration, float targetAlpha, Callback onComplete) {
  return FadeAll(object, std::move(onComplete),
                 [=](const Ref<SceneObject>& part) { return FadeIn(part, duration, targetAlpha); });
}

Sequence FadeOutRecursively(Ref<SceneObject> object, float duration, bool deActivate, Callback onComplete) {
  // Each part hides itself when its fade ends, while the callback goes only to the Deactivate of
  // the root and so runs once.
  return FadeAll(
      object, [=] { Deactivate(object, deActivate, onComplete); },
      [=](const Ref<SceneObject>& part) { return FadeOut(part, duration, deActivate); });
}

// A frequency of 2 gives a period of 0.5, a quarter of a second each way; zero or less gives an
// empty tween.
Tween Blink(Ref<SceneObject> object, float freq) { return freq > 0 ? Blink2(object, -1, 1 / freq) : Tween(); }

Tween Blink2(Ref<SceneObject> object, int count, float period, float alphaMax) {
  const Tween fade = FadeIn(object, period / 2, alphaMax);
  // One blink is two loops, there and back, so a count of 3 becomes 6. An empty tween from FadeIn
  // is not playing and is returned as it is.
  return fade.IsPlaying() ? fade.Looped(count < 0 ? -1 : count * 2, Loop::SwingBack) : fade;
}

bool StopBlink(Ref<SceneObject> object) {
  const Ref<Graphic> graphic = object->Get<Graphic>();
  if (!graphic) return false;
  World::Current().tweens.Kill(graphic);
  // This is the default Color, not the one worn before the blinking.
  graphic->color = {};
  return true;
}

// ---- showing and hiding ----

void Activate(Ref<SceneObject> object) {
  if (!object) return;
  // Undoes both ways in which Deactivate can hide, so the caller need not know which was used.
  if (const Ref<Graphic> graphic = object->Get<Graphic>()) graphic->SetEnabled(true);
  object->SetActive(true);
}

void Deactivate(Ref<SceneObject> object, bool autoDestruct, const Callback& onComplete) {
  if (!object) return;
  // Despite its name, autoDestruct destroys nothing: it switches the whole object off instead of
  // its Graphic alone.
  if (autoDestruct)
    object->SetActive(false);
  else if (const Ref<Graphic> graphic = object->Get<Graphic>())
    graphic->SetEnabled(false);
  else
    TSNLogger::LogWarning("There is nothing to hide on " + object->name);
  // Also runs when there was nothing to hide, but not for a missing object.
  if (onComplete) onComplete();
}

void PositionFromBottom(Ref<SceneObject> object, float pixelOffset) {
  const float view = engine::Camera::Main()->size;
  float height = 0;
  if (const Ref<engine::Image> image = object->Get<engine::Image>(); image && image->GetSprite())
    height = image->GetSprite()->size.y / engine::drawnUnitsInWorldUnit * object->WorldPlacement().up.Length();
  // The camera's size is half the height it sees. With size 5 and 1000 pixels, a pixel is 0.01
  // units; an offset of 100 and a height of 2 give y = 1 + 1 - 5 = -3, so the lower edge is at -4,
  // 100 pixels above -5. This counts from a view centred on y 0 in the parent's space.
  const float pixel = 2 * view / engine::Device::Current().facts.screenSize.y;
  const Vec3 place = object->Position();
  object->SetPosition({place.x, pixel * pixelOffset + height / 2 - view, place.z});
}

}  // namespace SceneObjectExt2
