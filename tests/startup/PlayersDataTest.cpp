/*
 * Checks what happens to the player's data outside of normal play: goods that turn into timers,
 * badges that follow the wallet, and progress that is restored from outside. The tests change the
 * wallet or the records directly and then look at the timers, badges and levels that have to agree
 * with them.
 */
#include "startup/WalletReactions.h"

#include "play/KeepWin.h"
#include "play/PlayScene.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "player/RestoredProgress.h"
#include "presents/RewardBadges.h"
#include "puzzle/level/ScoreInfo.h"
#include "startup/StoredDataMigrations.h"
#include "tests/SceneTest.h"
#include "time/TimerTypeImpl.h"
#include "ui/screens/BadgeManager.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

class PlayersDataTest : public SceneTest {
 protected:
  PlayersDataTest() : SceneTest("OutgameV2") {}
};

TEST_F(PlayersDataTest, UnlimitedGoodsCountDownInsteadOfLying) {
  Wallet::Gain(Item::UnlimitedBombs, 60, "test");
  EXPECT_EQ(Wallet::GetItemCount(Item::UnlimitedBombs), 0);
  EXPECT_TRUE(TimerManager::Instance().IsRunning(TimerTypeImpl::InfiniteBomb));
  // With the reaction off the 60 stay in the wallet. Once it is back it takes out only what is
  // gained anew, 60 + 1 - 1 = 60.
  StopOnChangeItem();
  Wallet::Gain(Item::UnlimitedWindmills, 60, "test");
  EXPECT_EQ(Wallet::GetItemCount(Item::UnlimitedWindmills), 60) << "as long as that is switched off";
  StartOnChangeItem();
  Wallet::Gain(Item::UnlimitedWindmills, 1, "test");
  EXPECT_EQ(Wallet::GetItemCount(Item::UnlimitedWindmills), 60);
}

TEST_F(PlayersDataTest, AFullStarChestTellsSo) {
  const auto hasBadge = [] { return BadgeManager::Instance().HasBadge(BadgeType::RedDot, "level/starChest"); };
  // The chest is full at 20 stars, so 19 are just too few.
  Wallet::Gain(Item::Stars, 19, "test");
  EXPECT_FALSE(hasBadge());
  Wallet::Gain(Item::Stars, 1, "test");
  EXPECT_TRUE(hasBadge());
  Wallet::Use(Item::Stars, 20, "test");
  EXPECT_FALSE(hasBadge());
}

TEST_F(PlayersDataTest, RestoredLevelsTakeTheirStarsFromTheTop) {
  // The digits run from the highest restored level down: 2 stars for index 2, 1 for index 1 and 3
  // for index 0. The level after them is open but not won.
  ProcessOfferPack(3, "213");
  EXPECT_EQ(Record(2).starCount, 2);
  EXPECT_EQ(Record(1).starCount, 1);
  EXPECT_EQ(Record(0).starCount, 3);
  EXPECT_FALSE(Record(3).locked);
  EXPECT_FALSE(Record(3).isClear);
  // 5000 is far more than there are levels, so the progress stops near the end of the path.
  Wallet::Gain(Item::LevelControl, 5000, "test");
  EXPECT_EQ(PathProgress::LastClearLevelIndex(), PlannerBuild::LastLevelNumber() - 2);
}

// It may come from a server at any time.
TEST_F(PlayersDataTest, WhatIsRestoredDuringALevelOutlastsItsEnd) {
  ASSERT_TRUE(ChooseLevel(0));
  ProcessOfferPack(5);
  // The restored level already has 3 stars. A win with 1 star must neither lower them nor pay out
  // any.
  const LevelWon won = KeepStars({.score = 1, .star = 1});
  EXPECT_EQ(won.prevStar, 3);
  EXPECT_EQ(Record(0).starCount, 3);
  EXPECT_EQ(PathProgress::LastLevel(), 5);
  EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 0);
}

TEST_F(PlayersDataTest, EachEpisodeHasItsEntry) {
  auto& info = Root::Data().userdata.record().episodeRewardInfo;
  const struct {
    std::optional<std::string> stored;
    std::string kept;
  } cases[] = {{{}, "0|0|0"}, {"1|0", "1|0|0"}, {"1|1|0|1", "1|1|0"}};
  // 65 levels hold three full episodes of 20, hence three entries: missing ones are filled with 0
  // and a fourth is cut off.
  Root::Data().levelData.resize(65);
  for (const auto& [stored, kept] : cases) {
    info = stored;
    SetDefaultEpisodeRewardInfo();
    EXPECT_EQ(info, kept);
  }
}

TEST_F(PlayersDataTest, TheLastEpisodesChestWaitsToo) {
  for (Data::LevelRecordData& level : Root::Data().levelData) level.record().isClear = true;
  RewardBadges::CheckBadges();
  // Episodes are counted from zero, so 60 levels would give 2 as the last one.
  const std::size_t last = Root::Data().levelData.size() / 20 - 1;
  EXPECT_TRUE(BadgeManager::Instance().HasBadge(BadgeType::RedDot, fmt::format("level/episode/{}", last)));
}

}  // namespace
