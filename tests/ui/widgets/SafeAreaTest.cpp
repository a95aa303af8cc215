#include "ui/widgets/SafeArea.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"

// What can be pressed stays within thumbs' reach, at each size that the window gets.
TEST(SafeAreaTest, IsNeverWiderThanATablet) {
  engine::World world;
  engine::DeviceFacts& facts = engine::Device::Current().facts;
  const auto resize = [&](Vec2 screen, const engine::Box& safe) {
    facts.screenSize = screen;
    facts.safeArea = safe;
    engine::Device::Current().screenChanged();
  };
  resize({1536, 2048}, {0, 0, 1536, 2048});
  SceneObject& panel = world.Make("panel");
  const engine::Rect& rect = panel.MakeRect();
  panel.Add<SafeArea>();
  EXPECT_EQ(rect.AnchorMin(), Vec2(0, 0));
  EXPECT_EQ(rect.AnchorMax(), Vec2(1, 1));
  resize({2048, 2048}, {0, 0, 2048, 2048});
  EXPECT_EQ(rect.AnchorMin(), Vec2(0.125f, 0));
  EXPECT_EQ(rect.AnchorMax(), Vec2(0.875f, 1));
  resize({1000, 2000}, {0, 100, 1000, 1800});
  EXPECT_EQ(rect.AnchorMin(), Vec2(0, 0.05f));
  EXPECT_EQ(rect.AnchorMax(), Vec2(1, 0.95f));
}
