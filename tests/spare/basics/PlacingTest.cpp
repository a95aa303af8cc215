/*
 * Checks helpers that search and change a scene tree, and an anchor that moves things when the
 * screen is narrower than planned. The first test grows one tree, Screen/Panel/Title, and changes
 * it step by step. The second makes a new object for each setting and compares its place and scale
 * after the anchor has worked.
 */
#include "spare/basics/Placing.h"

#include <gmock/gmock.h>

#include "engine/device/Device.h"
#include "engine/draw/Text.h"
#include "foundation/IHandlerBase.h"
#include "spare/basics/GUIAnchor2.h"

using namespace utility;

namespace {

class View : public Component, public IHandlerBase {};

TEST(PlacingTest, TreesAreSearchedAndChanged) {
  World world;
  SceneObject &screen = world.Make("Screen"), &panel = world.Make("Panel", &screen),
              &title = world.Make("Title", &panel);
  EXPECT_EQ(GetFullName(title), "Screen/Panel/Title");
  auto &text = title.Add<engine::Text>(), &below = world.Make("hidden", &title, false).Add<engine::Text>();
  ChangeLayersRecursively(screen, 3);
  EXPECT_EQ(text.sortingLayer, 3);
  // The layer reaches inactive children too.
  EXPECT_EQ(below.sortingLayer, 3);
  EXPECT_EQ(GetHighestComponentInHierarchy<engine::Text>(&title), Ref(&text));

  screen.Add<View>();
  title.Add<View>();
  EXPECT_FALSE(FindCameraForObject(title));
  // The camera hangs under screen and not under title, so the search has to get past the nearer
  // View to find it.
  auto& camera = world.Make("camera", &screen).Add<engine::Camera>();
  EXPECT_EQ(FindCameraForObject(title), Ref(&camera));

  panel.MakeRect().SetSize({40, 60});
  panel.SetPosition({30, 50, 7});
  // The box starts at the lower corner: 30 - 40 / 2 = 10 and 50 - 60 / 2 = 20, followed by width
  // and height.
  EXPECT_EQ(GetBounds(panel), (engine::Box{10, 20, 40, 60}));
  panel.SetScale(2);
  panel.SetAngle(30);
  SetDefault(panel);
  EXPECT_EQ(panel.WorldPosition(), Vec3());
  EXPECT_EQ(panel.Scale(), (Vec3{1, 1, 1}));
}

// A screen that is higher than 2:3, which shows 20 units of the world's height, 10 of its width and so 3.33 less than
// planned.
TEST(GUIAnchor2Test, ThingsKeepTheirDistanceFromTheEdges) {
  World world;
  engine::Device::Current().facts.screenSize = {500, 1000};
  world.Make("camera").Add<engine::Camera>().size = 10;
  const auto placed = [&](auto set) {
    // The object starts inactive, so that the anchor's fields are set before SetActive lets it
    // work.
    SceneObject& object = world.Make("thing", nullptr, false);
    object.SetPosition({3, 6, 0});
    set(object.Add<GUIAnchor2>());
    object.SetActive(true);
    return &object;
  };
  using Scaling = GUIAnchor2::Scaling;
  const auto expect = [](const SceneObject* object, Vec2 place, Vec2 scale) {
    EXPECT_NEAR(object->Position().x, place.x, 1e-3);
    EXPECT_NEAR(object->Position().y, place.y, 1e-3);
    EXPECT_NEAR(object->Scale().x, scale.x, 1e-3);
    EXPECT_NEAR(object->Scale().y, scale.y, 1e-3);
  };
  // Sideways a thing moves by half of the missing 3.333, so 3 + 1.667 = 4.667, and upwards by all
  // of it, 6 + 3.333 = 9.333. Right and bottom subtract the same amounts.
  expect(placed([](GUIAnchor2& at) { at.left = at.top = true; }), {4.667f, 9.333f}, {1, 1});
  expect(placed([](GUIAnchor2& at) { at.right = at.bottom = true; }), {1.333f, 2.667f}, {1, 1});
  // The width shown is 10 / 13.333 = 0.75 of the plan. That becomes the scale in x and gives 3 *
  // 0.75 = 2.25, while y becomes 6 / 0.75 = 8.
  expect(placed([](GUIAnchor2& at) {
           at.left = at.right = at.top = at.bottom = true;
           at.scale = Scaling::Horizon;
         }),
         {2.25f, 8}, {0.75f, 1});
  expect(placed([](GUIAnchor2& at) { at.scale = Scaling::OrthAll; }), {3, 6}, {1.333f, 1.333f});
  // The screen's aspect is 500 / 1000 = 0.5, and with the limit at that very value nothing moves.
  expect(placed([](GUIAnchor2& at) { at.left = true, at.maxAspect = 0.5f; }), {3, 6}, {1, 1});
}

}  // namespace
