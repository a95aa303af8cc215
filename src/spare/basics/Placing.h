#pragma once

#include <string>

#include "engine/draw/Camera.h"
#include "foundation/Host.h"

namespace utility {

// "Screen/Panel/Title"
std::string GetFullName(const SceneObject& object);
// To the parent's origin, neither turned nor scaled.
void SetDefault(SceneObject& object);
// The world rectangle between a flat object's lower left and upper right corner.
engine::Box GetBounds(const SceneObject& object);
// The sorting layer of all that is seen of an object and of everything below it.
void ChangeLayersRecursively(const SceneObject& object, int layer);

// The camera below the nearest view around an object that has one: IHandlerBase tells what is a view.
Ref<engine::Camera> FindCameraForObject(const SceneObject& object);

// The first component of a class in the whole tree to which an object belongs, from the top down.
template <class T>
Ref<T> GetHighestComponentInHierarchy(Ref<SceneObject> object) {
  while (object->Parent()) object = object->Parent();
  const auto all = object->GetBelow<T>();
  return all.empty() ? Ref<T>() : all.front();
}

}  // namespace utility
