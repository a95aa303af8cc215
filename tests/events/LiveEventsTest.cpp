/*
 * Drives the event shop and the treasure hunt through their own requests and checks the state that
 * each answer leaves in info. The first and third tests fetch that state from the town and must do
 * so before they buy, collect or open anything. The other two write into info directly, which lets
 * them try prices, pieces and times without a server.
 */
#include <gmock/gmock.h>

#include "tests/events/EventsGame.h"
#include "time/TimerTypeImpl.h"

namespace {

using GoodsType = EventShopInfo::GoodsType;
using LiveEventsTest = EventsGame;

TEST_F(LiveEventsTest, ChangesBearsForGoods) {
  int changes = 0;
  shop.OnShopInfoChanged.Add([&](const EventShopInfo&) { ++changes; });
  ASSERT_TRUE(Finish(shop.RequestGetEventShopState()));
  EXPECT_EQ(shop.info.eventCoin, 40);
  EXPECT_EQ(shop.info.eventEndTime, engine::Date(2026, 8, 17).UnixMilliseconds());
  // What is still missing is the price of the goods not yet bought less the coins in hand: 155 -
  // 40 = 115. With everything bought and 23 coins left, the same sum gives -23 further down.
  EXPECT_EQ(shop.GetRemainCoins(), 115);

  const auto bought = Finish(shop.RequestBuyGoods(1));
  EXPECT_TRUE(bought.isSuccess && bought.type == GoodsType::InfiniteBomb && bought.count == 30);
  EXPECT_FALSE(Finish(shop.RequestBuyGoods(1)).isSuccess);
  EXPECT_EQ(shop.info.eventCoin, 20);
  EXPECT_TRUE(shop.info.goods.at(1).isBought);

  EXPECT_TRUE(Finish(shop.RequestGetEventCoin(3)));
  EXPECT_EQ(shop.CurrCollectCoinCount, 3);
  EXPECT_FALSE(Finish(shop.RequestGetReward()).isSuccess);
  EXPECT_TRUE(Finish(shop.RequestGetAllGoodsByIAP()));
  EXPECT_EQ(shop.GetRemainCoins(), -23);
  EXPECT_TRUE(Finish(shop.RequestGetReward()).isSuccess);
  EXPECT_TRUE(shop.info.isRewarded);
  // Seven requests have been made by now, two of them refused, and the listener has run seven
  // times. The failed request below must leave this number alone.
  EXPECT_EQ(changes, 7);

  town.MakeTrouble("shop", town::Trouble("half"));
  EXPECT_FALSE(Finish(shop.RequestGetEventCoin(3)));
  EXPECT_EQ(shop.info.eventCoin, 23);
  EXPECT_EQ(changes, 7);
}

TEST_F(LiveEventsTest, CountsTheGoodsThatAreShown) {
  shop.info.goods.assign(8, {.cost = 10});
  for (std::size_t i = 0; i < 6; ++i) shop.info.goods[i].isBought = true;
  // The goods at index 6 and 7 are unbought and would cost 20 together, so the 0 shows that they
  // are left out of the sum.
  EXPECT_EQ(shop.GetRemainCoins(), 0);
}

TEST_F(LiveEventsTest, FindsPiecesOfTheMap) {
  EXPECT_FALSE(hunt.NeedToShowBanner());
  ASSERT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  EXPECT_TRUE(hunt.NeedToShowBanner());
  constexpr double clockError = 2000;  // until the town's clock is heard on a busy machine
  EXPECT_NEAR(TimerManager::Instance().GetEndTime(TimerTypeImpl::TreasureHuntEnd).UnixMilliseconds(),
              hunt.info.eventEndTime, clockError);
  EXPECT_EQ(hunt.GetCollectedPieceCount(), 3);
  EXPECT_EQ(hunt.GetCurrentPieceCount(), 4);
  EXPECT_FALSE(hunt.IsTreasureBoxOpenTime());

  // Piece 0 brings a box with it: the time to open one begins when the piece has come and ends
  // when its reward has been fetched.
  ASSERT_TRUE(Finish(hunt.RequestGetTreasureMapPiece(0)));
  EXPECT_EQ(hunt.info.pieceList.at(0).opened, 0);
  EXPECT_TRUE(hunt.IsTreasureBoxOpenTime());
  ASSERT_TRUE(Finish(hunt.RequestGetTreasureBoxReward(0)));
  EXPECT_FALSE(hunt.IsTreasureBoxOpenTime());
  EXPECT_FALSE(Finish(hunt.RequestGetTreasureBoxReward(8)));  // it is hidden
}

// From the map to what the lobby shows: during the event, and after it.
TEST_F(LiveEventsTest, ShowsTheHuntAsLongAsThereIsSomethingToDo) {
  struct Case {
    int shown;
    bool isBoxLeft;
    int endsIn, nextIn;  // hours
    bool hasBanner, hasRow;
  };
  const std::int64_t now = noon.UnixMilliseconds(), hour = 3'600'000;
  // While the event runs, the row stays and the banner needs a missing piece or an unopened box.
  // After the end the banner goes, and the row stays only for a box that can be opened, until the
  // next event starts.
  for (const auto& [shown, isBoxLeft, endsIn, nextIn, hasBanner, hasRow] :
       {Case{9, false, 1, 2, false, true}, Case{9, true, 1, 2, true, true}, Case{8, false, 1, 2, true, true},
        Case{9, true, -1, 2, false, true}, Case{9, true, -2, -1, false, false}, Case{8, true, -1, 2, false, false}}) {
    // The whole list is replaced in each turn, so no shown piece or box is left over from the case
    // before.
    hunt.info.pieceList.assign(9, {.opened = -1});
    for (int i = 0; i < shown; ++i) hunt.info.pieceList[static_cast<std::size_t>(i)].opened = 1;
    // The box lies in the last piece, which 8 shown pieces leave hidden. That is why the last case
    // has a box and still no row.
    if (isBoxLeft) hunt.info.pieceList.back().treasureBox = TreasureBoxType::SmallBox;
    hunt.info.eventEndTime = now + endsIn * hour;
    hunt.info.nextEventStartTime = now + nextIn * hour;
    EXPECT_EQ(hunt.NeedToShowBanner(), hasBanner) << shown << " " << endsIn;
    EXPECT_EQ(hunt.NeedToShowEventsListItem(), hasRow) << shown << " " << endsIn;
  }
  Root::Data().levelData[34].record().isClear = false;
  EXPECT_FALSE(hunt.NeedToShowEventsListItem());
}

}  // namespace
