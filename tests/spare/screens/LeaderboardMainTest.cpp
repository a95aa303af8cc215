/*
 * Checks that dragging shows and hides the leaderboard's page, and that a panel makes room for
 * part of the notch.
 */
#include "spare/screens/LeaderboardMain.h"

#include "spare/screens/MinMaxSafeArea.h"
#include "spare/screens/SpareClasses.h"
#include "tests/TownLobby.h"

namespace {

class LeaderboardMainTest : public TownLobby {
 protected:
  LeaderboardMainTest() : TownLobby(30) {}
};

TEST_F(LeaderboardMainTest, TheBoardWorksOnAPage) {
  RegisterSpare();
  const Ref<SceneObject> object = engine::Templates::Make("LeaderboardMain", SceneUIManager::Instance()->MainNode());
  const Ref<LeaderboardMain> page = object->Get<LeaderboardMain>();
  // The second round proves that a page once hidden comes back with its place filled in.
  for (int visit = 0; visit < 2; ++visit) {
    page->OnDrag(0, 720);
    Pass(2);
    EXPECT_EQ(TextIn("World", "Place")->GetText(), "1000+");
    EXPECT_TRUE(object->Find("Page")->IsActive());
    page->OnDrag(5000, 720);
    EXPECT_FALSE(object->Find("Page")->IsActive());
  }
}

TEST(MinMaxSafeArea, GivesWayToAPartOfTheNotch) {
  World world;
  engine::DeviceFacts& facts = engine::Device::Current().facts;
  const engine::DeviceFacts before = facts;
  facts.screenSize = {1000, 2000};
  facts.safeArea = {30, 50, 940, 1850};
  SceneObject& panel = world.Make("Panel");
  panel.MakeRect();
  // The anchors span the whole parent, so the offsets are distances from its edges, and negative
  // ones at the top right point inwards.
  panel.GetRect().SetAnchors({0, 0}, {1, 1});
  panel.GetRect().SetOffsets({5, 5}, {-5, -5});
  panel.Add<MinMaxSafeArea>();
  // The offsets were worked out before this line, so the facts can go back before the checks.
  facts = before;
  // The safe area leaves 50 free below and 2000 - 1900 = 100 above. The panel gives way by two
  // fifths of that, 5 + 20 = 25 and -5 - 40 = -45, while the 30 at either side change nothing.
  EXPECT_EQ(panel.GetRect().OffsetMin(), (Vec2{5, 25}));
  EXPECT_EQ(panel.GetRect().OffsetMax(), (Vec2{-5, -45}));
}

}  // namespace
