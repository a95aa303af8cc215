#pragma once

#include <gtest/gtest.h>

#include "engine/controls/Pointer.h"
#include "engine/core/World.h"
#include "engine/draw/Canvas.h"

// A finger on the middle of an object, by its path.
inline void TapOn(engine::World& world, const char* path) {
  const engine::Ref<engine::SceneObject> object = world.Find(path);
  ASSERT_TRUE(object) << path;
  engine::Input::Current().Tap(engine::Canvas::ToScreen(*object, {}));
}
