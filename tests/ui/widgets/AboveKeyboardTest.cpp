/*
 * Checks how far a page rises so that the keyboard doesn't cover the text field being edited. The
 * lift helper sets a keyboard height, runs a second of frames so that the page can settle, and
 * returns the page's height.
 */
#include "ui/widgets/AboveKeyboard.h"

#include <gtest/gtest.h>

#include "engine/controls/TextInput.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

TEST(AboveKeyboard, LiftsTheFieldInUse) {
  World world;
  engine::DeviceFacts& facts = engine::Device::Current().facts;
  facts.screenSize = {720, 1280};
  engine::Pointer::Current();
  world.Make("camera").Add<engine::Camera>();
  SceneObject& canvas = world.Make("canvas");
  canvas.Add<engine::Canvas>();
  SceneObject& page = world.Make("page", &canvas);
  page.MakeRect().SetSize({720, 1280});
  page.Add<AboveKeyboard>();
  SceneObject& object = world.Make("field", &page);
  object.MakeRect().SetSize({400, 80});
  object.GetRect().SetAnchoredPosition({0, -500});  // its lower edge is 100 above that of the window
  engine::TextInput& field = object.Add<engine::TextInput>();
  const auto lift = [&](float keyboard) {
    facts.keyboardHeight = keyboard;
    for (int frame = 0; frame < 60; ++frame) world.Step(1 / 60.0);
    return page.GetRect().AnchoredPosition().y;
  };

  // A keyboard alone moves nothing while no field is being edited.
  EXPECT_EQ(lift(500), 0);
  field.BeginEditing();
  // The field's lower edge is at 100 and ends up 24 above the keyboard: 500 - 100 + 24 = 424. A
  // keyboard of 50 stays below the field, so the page comes down again.
  EXPECT_NEAR(lift(500), 424, 1);
  EXPECT_NEAR(lift(50), 0, 1);
  EXPECT_NEAR(lift(500), 424, 1);
  field.EndEditing();
  EXPECT_EQ(lift(0), 0);
}
