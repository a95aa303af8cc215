/*
 * Moves a marker along a stored list of cells in an endless routine, showing it at the start of a
 * run and hiding it a second after the end. SetData must come before StartAnimation, since an
 * empty list ends the routine at once.
 */
#include "puzzle/views/PlayDirectionHandler.h"

#include "puzzle/level/Coordinate.h"

void PlayDirectionHandler::SetData(std::vector<Point> points) {
  obj->SetActive(false);
  points_ = std::move(points);
}

void PlayDirectionHandler::StartAnimation() { CoTravel(); }

Routine PlayDirectionHandler::CoTravel() {
  if (points_.empty()) co_return;
  constexpr float beforeTheBlocks = -3;
  const auto placeOf = [](Point point) { return Coordinate::PuzzleToWorld(point) + Vec3{0, 0, beforeTheBlocks}; };
  const Ref<SceneObject> self = &Object();
  while (true) {
    co_await Seconds(0.2f);
    self->SetPosition(placeOf(points_.front()));
    obj->SetActive(true);
    run_ = Sequence::Begin();
    for (const Point point : points_) run_.Append(MoveTo(self, placeOf(point), 0.1f).Eased(Ease::Linear));
    run_.OnComplete([this] { CoHide(); });
    // Counted from the start of the run: 20 points take 2 seconds, the marker hides at 3, and the
    // next round begins at 10.
    co_await Seconds(10);
  }
}

Routine PlayDirectionHandler::CoHide() {
  co_await Seconds(1);
  obj->SetActive(false);
}

void PlayDirectionHandler::Disabled() { run_.Kill(); }

void PlayDirectionHandler::Destroy() {
  run_.Kill();
  StopRoutines();
}
