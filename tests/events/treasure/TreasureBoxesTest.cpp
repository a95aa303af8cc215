/*
 * Opens boxes on a complete treasure map and checks that each test's box is paid once, whatever
 * happens to the server's answer. Open goes through TreasureBoxes, which pays the wallet; calling
 * hunt.RequestGetTreasureBoxReward directly claims a box past it, as another device would. A claim
 * whose answer was lost is settled later, by a request for the hunt's state, so several tests
 * compare the coins before and after such a request.
 */
#include "events/treasure/TreasureBoxes.h"

#include <gmock/gmock.h>

#include "account/Backend.h"
#include "account/VantorState.h"
#include "events/treasure/TreasureHunt.h"
#include "tests/events/EventsGame.h"
#include "wallet/Items.h"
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
    // Has to be told before the first state request, from which the hunt learns its nine pieces, 0
    // to 8.
    town.Tell("hunt", "map", "sssssssss");
    TreasureBoxes::Start();
    EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  }
  Goods Open(int piece) { return Finish(TreasureBoxes::Open(piece)); }
};

TEST_F(TreasureBoxesTest, PaysEachBoxOnce) {
  EXPECT_THAT(Open(8), ElementsAre(Pair(Item::UnlimitedLives, 30))) << "the first small one, whichever it is";
  // Small boxes go by the order of opening: the first gives lives and the second bombs, whatever
  // their piece numbers are.
  EXPECT_THAT(Open(0), ElementsAre(Pair(Item::UnlimitedBombs, 30)));
  const int coins = Wallet::GetItemCount(Item::Coins);
  EXPECT_THAT(Open(4),
              ElementsAre(Pair(Item::Coins, 175), Pair(StartsWith("item_"), 3), Pair(StartsWith("booster_"), 3)));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 175);
  // A fresh state shows the boxes as opened; it must not pay the 175 coins a second time.
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 175);
}

TEST_F(TreasureBoxesTest, ABoxWhoseAnswerWasLostIsPaidWithTheNextOne) {
  const int coins = Wallet::GetItemCount(Item::Coins);
  town.MakeTrouble("hunt/getTreasureBoxReward", town::Trouble("half"));
  EXPECT_THAT(Open(4), IsEmpty());
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins) << "the server may never have heard of it";

  town.MakeTrouble("hunt/getTreasureBoxReward", town::Trouble());
  // Piece 4 was asked for before, though its answer was lost, so piece 0 counts as the second box
  // and brings bombs instead of lives.
  EXPECT_THAT(Open(0), ElementsAre(Pair(Item::UnlimitedBombs, 30))) << "it is not the first that was asked for";
  // The coins must be there after two visits, but only once: 175 more, not 350.
  for (int visit = 0; visit < 2; ++visit) EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 175);
}

TEST_F(TreasureBoxesTest, ABoxThatAnotherDeviceHasOpenedIsEmpty) {
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureBoxReward(8)));
  // Puts back the outdated view, so that Open really asks the server instead of stopping at its
  // own flag. The refusal brings no goods but corrects the flag.
  hunt.info.pieceList[8].isRewarded = false;  // as this device saw it last
  EXPECT_THAT(Open(8), IsEmpty());
  EXPECT_TRUE(hunt.info.pieceList[8].isRewarded);
}

TEST_F(TreasureBoxesTest, OfTwoDevicesThatOpenABoxAtOnceOneIsPaid) {
  const int coins = Wallet::GetItemCount(Item::Coins);
  // Held as a task and not passed to Finish, which would complete it before the other claim could
  // come in between.
  const Task<Goods> here = TreasureBoxes::Open(4);  // asks for the map first
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureBoxReward(4)));
  hunt.info.pieceList[4].isRewarded = false;  // this device has not heard of the other
  Run(1);
  EXPECT_TRUE(here.IsDone());
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins);
}

TEST_F(TreasureBoxesTest, PaysWhatAnEarlierVersionHasAskedFor) {
  const int coins = Wallet::GetItemCount(Item::Coins);
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureBoxReward(4)));
  // Piece 4 was claimed above without being paid. This note in the older form is read by the Start
  // that follows, and the next state request pays its 175 coins.
  engine::Preferences::SetText("TreasureHunt_Boxes",
                               R"([{"season":")" + hunt.info.seasonUId +
                                   R"(","piece":4,"kind":"Treasure","goods":{"lumicoin":175,"item_drill":3}}])");
  TreasureBoxes::Start();
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 175);
}

TEST_F(TreasureBoxesTest, ASilentServerHoldsNobodyUp) {
  town.MakeTrouble("hunt", town::Trouble("silence"));
  const Task<Goods> opening = TreasureBoxes::Open(4);
  // Opening has to give up by itself within these six seconds, although no answer comes.
  Run(6);
  EXPECT_TRUE(opening.IsDone());

  const int coins = Wallet::GetItemCount(Item::Coins);
  Run(30);
  town.MakeTrouble("hunt", town::Trouble());
  // A week later the server has a new map. The claim that was noted for the old one must outlive
  // the change.
  town.SetTime(town.Now().AddDays(7));
  EXPECT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 175) << "the old map is gone, but its box was the player's";
}

// The answer to the player before him is none for him.
TEST_F(TreasureBoxesTest, WhoeverSignsInHearsOfHisOwnHunt) {
  const auto made = Finish(vantor::Backend::CreateId());
  hunt.info = {};
  TreasureHunt event;
  // Asks on behalf of the old player. The account changes right after, so an answer to this
  // request may arrive when the new player is already signed in.
  event.OnVisit();
  // Id, password and token are all replaced before the change is announced, so that whoever reacts
  // to it already finds the new account.
  vantor::VantorState::Current().SetInfo({made->userId, made->password});
  vantor::VantorState::Current().accessToken = made->accessToken;
  VantorHelper::OnAccountChanged()();
  WaitFor([&] { return hunt.info.HasData(); });
}

}  // namespace
