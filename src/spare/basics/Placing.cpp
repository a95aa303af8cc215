#include "spare/basics/Placing.h"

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
  const auto corners = object.GetRect().WorldCorners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

}  // namespace utility
