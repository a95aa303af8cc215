/*
 * Pays presents to a test player and checks what arrives: the goods returned, the counts in the
 * wallet and the mark in the player's record that stops a second payment. Presents go through
 * Pay(), which answers with empty goods when the condition is not met. The later tests turn to the
 * album of friends, which unlocks by levels won, gains pieces from presents and follows the text
 * in User().collectionInfo.
 */
#include "presents/Present.h"

#include <gmock/gmock.h>

#include "album/CollectionManager.h"
#include "calendar/DailyCalendar.h"
#include "events/weekday/service/DailyMission.h"
#include "lives/PostSystem.h"
#include "tests/rewards/PlayerTest.h"
#include "wallet/Items.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::StartsWith;

class PresentTest : public PlayerTest {
 protected:
  static CollectionManager& Album() { return CollectionManager::Instance(); }
};

// Own() sets a count rather than adding to it. The chest takes 20 stars, so 41 become 21, while 19
// are refused and stay untouched. The player begins with 300 coins.
TEST_F(PresentTest, AStarChestCostsItsStars) {
  Own(Item::Stars, 41);
  const Goods goods = Pay(Present::StarChest());
  EXPECT_THAT(goods,
              ElementsAre(Pair(Item::Coins, 30), Pair(StartsWith("booster_"), 1), Pair(StartsWith("booster_"), 1)))
      << "nothing that the player does not know";
  EXPECT_NE(goods[1].first, goods[2].first);
  EXPECT_EQ(Count(Item::Coins), 330);
  EXPECT_EQ(Count(goods[1].first), 1);
  EXPECT_EQ(Count(Item::Stars), 21);
  Own(Item::Stars, 19);
  EXPECT_THAT(Pay(Present::StarChest()), IsEmpty());
  EXPECT_EQ(Count(Item::Stars), 19);
}

// Episodes count from 0 with one flag each: 0 is already given and 2 has no flag, so 1 alone pays
// and turns its flag to 1.
TEST_F(PresentTest, AnEpisodeGivesOnce) {
  User().episodeRewardInfo = "1|0";
  for (const int episode : {0, 2}) EXPECT_THAT(Pay(Present::EpisodeChest(episode)), IsEmpty());
  EXPECT_EQ(Pay(Present::EpisodeChest(1)).size(), 3u);
  EXPECT_EQ(User().episodeRewardInfo, "1|1");
  EXPECT_THAT(Pay(Present::EpisodeChest(1)), IsEmpty());
  EXPECT_EQ(Count(Item::Coins), 330);
}

TEST_F(PresentTest, ABrokenCalendarGoesOnOrStartsOver) {
  HearTime({2026, 8, 20, 12});
  for (const bool startsOver : {false, true}) {
    // Written anew in both rounds, since paying changes the record. The last reward lies 50 hours
    // back: without a reset day six is paid and flagged, after ResetRewardDays() it is day one.
    User().dailyCalendarReward = "1|1|1|1|1|0|0";
    User().dailyCalendarDateTime = "2026/08/18 10:00:00";
    if (startsOver) DailyCalendar::ResetRewardDays();
    const Goods goods = Pay(DailyCalendar::Today());
    if (startsOver)
      EXPECT_THAT(goods, ElementsAre(Pair(Item::Coins, 10)));
    else
      EXPECT_THAT(goods, ElementsAre(Pair(Item::Coins, 30), Pair(Item::Hammer, 1)));
    EXPECT_EQ(User().dailyCalendarReward, startsOver ? "1|0|0|0|0|0|0" : "1|1|1|1|1|1|0");
    EXPECT_THAT(Pay(DailyCalendar::Today()), IsEmpty());
  }
}

TEST_F(PresentTest, TheWeekdaysMissionPaysOnce) {
  HearTime({2026, 8, 19, 12});
  DailyMission::FinishTutorial();
  DailyMission::ResetCollectEvent();
  DailyMission::Instance().AddMissionCount(14);
  EXPECT_THAT(Pay(Present::WeekdayMission({}, "2026-08-19")), IsEmpty());
  // 14 and 3 make 17, which completes the mission. Of the two payments that follow one counts: 300
  // + 70 coins.
  DailyMission::Instance().AddMissionCount(3);
  Pay(Present::WeekdayMission({}, "2026-08-19"));
  Pay(Present::WeekdayMission({}, "2026-08-19"));
  EXPECT_EQ(Count(Item::Coins), 370);
}

