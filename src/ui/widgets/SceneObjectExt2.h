#pragma once

#include "foundation/Host.h"

// Short motions that every screen knows.
namespace SceneObjectExt2 {

// A turn of that many degrees that springs back to rest. What moved the object before comes to its end first.
Tween ShakeRot(Ref<SceneObject> object, float duration, float angle);

}  // namespace SceneObjectExt2
