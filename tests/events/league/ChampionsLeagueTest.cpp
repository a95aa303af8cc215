/*
 * Follows a league season through its states: Open until the first win joins, Running while wins
 * are counted, Over until the prize is taken, then Open again. Wins go in through OnLevelWon, and
 * Look fetches what the town knows. Many tests break single requests in between, to show that
 * trophies and prizes count once even if an answer is lost. The last two tests need no lobby and
 * check the order of the levels and the reading of the weekly table.
 */
#include "events/league/ChampionsLeague.h"
#include "events/league/WeeklyRecords.h"

#include <gmock/gmock.h>

#include "account/VantorHelper.h"
#include "events/league/LeagueLevels.h"
#include "gamelog/LogHelper.h"
#include "player/PlannerBuild.h"
#include "session/Course.h"
#include "session/LevelWon.h"
#include "session/RewardSources.h"
#include "tests/HearTime.h"
#include "tests/TownLobby.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using testing::ElementsAre;
using State = Race::State;

namespace {

// A Saturday noon; the week ends on Monday.
class ChampionsLeagueTest : public TownLobby {
 protected:
  ChampionsLeagueTest() : TownLobby(200) {}

  static ChampionsLeague& League() { return LiveEvent::Get<ChampionsLeague>(); }
  // What the last of them brought.
  static std::string Win(int levels) {
    // Each win overwrites this, so only the last one counts. It is empty if that win found nothing
    // or if no level was played.
    std::string found;
    for (; levels > 0; --levels) {
      LevelWon won{.star = 3, .isLeague = true};
      OnLevelWon()(won);
      found = won.finds.empty() ? "" : won.finds.back().sprite;
    }
    return found;
  }
  void GoTo(engine::Date time) {
    // The town's clock and the player's have to move together, or the two would disagree about
    // which season runs.
    town.SetTime(time);
    world.clock.SetUtc(time.ticks);
    Look();
  }
  void Look() {
    League().Refresh(true);
    Pass(2);
  }
  // How many trophies the town heard of, each time.
  std::vector<std::string> Told() {
    // Nothing is used up by reading, so each call gives the full list from the start of the test.
    // The number is what follows the last space of a line.
    std::vector<std::string> told;
    for (const std::string& line : town.Lines())
      if (line.find("updateGroupLeaderBoard") != std::string::npos) told.push_back(line.substr(line.rfind(' ') + 1));
    return told;
  }
};

TEST_F(ChampionsLeagueTest, TheFirstWinJoinsAndALostAnswerCountsOnce) {
  EXPECT_EQ(League().CurrentState(), State::Open);
  EXPECT_EQ(League().NextNumber(), 1);
  town.MakeTrouble("league", town::Trouble("silence"));
  Win(3);
  Pass(16);
  // Three wins move the number from 1 to 4 although the town has answered nothing, so the count is
  // kept on the player's side.
  EXPECT_EQ(League().NextNumber(), 4);
  town.MakeTrouble("league", town::Trouble());
  town.MakeTrouble("league/weekly/updateGroupLeaderBoard", town::Trouble("half"));
  Look();
  EXPECT_EQ(League().CurrentState(), State::Running);
  town.MakeTrouble("league/weekly/updateGroupLeaderBoard", town::Trouble());
  Look();
  // The town took the 3 trophies while its answer was lost. The second Look must notice that
  // instead of adding 3 again, which would make the score 6.
  EXPECT_THAT(Told(), ElementsAre("+3"));
  // Places count from 1 and the table from 0.
  EXPECT_EQ(League().CurrentSeason()->table.at(static_cast<std::size_t>(*League().Place() - 1)).score, 3);
  Win(1);
  Pass(1);
  EXPECT_THAT(Told(), ElementsAre("+3", "+1"));
  EXPECT_EQ(League().NextNumber(), 5);
}

TEST_F(ChampionsLeagueTest, ThePrizeComesOnceAndThenTheNextSeason) {
  Win(120);
  Pass(1);
  EXPECT_EQ(League().Place(), 1);
  GoTo(engine::Date(2026, 8, 17, 1));
  EXPECT_EQ(League().CurrentState(), State::Over);
  EXPECT_THAT(League().Prize(), ElementsAre(testing::Pair(Item::Coins, 1400)));

  const int before = Wallet::GetItemCount(Item::Coins);
  town.MakeTrouble("league/weekly/ReceiveRewards", town::Trouble("half"));
  League().TakePrize().Forget();
  Pass(1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), before);
  Look();
  // By the second of these two looks the prize must be there, and only once: one payment of 1400,
  // although the town was asked before and its answer got lost.
  Look();
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), before + 1400);
  EXPECT_EQ(League().CurrentState(), State::Open);
  EXPECT_EQ(League().NextNumber(), 1);
}

