/*
 * Moves and scales an object once, by how far the camera's shape is from the one it was laid out
 * for. Width is settled first, height only on narrower screens.
 */
#include "spare/basics/GUIAnchor2.h"

void GUIAnchor2::Created() {
  if (!viewCamera) viewCamera = engine::Camera::Main();
  const float aspect = viewCamera->Aspect(), reference = aspect > 1 ? 1.5f : 2 / 3.f;
  if (aspect == reference || aspect <= minAspect || aspect >= maxAspect) return;
  // At aspect 0.5 against 2:3 and rate 1, wider is 0.75 and higher 1.33.
  const float wider = rate * aspect / reference, higher = rate * reference / aspect;
  const Vec3 middle = viewCamera->Object().WorldPosition();
  Vec3 place = Object().WorldPosition(), size = Object().Scale();

  // Following one edge shifts by a distance: with camera size 6 at aspect 0.5, left moves it 1 to
  // the right.
  if (left && right)
    place.x = middle.x + (place.x - middle.x) * wider;
  else if (left || right)
    place.x += (left ? 1.f : -1.f) * rate * viewCamera->size * (reference - aspect);
  if (scale == Scaling::All) size = size * wider;
  if (scale == Scaling::Horizon) size.x *= wider;

  // On wider screens, top, bottom and both Orth scalings change nothing.
  if (aspect < reference) {
    if (top && bottom)
      place.y = middle.y + (place.y - middle.y) * higher;
    else if (top || bottom)
      place.y += (top ? 1.f : -1.f) * rate * viewCamera->size * (reference / aspect - 1);
    if (scale == Scaling::OrthAll) size = size * higher;
    if (scale == Scaling::OrthHorizon) size.y *= higher;
  }
  Object().SetWorldPosition(place);
  Object().SetScale(size);
}
