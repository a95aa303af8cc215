/*
 * Plays the helpers that move, shake, blink and fade a scene object in a world stepped by hand,
 * and looks at the state they leave behind. Moves must end exactly at their target, and a fade
 * that replaces another must silence the earlier one. Two short tests cover moving a pivot and
 * cutting a text.
 */
#include "spare/widgets/SceneObjectExt2.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Image.h"
#include "spare/widgets/UIExtension.h"

using namespace SceneObjectExt2;

namespace {

class SceneObjectExt2Test : public testing::Test {
 protected:
  void Run(double seconds) {
    for (double time = 0; time < seconds - 1e-6; time += 0.05) world.Step(0.05);
  }

  World world;
  Ref<SceneObject> object = &world.Make("lamp");
};

TEST_F(SceneObjectExt2Test, MovesEndWhereTheyShould) {
  object->SetPosition({1, 2, 3});
  object->SetScale(0);
  Popup(object, 0.2f);
  Slide(object, {1, 0, 0}, 0.5f);  // the pop is at its end at once
  EXPECT_EQ(object->Scale(), (Vec3{1, 1, 1}));
  Run(0.6);
  SlideYAbs(object, 7, 0.5f);
  Run(0.6);
  // Slide adds to the position, 1 + 1 = 2, whereas SlideYAbs sets y to 7 itself.
  EXPECT_EQ(object->Position(), (Vec3{2, 7, 3}));
  Bounce(object, 2, 2);
  ShakeRot(object, 0.3f, 20);
  PopRotate(object);
  Run(2);
  EXPECT_EQ(object->Position(), (Vec3{2, 7, 3}));
  // The remainder drops whole turns, so an angle of 360 passes like 0.
  EXPECT_NEAR(std::remainder(object->Rotation().z, 360), 0, 1e-3);
  EXPECT_EQ(object->Scale(), (Vec3{1, 1, 1}));
}

TEST_F(SceneObjectExt2Test, FadesTakeEachOthersPlace) {
  EXPECT_FALSE(FadeOut(object).IsPlaying());  // nothing to be seen
  engine::Image& picture = object->Add<engine::Image>();
  int hidden = 0;
  FadeOut(object, 0.5f, true, [&] { ++hidden; });
  Run(0.2);
  // This comes 0.2 s into a fade of 0.5 s, which from then on may neither hide the object nor call
  // back.
  FadeIn(object, 0.5f);
  Run(1);
  EXPECT_TRUE(object->IsActive());
  EXPECT_EQ(picture.color.a, 1);
  EXPECT_EQ(hidden, 0);

  world.Make("flame", &*object).Add<engine::Image>();
  FadeOutRecursively(object, 0.3f, false, [&] { ++hidden; });
  Run(0.5);
  EXPECT_EQ(hidden, 1);
  EXPECT_FALSE(picture.IsEnabled());
  EXPECT_TRUE(object->IsActive());

  Blink2(object, 3);
  int peaks = 0;
  // The vector only supplies 40 rounds, 2 s in all; its zeros are overwritten. A peak counts where
  // the alpha falls right after it rose.
  for (float before = 0, rising = 1; float now : std::vector<float>(40)) {
    world.Step(0.05);
    now = picture.color.a;
    peaks += rising > 0 && now < before;
    rising = now - before;
    before = now;
  }
  EXPECT_EQ(peaks, 3);
  EXPECT_EQ(picture.color.a, 0);
  Blink(object, 2);
  Run(0.3);
  EXPECT_TRUE(StopBlink(object));
  Run(0.3);
  EXPECT_EQ(picture.color, Color());
}

TEST(UIExtension, KeepsThePlaceWhenThePivotMoves) {
  World world;
  SceneObject& panel = world.Make("panel");
  panel.MakeRect().SetSize({100, 40});
  UIExtension::SetPivotWithoutChangingPosition(&panel, {0, 0});
  // The pivot goes from the centre to the corner, half of 100 by 40 away.
  EXPECT_EQ(panel.Position(), (Vec3{-50, -20, 0}));
  EXPECT_EQ(panel.GetRect().Pivot(), (Vec2{0, 0}));
}

TEST(StringExtensions, CutsLongTexts) {
  // The limit includes the three dots: 5 characters + 3 = 8. The dots stay whole even where the
  // limit is 2.
  EXPECT_EQ(StringExtensions::Truncate("0123456789", 8), "01234...");
  EXPECT_EQ(StringExtensions::Truncate("0123456789", 10), "0123456789");
  EXPECT_EQ(StringExtensions::Truncate("0123456789", 2), "...");
}

}  // namespace
