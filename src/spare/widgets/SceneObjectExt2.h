#pragma once

#include <functional>
#include <string>

#include "foundation/Host.h"
#include "ui/widgets/SceneObjectExt2.h"

namespace engine {
class Graphic;
}

// More one-call animations for any scene object. Each gives its tween, so that a caller can add to it. A motion first
// brings the object's other motions to their end.
namespace SceneObjectExt2 {

using Callback = std::function<void()>;

// ---- turns, in degrees ----

// Whole turns. With a negative duration they go on for ever.
Tween Round(Ref<SceneObject> object, int count, float dur, bool clockwise = true);
Tween RoundX(Ref<SceneObject> object, float angle, float dur);
Tween RoundY(Ref<SceneObject> object, float angle, float dur);
Tween Rotate(Ref<SceneObject> object, float eulerZ, float dur);
Tween RotateY(Ref<SceneObject> object, float eulerY, float dur);
// Starts turned and springs back to rest, as with ShakeRot.
Tween Shake(Ref<SceneObject> object, float dur, Vec2 offset);

// ---- coming and going ----

Tween Popup(Ref<SceneObject> object, float dur);
Tween Popout(Ref<SceneObject> object, float dur, bool autoDestruct);
// While it fades, it comes from twice its size, or grows to that.
Tween PopupFadeIn(Ref<SceneObject> object, float dur = 1);
Tween PopupFadeOut(Ref<SceneObject> object, float dur, bool autoDestruct = false);
// Grows, turns once and shrinks back.
void PopRotate(Ref<SceneObject> object);

// ---- moves ----

Tween Bounce(Ref<SceneObject> object, float offsetY, int count, float period = 0.2f, const std::string& tweenId = {});
// By an offset in the world or within the parent, or to a place within the parent.
Tween Slide(Ref<SceneObject> object, Vec3 offset, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideLocal(Ref<SceneObject> object, Vec3 offset, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideLocalAbs(Ref<SceneObject> object, Vec3 place, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideX(Ref<SceneObject> object, float xPos, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideY(Ref<SceneObject> object, float yPos, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideXAbs(Ref<SceneObject> object, float xPos, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideYAbs(Ref<SceneObject> object, float yPos, float dur, Ease ease = Ease::OutQuad, float easeParam = 1.7f);
Tween SlideXYElastic(Ref<SceneObject> object, float xPos, float yPos, float dur, float amplitude, float period);

// ---- colours, of the picture or text on the object; nothing happens where there is none ----

Tween ChangeColor(Ref<SceneObject> object, float duration, Color targetColor, Callback onComplete = {});
Tween FadeIn(Ref<SceneObject> object, float duration = 0.5f, float targetAlpha = 1, Callback onComplete = {});
// Hides the object at the end, as Deactivate does.
Tween FadeOut(Ref<SceneObject> object, float duration = 0.5f, bool deActivate = false, Callback onComplete = {});
// With everything below that is active.
Sequence FadeInRecursively(Ref<SceneObject> object, float duration = 0.5f, float targetAlpha = 1,
                           Callback onComplete = {});
Sequence FadeOutRecursively(Ref<SceneObject> object, float duration = 0.5f, bool deActivate = false,
                            Callback onComplete = {});
// So many times a second, for ever.
Tween Blink(Ref<SceneObject> object, float freq);
// -1 times: for ever.
Tween Blink2(Ref<SceneObject> object, int count, float period = 0.6f, float alphaMax = 1);
bool StopBlink(Ref<SceneObject> object);

// ---- showing and hiding ----

void Activate(Ref<SceneObject> object);
// Switches off what is seen of the object, or the whole object.
void Deactivate(Ref<SceneObject> object, bool autoDestruct = false, const Callback& onComplete = {});
// Its lower edge stands so many pixels above that of the screen.
void PositionFromBottom(Ref<SceneObject> object, float pixelOffset);

}  // namespace SceneObjectExt2
