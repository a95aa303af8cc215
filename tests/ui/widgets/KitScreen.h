/*
 * Base fixture that readies a 720 by 1280 screen with a camera and a canvas. Classes and drawings
 * are set up in its constructor, so a derived fixture can make templates under the canvas in its
 * own.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/controls/Pointer.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/EngineClasses.h"
#include "engine/ui/LayoutBox.h"
#include "tests/Assets.h"
#include "ui/widgets/Widgets.h"

// The kit's pieces on a screen whose units are pixels.
class KitScreen : public testing::Test {
 protected:
  KitScreen() {
    engine::RegisterEngineClasses();
    RegisterWidgets();
    OpenDrawings();
    engine::Device::Current().facts.screenSize = {720, 1280};
    engine::Pointer::Current();
    engine::Layout::Begin();
    world.Make("camera").Add<engine::Camera>();
    canvas.Add<engine::Canvas>();
  }

  World world;
  SceneObject& canvas = world.Make("canvas");
};
