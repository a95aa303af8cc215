#pragma once

#include <vector>

#include "engine/draw/Mesh.h"
#include "foundation/Host.h"

// Flat shapes made of numbers, for the MeshView on the same object. They are built when the object starts and when they
// get another colour; whoever changes other fields builds them anew.

class PlaneMeshObject : public Component {
 public:
  engine::Box region{-1, -1, 2, 2};
  engine::Box uv{0, 0, 1, 1};  // of the drawing, from its lower left
  Vec2 scale{1, 1};
  std::vector<Color> colors;  // lower left, upper left, lower right, upper right; any other number counts as none

  // Of all corners, if they have colours.
  void SetColor(Color color);
  void BuildMesh();
  void Started() override { BuildMesh(); }
};

// A disc, or a ring, whose colour changes from the inside to the rim.
class PlaneRoundSpotObject : public Component {
 public:
  int divideCount = 36;
  float innerRadius = 0, outerRadius = 1;
  Color innerColor, outerColor{0, 0, 0, 1};

  void SetColor(Color color) { SetColors(color, color); }
  // Fades out towards the rim.
  void SetColorOuterBlur(Color color) { SetColors(color, {color.r, color.g, color.b, 0}); }
  void BuildMesh();
  void Started() override { BuildMesh(); }

 private:
  void SetColors(Color inner, Color outer);
};
