/*
 * Checks how finds made in play reach the event shop and the treasure hunt. A test first fetches
 * the state of its event, as nothing can be found before that, then keeps finds and lets time run
 * until the server has answered.
 */
#include "play/EventFinds.h"

#include "tests/events/service/EventsGame.h"

namespace {

class EventFindsTest : public EventsGame {
 protected:
  EventFinds& finds = EventFinds::Instance();
};

TEST_F(EventFindsTest, BearsComeWhileTheShopTakesSomeAndWaitForItsAnswer) {
  EXPECT_TRUE(EventFinds::WithBears({}).spawnInfo.empty()) << "nobody knows of a shop";
  ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
  EXPECT_EQ(EventFinds::WithBears({}).spawnInfo.size(), 1);
  const int owned = shop.info.eventCoin, wanted = EventFinds::WantedBears();

  town.MakeTrouble("shop", town::Trouble("503:20"));
  finds.KeepBears(3);
  Run(30);
  EXPECT_EQ(shop.info.eventCoin, owned);
  // What waits for an answer already counts against the wish, though no coin has arrived.
  EXPECT_EQ(EventFinds::WantedBears(), wanted - 3) << "they are found all the same";
  town.MakeTrouble("shop", town::Trouble());
  finds.KeepBears(2);
  finds.KeepBears(1);
  Run(10);
  // The three bears kept during the trouble come with the later ones: 3 + 2 + 1 = 6.
  EXPECT_EQ(shop.info.eventCoin, owned + 6);
  EXPECT_EQ(EventFinds::WantedBears(), wanted - 6);
}

TEST_F(EventFindsTest, TheMapUnfoldsToItsCentre) {
  EXPECT_FALSE(finds.KeepMapPiece()) << "there is no map";
  ASSERT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  int found = hunt.GetCurrentPieceCount();
  for (; found < 9; ++found) {
    // Index 4 is the middle of nine pieces, and it must stay hidden until the other eight are
    // found.
    EXPECT_EQ(hunt.info.pieceList.at(4).IsFound(), false) << found;
    ASSERT_TRUE(finds.KeepMapPiece());
    Run(10);
    ASSERT_EQ(hunt.GetCurrentPieceCount(), found + 1);
    EXPECT_TRUE(hunt.getPiece);
  }
  EXPECT_FALSE(finds.KeepMapPiece());
}

}  // namespace
