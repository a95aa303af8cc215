#pragma once

#include <vector>

#include "engine/draw/Mesh.h"
#include "foundation/Host.h"

// A ribbon through points, for the MeshView on its object. It is built anew in each frame in which they have changed.
class CustomLineRenderer : public Component {
 public:
  struct Point {
    Vec2 position;
    float width = 1;
    friend bool operator==(const Point&, const Point&) = default;
  };
  std::vector<Point> points;
  float scale = 0;  // how often the texture repeats in each unit of the way

  // In even steps from the first point to the last.
  void SetWidth(float first, float last);

  void LateTick() override;

 private:
  std::vector<Point> builtPoints_;
  float builtScale_ = 0;
};

// A curve on which things can stand.
class ISpline {
 public:
  virtual bool IsLoop() const = 0;
  // In the world, after that share of its length.
  virtual Vec3 GetPointByDistance(float share) const = 0;
  virtual Vec3 GetDirection(float share) const = 0;

 protected:
  virtual ~ISpline() = default;
};

// Lines copies of some things up along a curve, at equal distances: all of them in their order, so many times.
class SplineDecorator : public Component {
 public:
  Ref<ISpline> spline;
  std::vector<Ref<SceneObject>> items;
  int frequency = 1;
  bool lookForward = false;  // their right sides point along the curve
  Vec3 offset;

  void Build();
  // Takes away everything below its object.
  void Clear();
};
