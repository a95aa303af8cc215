#pragma once

#include "engine/core/Scene.h"

namespace engine {

// Where the desktop passes for a phone: a plain sheet covers the lower part of the window while a field is in use, as
// the system's keyboard would.
class KeyboardSheet {
 public:
  KeyboardSheet();

 private:
  void BeginFrame();

  Ref<SceneObject> sheet_;
};

}  // namespace engine
