/*
 * Watches the winning streak's popup move from one tile to the next. The helpers read its state
 * from its images: the lit tiles from sprite names, the arrow's place from its object. One popup
 * opens after a win and has to finish its walk before it closes, the next opens without one.
 */
#include "events/streak/WinningStreakPopup.h"

#include "engine/draw/Image.h"
#include "tests/SceneTest.h"

namespace {

class WinningStreakPopupTest : public SceneTest {
 protected:
  WinningStreakPopupTest() : SceneTest("OutgameV2") {}

  bool IsOpen() { return bool(Stack().GetUIBase("WinningStreakPopup")); }
  auto Images() { return Stack().GetUIBase("WinningStreakPopup")->Object().GetBelow<engine::Image>(); }
  // Gives 0 if there is no arrow, which neither expected place, 8 or 192, can be mistaken for.
  float Arrow() {
    for (const Ref<engine::Image>& image : Images())
      if (image->Object().name == "Arrow") return image->Object().Position().x;
    return 0;
  }
  // The numbers of the tiles that are lit.
  std::string Lit() {
    std::string lit;
    for (const Ref<engine::Image>& image : Images()) {
      const std::string& sprite = image->SpriteName();
      // "bg_streak" takes the places 0 to 8, one more character follows, and the number stands at
      // 10. The shortest name that passes, "bg_streakOn", has eleven characters, so at(10) is in
      // range.
      if (sprite.starts_with("bg_streak") && sprite.ends_with("On")) lit += sprite.at(10);
    }
    return lit;
  }
};

TEST_F(WinningStreakPopupTest, WalksToTheNewTileBeforeItCanBeClosed) {
  Ask(WinningStreakQuestion{.isCarrotClear = true, .carrotLevel = 3});
  // Early enough to catch the popup before the walk: with carrotLevel 3 just reached, it still
  // shows tile 2.
  Run(0.2);
  ASSERT_TRUE(IsOpen());
  EXPECT_EQ(Lit(), "2");
  EXPECT_FLOAT_EQ(Arrow(), 8);
  // Pressed during the walk, this must neither close the popup now nor do so when the walk is
  // over.
  Stack().OnEventBackKey();
  Run(2.5);
  ASSERT_TRUE(IsOpen());
  EXPECT_EQ(Lit(), "3");
  EXPECT_FLOAT_EQ(Arrow(), 192);
  Click("ConfirmButton");
  Run(1);
  ASSERT_FALSE(IsOpen());

  // Without a cleared level there is nothing to walk: tile 3 is lit at once and the back key
  // works.
  Ask(WinningStreakQuestion{.carrotLevel = 3});
  Run(1);
  EXPECT_EQ(Lit(), "3");
  Stack().OnEventBackKey();
  Run(1);
  EXPECT_FALSE(IsOpen());
}

}  // namespace