TEST_F(ChampionsLeagueTest, WhoeverHasWonNothingStillSeesTheEnd) {
  EXPECT_EQ(Win(1), "trophy");
  Pass(1);
  GoTo(engine::Date(2026, 8, 17, 1));
  HearTime(world, engine::Date(2026, 8, 17, 1));
  // The season ended on Monday at midnight, and the player has heard the new time, so this win
  // brings no trophy.
  EXPECT_EQ(Win(1), "") << "it counts nowhere any more";
  EXPECT_EQ(League().CurrentState(), State::Over);
  EXPECT_TRUE(League().Prize().empty());
  // One trophy earned no prize, but the season still has to be closed this way before the next one
  // opens.
  League().TakePrize().Forget();
  Pass(2);
  EXPECT_EQ(League().CurrentState(), State::Open);
}

TEST_F(ChampionsLeagueTest, TheSignTellsTheNewPlaceOnceTheTrophyHasArrived) {
  Win(1);
  Pass(1);
  League().Arrive();
  const std::string before = League().GetSign().place;
  Win(20);
  Pass(1);
  // The 20 wins have changed the place already, but the sign keeps the old one until Arrive is
  // called.
  EXPECT_EQ(League().GetSign().place, before);
  League().Arrive();
  EXPECT_NE(League().GetSign().place, before);
}

TEST_F(ChampionsLeagueTest, RemindersAndReportsFollowTheSeason) {
  EXPECT_EQ(RewardSources::Current().league()->start, engine::Date(2026, 8, 10));
  // Before the first win the season has a start but no end; joining it brings the end, checked
  // below.
  EXPECT_FALSE(RewardSources::Current().league()->end);
  Win(2);
  Pass(1);
  EXPECT_EQ(RewardSources::Current().league()->end, engine::Date(2026, 8, 17));
  Course::SetLobby(Course::League());
  // Two levels are won, so the one being played is number 3.
  EXPECT_TRUE(LogHelper::GetLevelLogText().ends_with("_3"));
  // Index 199 is level 200, where the league opens. Without it the league is no source of rewards.
  Record(199).isClear = false;
  EXPECT_FALSE(RewardSources::Current().league());
}

TEST_F(ChampionsLeagueTest, TheStudioMovesWhereItOpensAndWhereThePathEnds) {
  EXPECT_EQ(ChampionsLeague::OpenLevel(), 200);
  town.Tell("league", "opens", "40");
  town.Tell("league", "path", "100");
  League().OnVisit();
  Pass(1);
  // The town already says 40, but the season that runs keeps its old level. Two days after
  // Saturday noon the next season has begun and takes over both numbers.
  EXPECT_EQ(ChampionsLeague::OpenLevel(), 200);
  town.SetTime(noon.AddDays(2));
  HearTime(world, noon.AddDays(2));  // the next season runs
  League().OnVisit();
  Pass(1);
  EXPECT_EQ(ChampionsLeague::OpenLevel(), 40);
  EXPECT_EQ(PlannerBuild::LastLevelNumber(), 100);
}

TEST(LeagueLevels, AllPlayersOfASeasonHaveTheSameOrder) {
  const World world;
  Root::SetStaticInstance(std::make_unique<Data::Root>());
  const auto stages = [](int first, int count) {
    std::vector<int> numbers;
    // Stages count from 0 and level numbers from 1.
    for (int won = first; won < first + count; ++won) numbers.push_back(LeagueLevels::StageAfter(won, 2) + 1);
    return numbers;
  };
  Root::Data().levelData.resize(905);
  // The numbers are fixed on purpose: another order would give players of the same season
  // different levels.
  EXPECT_THAT(stages(0, 4), ElementsAre(218, 727, 645, 4));
  Root::Data().levelData.resize(300);
  PlannerBuild::SetOriginLastLevelNumber(200);
  // With 300 levels and 200 as the original last number, the first wins lead to levels above 200
  // and those after 100 wins to levels up to 200. After 300 wins it may be any of them.
  EXPECT_THAT(stages(0, 5), ElementsAre(224, 209, 239, 202, 273));
  EXPECT_THAT(stages(100, 3), ElementsAre(115, 156, 108));
  EXPECT_THAT(stages(300, 1), ElementsAre(testing::AllOf(testing::Ge(1), testing::Le(300))));
}

TEST(WeeklyTable, KeepsPlayersWhoseTeamMakesNoSense) {
  // Each text is pasted in as raw JSON. The last one holds a teamInfo that is itself JSON inside a
  // string, with a word where a number belongs.
  for (const std::string data :
       {"null", R"("x")", R"({"teamInfo":"oak"})", R"({"teamInfo":""})", R"({"teamInfo":3})",
        R"({"teamInfo":{"metaData":"x"}})", R"({"teamInfo":"{\"metaData\":{\"badgeIndex\":\"x\"}}"})"}) {
    const auto group = engine::FromJsonText<WeeklyGroup>(
        R"({"rankingId":"r","leaderboard":{"ann":{"name":"Ann","score":9,"rank":1,"metaData":)" + data + "}}}");
    EXPECT_EQ(group.leaderboard.size(), 1u) << data;
  }
}

}  // namespace
