#pragma once

#include <vector>

#include "foundation/Host.h"

// On which side of its path a line lies, seen along the path: on both, to the right, or to the left.
enum class LineOffset : int { Centered, Inner, Outer };

// A line as a strip of triangles, with a picture that repeats a whole number of times along it.
struct LineMesh {
  std::vector<Vec3> vertices;
  std::vector<Vec2> uvs;
  std::vector<int> triangles;

  LineMesh() = default;
  // A closed path repeats its first point at the end. `flipY` turns the picture upside down.
  LineMesh(const std::vector<Vec3>& path, float width, float uvScale, bool flipY, bool closed, LineOffset offset);

  void Append(const LineMesh& other);
};

// The path with three points in place of each right angle. It repeats its first point at the end.
std::vector<Vec3> MakeRound(const std::vector<Vec3>& path, float radius);

LineMesh CreateBoundMeshFromRect(engine::Box rectangle, float lineWidth, float radius, float uvScale,
                                 LineOffset offset);
