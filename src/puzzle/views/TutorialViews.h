#pragma once

#include "puzzle/views/DashBound.h"

// The arrow of a tutorial. It nods at what it points to, until it is switched off.
class TutorialArrowHandler : public BoardView {
 public:
  void Play();
  void Stop();

  void Disabled() override { Stop(); }

 private:
  Vec3 place_;
  Tween nod_;

  BOOST_DESCRIBE_CLASS(TutorialArrowHandler, (), (Play, Stop), (), ())
};

// The dashed line round what a tutorial speaks of.
class TutorialBoundHandler : public BoardView {
 public:
  Ref<DashBound> bound;  // part of the template

  BOOST_DESCRIBE_CLASS(TutorialBoundHandler, (), (bound), (), ())
};
