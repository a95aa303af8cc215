#include "engine/draw/Scenery.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Square : Graphic {
  Square() { takesHits = true; }
};

// A screen of 1000 × 1000 pixels on which one unit of the world is 100 pixels.
struct SceneryTest : testing::Test {
  SceneryTest() {
    Device::Current().facts.screenSize = {1000, 1000};
    world.Make("camera").Add<Camera>();
  }

  SceneObject& Add(const char* name, SceneObject* parent, float z, int order = 0, int layer = 0) {
    SceneObject& object = world.Make(name, parent);
    object.SetPosition({0, 0, z});
    object.MakeRect().SetSize({1, 1});
    Square& square = object.Add<Square>();
    square.sortingOrder = order;
    square.sortingLayer = layer;
    return object;
  }
  SceneObject& AddCanvas(const char* name, SceneObject* parent, int order = 0) {
    SceneObject& object = world.Make(name, parent);
    Canvas& canvas = object.Add<Canvas>();
    canvas.reference = {1000, 1000};
    canvas.sortingOrder = order;
    canvas.Fit();
    return object;
  }
  // Names from back to front.
  static std::vector<std::string> Order() {
    std::vector<std::string> names;
    for (const Scenery::Item& item : Scenery::Current().Collect()) names.push_back(item.graphic->Object().name);
    return names;
  }

  World world;
};

TEST_F(SceneryTest, OrdersByLayerThenOrderThenDepthThenPlaceInTheTree) {
  Add("near", nullptr, -1);
  Add("far", nullptr, 1);
  Add("first", nullptr, 0);
  Add("second", nullptr, 0);
  Add("raised", nullptr, 5, 1);
  Add("lower layer", nullptr, -5, 9, -1);
  EXPECT_THAT(Order(), ElementsAre("lower layer", "far", "first", "second", "near", "raised"));
}

// The steps between a board's blocks are far smaller than what a float can tell apart at the canvas's distance.
TEST_F(SceneryTest, TellsTinyStepsApartFarFromTheCamera) {
  SceneObject& canvas = AddCanvas("canvas", nullptr);
  canvas.SetPosition({0, 0, 100});
  for (const int step : {1, 3, 2, 0}) Add(std::to_string(step).c_str(), &canvas, static_cast<float>(step) * -0.00001f);
  EXPECT_THAT(Order(), ElementsAre("0", "1", "2", "3"));
  const std::vector<Ref<SceneObject>> under = Scenery::Current().At({500, 500});
  ASSERT_EQ(under.size(), 4u);
  EXPECT_EQ(under.front()->name, "3");
}

TEST_F(SceneryTest, WhatIsShrunkToNothingIsNotTouched) {
  Add("shrunk", nullptr, -1).SetScale(0);
  EXPECT_TRUE(Scenery::Current().At({500, 500}).empty());
}

TEST_F(SceneryTest, DrawsAPieceAsOneThing) {
  SceneObject& screen = world.Make("screen");
  screen.Add<SortingGroup>();
  Add("bar", &screen, -3000);
  SceneObject& popup = world.Make("popup");
  popup.SetPosition({0, 0, -1500});
  popup.Add<SortingGroup>();
  Add("panel", &popup, 0);
  EXPECT_THAT(Order(), ElementsAre("bar", "panel")) << "what is in a screen stays behind a popup, however near it is";
}

TEST_F(SceneryTest, LetsACanvasLeaveThePieceAroundIt) {
  SceneObject& screen = AddCanvas("screen", nullptr);
  SceneObject& inner = AddCanvas("inner", &screen, 5);
  Add("inner picture", &inner, 0);
  SceneObject& lifted = AddCanvas("lifted", &inner, 3);
  Add("lifted picture", &lifted, 0);
  Add("picture", &screen, 0, 4);
  SceneObject& popup = AddCanvas("popup", nullptr, 2);
  Add("popup picture", &popup, 0);
  SceneObject& overlay = AddCanvas("overlay", nullptr);
  overlay.Get<Canvas>()->kind = CanvasKind::Overlay;
  Add("overlay picture", &overlay, 0, -9);

  EXPECT_THAT(Order(), ElementsAre("picture", "inner picture", "lifted picture", "popup picture", "overlay picture"));
  lifted.Get<Canvas>()->overridesSorting = true;
  EXPECT_THAT(Order(), ElementsAre("picture", "inner picture", "popup picture", "lifted picture", "overlay picture"));
  inner.Get<Canvas>()->SetEnabled(false);
  EXPECT_THAT(Order(), ElementsAre("picture", "popup picture", "overlay picture"));
}

TEST_F(SceneryTest, FindsOnlyWhatIsSeenAndTakesHits) {
  SceneObject& canvas = AddCanvas("canvas", nullptr);
  SceneObject& window = world.Make("window", &canvas);
  window.MakeRect().SetSize({100, 100});
  window.Add<Crop>();
  SceneObject& wide = Add("wide", &window, 0);
  wide.GetRect().SetSize({400, 50});
  Add("deaf", &canvas, -1).takesHits = false;
  const auto at = [](float x) { return Scenery::Current().At({x, 500}).size(); };
  EXPECT_EQ(at(540), 1u);
  EXPECT_EQ(at(560), 0u) << "cut off by the window";
  canvas.Get<Canvas>()->takesHits = false;
  EXPECT_EQ(at(540), 0u);
}

}  // namespace
