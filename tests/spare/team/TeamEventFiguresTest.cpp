/*
 * Checks the figures shown for team events. Chest progress is computed from hand-made data without
 * a server; the remaining time, the titles and the reward come from a played town. The battle
 * questions go through a connector that can be exchanged, so the tests compare the one that
 * reaches the town with the dummy that answers by itself.
 */
#include "spare/team/TeamEventFigures.h"

#include "events/battle/TeamBattleHelper.h"
#include "events/chest/CorletChestManager.h"
#include "player/Root.h"
#include "spare/team/TeamBattleConnector.h"
#include "tests/team/TeamGame.h"

using namespace TeamEventFigures;

namespace {

// Makes three chests with goals of 10, 20 and 30 stars. The first opened of them are achieved and
// the first taken are claimed.
CorletChestProgress Chests(int stars, int opened, int taken) {
  CorletChestProgress progress{.TotalPoints = stars};
  for (int i = 0; i < 3; ++i)
    progress.PublicRewards.push_back({.GoalCount = 10 * (i + 1), .DidAchieve = i < opened, .DidClaim = i < taken});
  return progress;
}

TEST(TeamEventFigures, TellHowFarTheNextChestIs) {
  // One chest is claimed, so the next runs from 10 to 20 and 25 stars fill (25 - 10) / 10 = 1.5 of
  // it. By achievement two are done, which gives (25 - 20) / 10 = 0.5. The share is not capped at
  // 1.
  EXPECT_FLOAT_EQ(ShareOfNextChest(Chests(25, 2, 1), &PublicReward::DidClaim), 1.5f);
  EXPECT_FLOAT_EQ(ShareOfNextChest(Chests(25, 2, 1), &PublicReward::DidAchieve), 0.5f);
  EXPECT_FLOAT_EQ(ShareOfNextChest(Chests(25, 2, 0), &PublicReward::DidClaim), 2.5f);
  // The next chest is the first whose goal is not below the stars, so exactly 20 stars still give
  // the chest of 20. Beyond the last goal, the last chest stays.
  EXPECT_EQ(NextChest(Chests(20, 2, 0))->GoalCount, 20);
  EXPECT_EQ(NextChest(Chests(25, 2, 0))->GoalCount, 30);
  EXPECT_EQ(NextChest(Chests(35, 3, 0))->GoalCount, 30);
  // Without chests there is no goal to divide by: the share is 0 and the chest is empty.
  EXPECT_EQ(ShareOfNextChest({}, &PublicReward::DidClaim), 0);
  EXPECT_FALSE(NextChest({}));
}

struct TeamEventFiguresTest : TeamGame {};

TEST_F(TeamEventFiguresTest, AskWhatTheTownKnowsBesides) {
  Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(60)));
  for (int stage = 0; stage < 30; ++stage)
    Root::Data().levelData[static_cast<std::size_t>(stage)].record().isClear = true;
  // Rank and event are told to the town before Begin, so the game starts out with them.
  town.Tell("teams", "rank", "Member");
  town.Tell("teamevents", "event", "claim");
  Begin();
  EXPECT_TRUE(Finish(IsCorletChestTime()));
  Finish(CorletChestManager::Instance().UpdateCorletChestManagerState());
  EXPECT_GT(GetRemainTime().TotalHours(), 1);
  EXPECT_TRUE(Finish(TeamBattleHelper::Instance().UpdateAsync()));
  const auto titles = Finish(GetMemberTitles(team.TeamData().UId));
  ASSERT_TRUE(titles && !titles->empty());
  EXPECT_EQ(titles->front().userId, team.MyData().UId);
  EXPECT_EQ(titles->front().rank, 1);
  EXPECT_TRUE(Finish(ConfirmContributionReward(1)));
  // The same reward can be confirmed once; the town refuses the second time.
  EXPECT_FALSE(Finish(ConfirmContributionReward(1)));

  // From here on the dummy answers. It grants the reward that was just refused, takes about two
  // seconds of game time, and knows no titles.
  TeamBattleServerHelper::ChangeConnector(std::make_unique<DummyTeamBattleServerConnector>());
  const double asked = world.clock.GameSeconds();
  EXPECT_TRUE(Finish(ConfirmContributionReward(1)));
  EXPECT_GE(world.clock.GameSeconds() - asked, 1.9);
  const auto noTitles = Finish(GetMemberTitles(team.TeamData().UId));
  EXPECT_TRUE(noTitles && noTitles->empty());
}

TEST_F(TeamEventFiguresTest, EachQuestionReachesWhoeverAnswers) {
  Begin();
  ITeamBattleServerConnector& server = TeamBattleServerHelper::Connector();
  const std::size_t before = town.Lines().size();
  EXPECT_TRUE(Finish(server.GetOngoingAsync({})));
  Finish(server.ClickBattleAsync({}));
  Finish(server.EventJoinAsync({}));
  Finish(server.UpdatePointAsync({}));
  Finish(server.GetRewardAsync({}));
  Finish(server.CompleteEventAsync({}));
  // Six questions have to leave at least six new lines in the town's log.
  EXPECT_GE(town.Lines().size(), before + 6);
  DummyTeamBattleServerConnector dummy;
  EXPECT_TRUE(Finish(dummy.GetOngoingAsync({})) && Finish(dummy.ClickBattleAsync({})) &&
              Finish(dummy.EventJoinAsync({})) && Finish(dummy.UpdatePointAsync({})) &&
              Finish(dummy.GetRewardAsync({})) && Finish(dummy.CompleteEventAsync({})));
}

}  // namespace
