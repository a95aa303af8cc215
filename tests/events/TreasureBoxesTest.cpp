/*
 * Opens boxes of the treasure map and compares the goods that Open returns with what reaches the
 * wallet. The two can differ: when an answer is lost, Open returns nothing, and the payment comes
 * later with another request to the hunt. The tests therefore read the coins beforehand and check
 * that each box is paid exactly once.
 */
#include "events/TreasureBoxes.h"

#include <gmock/gmock.h>

#include "tests/events/service/EventsGame.h"
#include "wallet/Wallet.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::StartsWith;

// A player before a map with all its pieces.
class TreasureBoxesTest : public EventsGame {
 protected:
  TreasureBoxesTest() {
    // The map has to be told to the town before the state is requested below, because that answer
    // is what the tests play with.
    town.Tell("hunt", "map", "sssssssss");
    TreasureBoxes::Start();
    EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  }
  Goods Open(int piece) { return Finish(TreasureBoxes::Instance().Open(piece)); }
};

TEST_F(TreasureBoxesTest, PaysEachBoxOnce) {
  EXPECT_THAT(Open(8), ElementsAre(Pair("infinity_heart", 30))) << "the first small one, whichever it is";
  // The goods follow the order of opening and not the piece: 8 was opened first and gave the
  // heart, so 0 gives what the second small box holds.
  EXPECT_THAT(Open(0), ElementsAre(Pair("infinity_booster_bomb", 30)));
  const int coins = Wallet::GetItemCount("lumicoin");
  EXPECT_THAT(Open(4),
              ElementsAre(Pair("lumicoin", 175), Pair(StartsWith("item_"), 3), Pair(StartsWith("booster_"), 3)));
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 175);
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 175);
}

TEST_F(TreasureBoxesTest, ABoxWhoseAnswerWasLostIsPaidWithTheNextOne) {
  const int coins = Wallet::GetItemCount("lumicoin");
  town.MakeTrouble("hunt", town::Trouble("half"));
  EXPECT_THAT(Open(4), IsEmpty());
  EXPECT_THAT(Open(8), IsEmpty());
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins) << "the server may never have heard of it";

  town.MakeTrouble("hunt", town::Trouble());
  EXPECT_THAT(Open(0), ElementsAre(Pair("infinity_booster_bomb", 30))) << "the first small one is taken";
  // The second visit shows that the box at 4, once paid, is not paid again.
  for (int visit = 0; visit < 2; ++visit) EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 175);
}

TEST_F(TreasureBoxesTest, ASilentServerHoldsNobodyUp) {
  town.MakeTrouble("hunt", town::Trouble("silence"));
  const Task<Goods> opening = TreasureBoxes::Instance().Open(4);
  // Sixty steps of 0.1 make 6 seconds, in which the task must end although no answer ever comes.
  for (int frame = 0; frame < 60; ++frame) world.Step(0.1);
  EXPECT_TRUE(opening.IsDone());

  const int coins = Wallet::GetItemCount("lumicoin");
  town.MakeTrouble("hunt", town::Trouble());
  town.SetTime(town.Now().AddDays(7));
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), coins + 175) << "the old map is gone, but its box was the player's";
}

}  // namespace
