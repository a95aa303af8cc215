#pragma once

#include "foundation/Host.h"

namespace SceneObjectExt2 {

// Starts turned by so many degrees and springs back to rest. The object's other motions come to their end first.
Tween ShakeRot(Ref<SceneObject> object, float dur, float angle);

}  // namespace SceneObjectExt2
