/*
 * Wins levels through OnLevelWon and reads back what each win found: bears that become coins of
 * the event shop, or pieces of the treasure map. The fixture starts EventFinds and MapFinds, yet
 * bears and pieces turn up only after the state of the shop or of the hunt has been fetched.
 */
#include "events/shop/service/EventFinds.h"
#include "events/treasure/service/MapFinds.h"

#include "tests/events/EventsGame.h"

namespace {

class EventFindsTest : public EventsGame {
 protected:
  EventFindsTest() {
    EventFinds::Start();
    MapFinds::Start();
  }

  // Gives what it has found.
  static std::vector<Find> Win(int newStars, int bears) {
    LevelWon won{.star = newStars, .bears = bears};
    OnLevelWon()(won);
    return won.finds;
  }
};

TEST_F(EventFindsTest, BearsComeWhileTheShopTakesSomeAndWaitForItsAnswer) {
  EXPECT_TRUE(EventFinds::WithBears({}).spawnInfo.empty()) << "nobody knows of a shop";
  ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
  EXPECT_EQ(EventFinds::WithBears({}).spawnInfo.size(), 1);
  EXPECT_EQ(EventFinds::WithBears(EventFinds::WithBears({})).spawnInfo.size(), 1) << "one rule is enough";
  const int owned = shop.info.eventCoin, wanted = EventFinds::WantedBears();

  town.MakeTrouble("shop", town::Trouble("503:20"));
  EXPECT_EQ(Win(0, 3).at(0).count, 3);
  Run(30);
  EXPECT_EQ(shop.info.eventCoin, owned);
  EXPECT_EQ(EventFinds::WantedBears(), wanted - 3) << "they are found all the same";
  town.MakeTrouble("shop", town::Trouble());
  Win(0, 2);
  Win(0, 1);
  Run(10);
  // The 3 bears won during the trouble arrive together with the later 2 and 1: 3 + 2 + 1 makes 6,
  // with none lost and none paid twice.
  EXPECT_EQ(shop.info.eventCoin, owned + 6);
  EXPECT_EQ(EventFinds::WantedBears(), wanted - 6);
}

TEST_F(EventFindsTest, TheMapUnfoldsToItsCentre) {
  EXPECT_TRUE(Win(1, 0).empty()) << "there is no map";
  ASSERT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  int found = hunt.GetCurrentPieceCount();
  for (; found < 9; ++found) {
    // Index 4 is the middle of nine pieces, so it must still be hidden when eight are found; the
    // last turn of the loop finds it.
    EXPECT_EQ(hunt.info.pieceList.at(4).IsFound(), false) << found;
    EXPECT_TRUE(Win(0, 0).empty()) << "only new stars find a piece";
    ASSERT_EQ(Win(1, 0).size(), 1);
    Run(10);
    ASSERT_EQ(hunt.GetCurrentPieceCount(), found + 1);
    EXPECT_TRUE(hunt.getPiece);
  }
  EXPECT_TRUE(Win(1, 0).empty());
}

}  // namespace
