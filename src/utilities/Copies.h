#pragma once

#include <functional>
#include <string>

#include "foundation/Host.h"

// How the pools come by objects. The host layer's templates fill this in at start-up.
namespace copies {

// A copy of an object that a template made, with everything below it, at the root of the scene or below `parent`.
inline std::function<SceneObject&(const SceneObject& original, SceneObject* parent)> make;
// A new object from the template of that name; nothing when there is none.
inline std::function<Ref<SceneObject>(const std::string& templateName, SceneObject* parent)> load;

}  // namespace copies
