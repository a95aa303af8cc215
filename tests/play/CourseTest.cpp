/*
 * Plays levels under special courses and proves that they neither read nor change the player's
 * profile. The player is kept in a real folder, so a test can compare the stored bytes before and
 * after. For the measured course, ten taps are played twice from the same seed, first as a new
 * player and then with a rich profile, and the boards are compared as text.
 */
#include "session/Course.h"

#include <fmt/format.h>

#include <fstream>

#include "events/shop/service/EventFinds.h"
#include "events/shop/service/EventShopManager.h"
#include "play/IngameMain.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "tests/SceneTest.h"
#include "time/ServerTime.h"

namespace {

// A base rather than a member, and named before SceneTest: the folder must exist when SceneTest
// receives its path, and must outlive it.
struct StoredPlayer {
  const TemporaryFolder store;
};

class CourseTest : StoredPlayer, public SceneTest {
 protected:
  CourseTest() : SceneTest("IngameV2", store / "player") {}

  // All that is kept of the player, as it lies on the disk.
  std::string Stored() {
    Run(0.1);
    std::string all;
    // Recent writes may still lie in the log beside the database, so both files are compared.
    for (const char* file : {"player", "player-wal"})
      all.append(std::istreambuf_iterator(std::ifstream(store / file).rdbuf()), {});
    return all;
  }
  IngameMain& Screen() { return *Stack().GetUIBase("IngameMain")->Object().Get<IngameMain>(); }
  PuzzleCtrl& Level() { return *world.FindFirst<PuzzleCtrl>(); }

  // Ten taps with the same chance, one of them with a booster; gives what the board shows after each.
  std::string PlayMeasured(int stage) {
    EXPECT_TRUE(ChooseLevel(stage));
    // Seeded after the level is chosen and before the agent starts, so that two calls draw the
    // same numbers from here on.
    world.random.Seed(7);
    Screen().StartAgent(30);
    Run(2);
    std::string boards;
    for (int tap = 0; tap < 10; ++tap) {
      if (tap == 5) Click("Hammer");
      BlockGrid& grid = *Level().grid;
      // Takes the first ordinary block in cell order that has a partner. Equal boards thus get
      // equal taps, and one difference in the chances spreads into the text.
      for (const Point cell : grid.Blocks().Cells())
        if (const Ref<BlockHandler>& block = grid.Blocks()[cell];
            block && block->info.Is(BlockType::NORMAL) && grid.GetNormalMatchBlock(block).size() > 1) {
          Level().TouchDownBlock(block);
          break;
        }
      Run(3);
      for (const Point cell : grid.Blocks().Cells())
        if (const Ref<BlockHandler>& block = grid.Blocks()[cell])
          boards += fmt::format("{}.{}.{} ", block->info.blockType, block->info.detailType, block->info.blockColor);
      boards += fmt::format("left {}\n", Level().touchLimit);
    }
    return boards;
  }
};

TEST_F(CourseTest, AMeasuredLevelIsPlayedAsByANewPlayerAndLeavesTheProfileAlone) {
  constexpr int stage = 40;
  Ask(IngameEnterParams{.course = Course::Measured()});
  Run(1);
  const std::string ofNewPlayer = PlayMeasured(stage);

  // From here the profile is anything but new: levels won, failures, a carrot level, and a shop
  // that wants bears.
  for (int won = 0; won < stage; ++won) Record(won).isClear = true;
  Record(stage).failCount = 5;
  Root::Data().gamedata.record().carrotLevel = 3;
  Root::Data().gamedata.record().isLastLevelPlay = true;
  EventShopInfo& shop = EventShopManager::Instance().info;
  shop.goods = {{.cost = 100}};
  shop.eventEndTime = ServerTime::Now().UnixMilliseconds() + 1'000'000;
  // Without this check the comparison could pass merely because the shop wanted nothing.
  ASSERT_GT(EventFinds::WantedBears(), 0);
  const std::string before = Stored();
  // Compared inside EXPECT_TRUE, so a failure does not print the whole boards or the bytes of the
  // files.
  EXPECT_TRUE(PlayMeasured(stage) == ofNewPlayer);
  EXPECT_TRUE(Stored() == before);
}

TEST_F(CourseTest, ATrialBeginsAtOnceAndLeadsBack) {
  int left = 0;
  ASSERT_TRUE(ChooseLevel(0));
  Ask(IngameEnterParams{.course = Course::Trial([&left](bool) { ++left; })});
  Run(0.3);
  const std::string before = Stored();
  EXPECT_EQ(Top(), "IngameMain");
  EXPECT_FALSE(Level().IsTouchBlocker()) << "no ribbon holds it";
  // A win, a loss and the back key each call the callback once, hence three. The screen stays, as
  // leading away is left to the callback.
  PuzzleCtrlEventHandler::Current().onPuzzleClear({5000, 3, 9}, 9);
  PuzzleCtrlEventHandler::Current().onPuzzleFail(GameOver::TOUCHLIMIT);
  Stack().OnEventBackKey();
  Run(1);
  EXPECT_EQ(left, 3);
  EXPECT_EQ(Top(), "IngameMain");
  EXPECT_TRUE(Stored() == before);
}

}  // namespace
