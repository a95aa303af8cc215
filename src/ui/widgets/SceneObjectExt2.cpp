/*
 * Builds the shake only after running tweens are completed, so a half-finished turn is not taken
 * for rest.
 */
#include "ui/widgets/SceneObjectExt2.h"

Tween SceneObjectExt2::ShakeRot(Ref<SceneObject> object, float dur, float angle) {
  World::Current().tweens.Complete(Ref<engine::Living>(object));
  const Vec3 rest = object->Rotation();
  return TurnTo(object, rest, dur)
      .From(rest + Vec3{0, 0, angle})
      .Eased(Ease::OutElastic, {.amount = 0.1f, .period = 0.15f});
}