TEST_F(PresentTest, LivesGoToTheMailbox) {
  const Present lives{[] { return true; }, [] { return Goods{{Item::Lives, 3}}; }, {"Team Chest"}};
  Pay(lives);
  EXPECT_EQ(Count(Item::Lives), 5);
  EXPECT_EQ(PostSystem::Posts().size(), 3u);
}

// ---- friends ----

TEST_F(PresentTest, FriendsComeOneByOne) {
  Win(49);
  Album().CheckUnlockedCollection();
  EXPECT_EQ(Album().GetObtainableCollectionCount(), 0);
  EXPECT_FALSE(Album().SelectedCollectionIndex());
  for (const auto& [won, friends] : std::map<int, int>{{50, 1}, {79, 2}, {120, 3}, {200, 5}}) {
    Win(won);
    Album().CheckUnlockedCollection();
    EXPECT_EQ(Album().GetObtainableCollectionCount(), friends) << won;
  }
  EXPECT_EQ(Album().CollectionList().front().name, "Lumi");
  EXPECT_FALSE(Album().UnlockNewCollection());
}

TEST_F(PresentTest, AFriendWhoIsCompleteGivesOnce) {
  Win(200);
  Album().CheckUnlockedCollection();
  constexpr int vavi = 3;
  const int place = Album().GetCollectionIndexByKey(vavi);
  Album().AddCollectionPiece(place, 28);
  EXPECT_THAT(Pay(Present::Friend(vavi)), IsEmpty());
  // 28 and 3 would be 31, but the count stops at 30. The number in the goods' name is the friend's
  // key, not the place in the list.
  Pay({[] { return true; }, [] { return Goods{{"collectionPiece_3", 3}}; }, Where::StarChest});
  EXPECT_EQ(Album().CollectionList().at(place).currentPieceCount, 30);
  EXPECT_EQ(Album().GetNewCollectionCount(), 1);
  EXPECT_THAT(Pay(Present::Friend(vavi)), ElementsAre(Pair(Item::Barrel, 4), Pair(Item::Cube, 7)));
  EXPECT_THAT(Pay(Present::Friend(vavi)), IsEmpty());
  EXPECT_EQ(Count(Item::Barrel), 7);
  for (int i = 0; i < 50; ++i) EXPECT_NE(Album().SelectedCollectionIndex(), place) << "has all pieces";
}

TEST_F(PresentTest, TheAlbumFollowsWhatTheRecordSays) {
  Win(50);
  Album().CheckUnlockedCollection();
  // A copy from before the pieces. Putting it back must undo them, so the album may not hold on to
  // what it read earlier.
  const std::string one = User().collectionInfo;
  Album().AddCollectionPiece(0, 5);
  User().collectionInfo = one;
  EXPECT_EQ(Album().CollectionList().front().currentPieceCount, 0);
  // Text that cannot be read gives an empty list, and the check for new friends must not write
  // over it.
  User().collectionInfo = "[{";
  Album().CheckUnlockedCollection();
  EXPECT_THAT(Album().CollectionList(), IsEmpty());
  EXPECT_EQ(User().collectionInfo, "[{") << "someone may mend it";
}

// What the draw relies on.
TEST_F(PresentTest, TheAlbumsTableFits) {
  const CollectionInfo& info = Album().GetInfo();
  ASSERT_EQ(info.probability.size(), info.collections.size());
  for (std::size_t i = 0; i < info.probability.size(); ++i) {
    // Row i needs i + 1 weights in falling order, the last above zero so that even the newest
    // friend can be drawn.
    EXPECT_EQ(info.probability[i].size(), i + 1);
    EXPECT_TRUE(std::ranges::is_sorted(info.probability[i], std::greater())) << "who came first is helped most";
    EXPECT_GT(info.probability[i].back(), 0);
  }
  EXPECT_TRUE(std::ranges::is_sorted(info.collections, {}, &CollectionInfo::Entry::openLevel));
}

}  // namespace
