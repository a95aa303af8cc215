/*
 * Makes a canvas with a stretched object whose disc mesh covers the screen, and rebuilds that disc
 * as a ring when a hole is wanted.
 */
#include "spare/pages/ScreenCover.h"

#include "engine/draw/Canvas.h"
#include "spare/pictures/PlaneMeshes.h"

Ref<ScreenCover> ScreenCover::Make(const std::string& name) {
  SceneObject& root = World::Current().Make(name);
  engine::Canvas& canvas = root.Add<engine::Canvas>();
  canvas.kind = engine::CanvasKind::Overlay;
  canvas.sortingOrder = 1000;
  canvas.Fit();
  SceneObject& object = World::Current().Make("Cover", &root);
  object.MakeRect().SetAnchors({0, 0}, {1, 1});
  ScreenCover& cover = object.Add<ScreenCover>();
  PlaneRoundSpotObject& disc = object.Add<PlaneRoundSpotObject>();
  disc.divideCount = 96;
  disc.outerRadius = 1e5f;  // beyond any window
  disc.outerColor = disc.innerColor;
  disc.BuildMesh();
  return &cover;
}

void ScreenCover::Open(float share) {
  const Ref<PlaneRoundSpotObject> disc = Get<PlaneRoundSpotObject>();
  // Half the diagonal is the way from the middle to a corner: 800 by 600 gives 500 for a share of
  // 1. With 0 the disc is whole again.
  disc->innerRadius = share * Object().GetRect().Size().Length() / 2;
  disc->BuildMesh();
}
