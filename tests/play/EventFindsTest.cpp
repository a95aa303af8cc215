#include "play/EventFinds.h"

#include <gtest/gtest.h>

#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "events/service/EventShopManager.h"
#include "events/service/TreasureHuntManager.h"
#include "puzzle/level/Root.h"
#include "rewards/TimerDatasource.h"
#include "tests/town/TownGame.h"

namespace {

class EventFindsTest : public TownGame {
 protected:
  EventFindsTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    Root::SetStaticInstance(std::make_unique<Data::Root>());
    Root::Data().levelData.resize(50);
    Root::SetKeys(Root::Data());
    for (std::size_t i = 0; i < 35; ++i) Root::Data().levelData[i].record().isClear = true;
    TimerManager::Instance().Initialize(std::make_shared<TimerDatasource>());
    VantorHelper::Init();
  }

  EventFinds& finds = EventFinds::Instance();
  EventShopManager& shop = EventShopManager::Instance();
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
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
  EXPECT_EQ(EventFinds::WantedBears(), wanted - 3) << "they are found all the same";
  town.MakeTrouble("shop", town::Trouble());
  finds.KeepBears(2);
  finds.KeepBears(1);
  Run(10);
  EXPECT_EQ(shop.info.eventCoin, owned + 6);
  EXPECT_EQ(EventFinds::WantedBears(), wanted - 6);
}

TEST_F(EventFindsTest, TheMapUnfoldsToItsCentre) {
  EXPECT_FALSE(finds.KeepMapPiece()) << "there is no map";
  ASSERT_TRUE(Finish(hunt.RequestGetTreasureHuntState()));
  int found = hunt.GetCurrentPieceCount();
  for (; found < 9; ++found) {
    EXPECT_EQ(hunt.info.pieceList.at(4).IsFound(), false) << found;
    ASSERT_TRUE(finds.KeepMapPiece());
    Run(10);
    ASSERT_EQ(hunt.GetCurrentPieceCount(), found + 1);
    EXPECT_TRUE(hunt.getPiece);
  }
  EXPECT_FALSE(finds.KeepMapPiece());
}

}  // namespace
