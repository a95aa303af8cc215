/*
 * Changes the window's size and safe area and checks the anchors that SafeArea gives its panel, as
 * fractions of the screen.
 */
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
    // Sent last, since the listeners read the facts set above.
    engine::Device::Current().screenChanged();
  };
  resize({1536, 2048}, {0, 0, 1536, 2048});
  SceneObject& panel = world.Make("panel");
  const engine::Rect& rect = panel.MakeRect();
  // Added after the first resize, so it has to fit the panel without waiting for a signal.
  auto& area = panel.Add<SafeArea>();
  EXPECT_EQ(rect.AnchorMin(), Vec2(0, 0));
  EXPECT_EQ(rect.AnchorMax(), Vec2(1, 1));
  resize({2048, 2048}, {0, 0, 2048, 2048});
  // The width stops at 3/4 of the height: 2048 * 0.75 = 1536. The 512 left over are shared by both
  // sides, and 256 / 2048 = 0.125.
  EXPECT_EQ(rect.AnchorMin(), Vec2(0.125f, 0));
  EXPECT_EQ(rect.AnchorMax(), Vec2(0.875f, 1));
  resize({1000, 2000}, {0, 100, 1000, 1800});
  // The safe box starts at 100 and is 1800 high, which gives 100 / 2000 = 0.05 and 1900 / 2000 =
  // 0.95.
  EXPECT_EQ(rect.AnchorMin(), Vec2(0, 0.05f));
  EXPECT_EQ(rect.AnchorMax(), Vec2(1, 0.95f));

  area.topRatioOffset = 0.02f;
  area.bottomRatioOffset = -0.03f;
  for (const char* system : {"iOS 17", "Linux"}) {
    facts.system = system;
    resize({1000, 2000}, {0, 100, 1000, 1800});
    const bool isPhone = system != std::string("Linux");
    // On iOS the offsets are added: 0.05 - 0.03 = 0.02 below and 0.95 + 0.02 = 0.97 above. On
    // Linux they are ignored.
    EXPECT_FLOAT_EQ(rect.AnchorMin().y, isPhone ? 0.02f : 0.05f);
    EXPECT_FLOAT_EQ(rect.AnchorMax().y, isPhone ? 0.97f : 0.95f);
    resize({1000, 2000}, {0, 0, 1000, 2000});
    // With nothing to avoid, the offset is left out too; it would push the edge to -0.03, off the
    // screen.
    EXPECT_FLOAT_EQ(rect.AnchorMin().y, 0) << "without a notch";
  }
}
