#pragma once

#include <vector>

#include "engine/draw/Mesh.h"
#include "foundation/Host.h"

// A ribbon through points, for the MeshView on its object. It is built anew once in each frame in which it changed.
class CustomLineRenderer : public Component {
 public:
  // New points lie at the origin, and the ribbon is 1 wide there.
  void SetVertexCount(int count);
  // Points that are not there are ignored.
  void SetPosition(int index, Vec2 position);
  void SetWidth(int index, float width);
  // In even steps from the first point to the last.
  void SetWidths(float first, float last);
  // How often the texture repeats in each unit of the way.
  void SetScale(float scale);

  void LateTick() override;

 private:
  struct Point {
    Vec2 position;
    float width = 1;
  };
  Point* At(int index);

  std::vector<Point> points_;
  float scale_ = 0;
  bool isDirty_ = false;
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
