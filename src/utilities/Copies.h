#pragma once

#include <functional>

#include "foundation/Host.h"

// How the pools copy an object that a template made, with everything below it, at the root of the scene or below
// `parent`. The host layer's templates fill it in at start-up.
namespace copies {
inline std::function<SceneObject&(const SceneObject& original, SceneObject* parent)> make;
}
