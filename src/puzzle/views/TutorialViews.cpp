/*
 * Swings an arrow 0.2 above and below its resting place until it is stopped.
 */
#include "puzzle/views/TutorialViews.h"

void TutorialArrowHandler::Play() {
  // Puts an arrow that is still nodding back first, so that place_ is read at rest and not in
  // mid-swing.
  Stop();
  const Ref<SceneObject> self = &Object();
  place_ = self->Position();
  nod_ = MoveTo(self, place_ + Vec3{0, 0.2f, 0}, 1)
             .From(place_ - Vec3{0, 0.2f, 0})
             .Eased(Ease::InOutSine)
             .Looped(-1, engine::Loop::SwingBack);
}

void TutorialArrowHandler::Stop() {
  if (!nod_.IsPlaying()) return;
  nod_.Kill();
  Object().SetPosition(place_);
}
