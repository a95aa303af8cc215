/*
 * Plays one season against a server with prepared replies and follows the trophies of a player,
 * kept both locally and by the server. The manager loads season and table, counts won levels and
 * claims the prize; the helper answers questions about the season and remembers which pages were
 * seen. The steps build on each other, as each request uses up the next reply.
 */
#include "spare/servers/ChampionsLeagueManager.h"

#include <gtest/gtest.h>

#include "config/Configuration.h"
#include "engine/data/Files.h"
#include "player/Root.h"
#include "spare/servers/ChampionsLeagueHelper.h"
#include "spare/servers/ChampionsLeagueTable.fbs.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/spare/servers/Replies.h"

namespace wire = championsLeagueTable;
using engine::Date;
using flatbuffers::FlatBufferBuilder;

namespace {

// In milliseconds, like the times in the tables, so that start + 14 * day is the season's end.
constexpr std::int64_t day = 86'400'000;
const std::int64_t start = Date(2021, 12, 14, 8).UnixMilliseconds();

std::string SeasonOfTwoLevels() {
  FlatBufferBuilder builder;
  const std::vector levels{wire::CreateLevel(builder, 40), wire::CreateLevel(builder, 41)};
  return ReplyWith(builder, wire::CreateSeasonRespDirect(builder, "s2", start, start + 14 * day, 0, 200, &levels));
}

// The users are sent unsorted. With 3 trophies for ann the order must become cat, bob, ann, since
// cat reached 5 at 100 and bob at 200; with 7, ann leads.
std::string TableWith(int trophiesOfAnn) {
  FlatBufferBuilder builder;
  const std::vector users{wire::CreateUserDirect(builder, 2, "bob", 5, 200),
                          wire::CreateUserDirect(builder, 3, "cat", 5, 100),
                          wire::CreateUserDirect(builder, 1, "ann", static_cast<std::uint16_t>(trophiesOfAnn), 300)};
  return ReplyWith(builder, wire::CreateTableResp(
                                builder, wire::CreateTableDirect(builder, "t", "s2", start, start + 14 * day, &users)));
}

std::string Prize() {
  FlatBufferBuilder builder;
  return ReplyWith(builder, wire::CreateRewardResp(builder, true, wire::CreateTableDirect(builder, "t", "s2")));
}

TEST(ChampionsLeagueManager, CountsWonLevelsWhetherTheServerHearsOfThemOrNot) {
  const TemporaryFolder folder;
  engine::Files::SetFolder(folder.Path());
  engine::Preferences::Open();
  World world;
  // In order: season and table for the first loading, a failure for LevelClear, 7 trophies for the
  // progress update, season and table again for LoadLeagueInfo, and the prize.
  const Server server({SeasonOfTwoLevels(), TableWith(3), "HTTP/1.1 500 Broken\r\n\r\n", TableWith(7),
                       SeasonOfTwoLevels(), TableWith(8), Prize()});
  Configuration::Set<std::string>("ChampionsLeagueUrl", server.url);
  // The player's level equals the season's unlock level of 200, so raising that to 250 further
  // down locks the league.
  Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(200)));
  world.clock.GoLive();
  // Drives a request to its end and drops its result; the prize is awaited by hand below because
  // its result matters.
  const auto wait = [&](auto asked) {
    while (!asked.IsDone()) world.StepLive();
  };
  ChampionsLeagueManager& league = ChampionsLeagueManager::Instance();
  EXPECT_FALSE(league.GetCurrentTargetLevelData("ann"));
  int updates = 0;
  const int listener = ChampionsLeagueHelper::OnUpdateChampionsLeague().Add([&] { ++updates; });
  wait(ChampionsLeagueHelper::ReadyLeagueData());
  EXPECT_EQ(updates, 1);
  wait(league.RequestGetChampionsLeagueTableByUserId("ann"));
  EXPECT_EQ(league.Table()->users.at(0).userId, "cat") << "as many trophies, but for longer";
  EXPECT_EQ(league.GetCurrentTargetLevelData("ann")->targetLevel, 41);
  wait(league.LevelClear("ann"));
  // The server failed, yet the win counts: 3 becomes 4 locally. The next answer says 7, and the
  // higher number is taken.
  EXPECT_EQ(league.GetCurrentLevel("ann"), 4);
  wait(league.RequestUpdateChampionsLeagueProgress("ann"));
  EXPECT_EQ(league.GetCurrentLevel("ann"), 7) << "won on another device";
  EXPECT_EQ(league.Table()->users.at(0).userId, "ann");

  wait(league.LoadLeagueInfo());
  EXPECT_EQ(league.GetCurrentLevel("ann"), 8) << "a season that is over is asked for again, and so is its table";
  EXPECT_EQ(ChampionsLeagueHelper::GetCurrentLeagueEndTime().UnixMilliseconds(), start + 14 * day);
  // This also holds when the end has already passed, as it has for this season of 2021.
  EXPECT_TRUE(ChampionsLeagueHelper::IsExpireIn30m());
  ChampionsLeagueHelper::SetUnlockLevel(250);
  EXPECT_FALSE(ChampionsLeagueHelper::IsAvailable());
  ChampionsLeagueHelper::FinishTutorial();
  EXPECT_TRUE(ChampionsLeagueHelper::IsAvailable()) << "whoever has seen it stays in it";
  EXPECT_EQ(ChampionsLeagueHelper::OneBasedSeasonIndex(), 2);
  ChampionsLeagueHelper::OnShowInfoPopup();
  EXPECT_TRUE(ChampionsLeagueHelper::DidShowInfoPopupThisSeason());
  ChampionsLeagueHelper::OnShowLeaderBoard();
  EXPECT_TRUE(ChampionsLeagueHelper::DidShowLeaderBoardThisSeason());
  ChampionsLeagueHelper::OnEnterChampionsLeague();
  EXPECT_TRUE(ChampionsLeagueHelper::DidEnterChampionsLeaguePage());
  ChampionsLeagueHelper::OnReset();
  EXPECT_FALSE(ChampionsLeagueHelper::DidEnterChampionsLeaguePage());
  EXPECT_FALSE(ChampionsLeagueHelper::DidShowInfoPopupThisSeason());
  // One more than at the first count, for all the calls in between.
  EXPECT_EQ(updates, 2);
  // The listener refers to a local variable, so it must not outlive this test.
  ChampionsLeagueHelper::OnUpdateChampionsLeague().Remove(listener);
  auto prize = league.RequestGetChampionsLeagueReward("ann");
  while (!prize.IsDone()) world.StepLive();
  EXPECT_TRUE(prize.await_resume());
  ChampionsLeagueHelper::OnShowInfoPopup();
  // Nothing is stored for eve, so the reading fails, and ann's trophies and seen pages must not
  // pass to her.
  EXPECT_FALSE(league.ReadTableInfoFromLocalData("eve"));
  EXPECT_EQ(league.GetCurrentLevel("eve"), 0) << "they were ann's";
  EXPECT_FALSE(ChampionsLeagueHelper::DidShowInfoPopupThisSeason());
  league.RemoveAllLocalDatas();
  EXPECT_FALSE(league.Season() || league.Table());
  EXPECT_EQ(league.GetCurrentLevel("ann"), 0);
}

}  // namespace
