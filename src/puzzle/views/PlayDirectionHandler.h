#pragma once

#include <vector>

#include "puzzle/views/BoardView.h"
#include "utilities/Point.h"

// A marker that runs along one path of the board, again and again, to show which way its blocks flow.
class PlayDirectionHandler : public BoardView {
 public:
  // Hidden until it is started.
  void SetData(std::vector<Point> points);
  void StartAnimation();
  // The last call before its object is destroyed.
  void Destroy();

  void Disabled() override;

 private:
  Routine CoTravel();
  Routine CoHide();

  std::vector<Point> points_;
  Sequence run_;

  // Part of the template.
  Ref<SceneObject> obj;

  BOOST_DESCRIBE_CLASS(PlayDirectionHandler, (), (), (), (obj))
};
