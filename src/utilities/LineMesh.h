#pragma once

#include <vector>

#include "engine/draw/Mesh.h"
#include "foundation/Host.h"

// On which side of its path a line lies, seen along the path: on both, to the right, or to the left.
enum class LineOffset : int { Centered, Inner, Outer };

// A line as a strip of triangles, with a picture that repeats a whole number of times along it. A closed path repeats
// its first point at the end. `flipY` turns the picture upside down.
engine::Mesh CreateLineMesh(const std::vector<Vec2>& path, float lineWidth, float uvScale, bool flipY, bool closed,
                            LineOffset offset);

// The closed path with three points in place of each right angle.
std::vector<Vec2> MakeRound(const std::vector<Vec2>& path, float radius);

engine::Mesh CreateBoundMeshFromRect(engine::Box rectangle, float lineWidth, float radius, float uvScale,
                                     LineOffset offset);
