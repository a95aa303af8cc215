/*
 * Helpers that follow a scene object's links to its parents and to what lies below it. Names are
 * built from the root down, layers are passed to everything below, and a camera is looked for
 * outwards from the object.
 */
#include "spare/basics/Placing.h"

#include "engine/draw/Graphic.h"
#include "foundation/IHandlerBase.h"

namespace utility {

std::string GetFullName(const SceneObject& object) {
  return object.Parent() ? GetFullName(*object.Parent()) + "/" + object.name : object.name;
}

void SetDefault(SceneObject& object) {
  object.SetPosition({});
  object.SetScale(1);
  object.SetRotation({});
}

engine::Box GetBounds(const SceneObject& object) {
  // Corner 0 is the lower left one and corner 2 the upper right, so their differences are width
  // and height.
  const auto corners = object.GetRect().WorldCorners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

void ChangeLayersRecursively(const SceneObject& object, int layer) {
  for (const Ref<engine::Graphic>& graphic : object.GetBelow<engine::Graphic>(true)) graphic->sortingLayer = layer;
}

Ref<engine::Camera> FindCameraForObject(const SceneObject& object) {
  // The object itself comes first. A view with no camera below it does not end the search: the
  // next one further out is tried.
  for (const SceneObject* around = &object; around; around = around->Parent() ? &*around->Parent() : nullptr) {
    if (!around->Get<IHandlerBase>()) continue;
    const auto cameras = around->GetBelow<engine::Camera>();
    if (!cameras.empty()) return cameras.front();
  }
  return {};
}

}  // namespace utility
