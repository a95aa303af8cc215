/*
 * Feeds the manager prepared server answers and checks what its info holds afterwards. A test
 * builds a FlatBuffers table and gives it to Hear, which serves it from a local server, runs one
 * request to its end and returns the result. Who is playing comes from the userInfo and teamInfo
 * objects, which have to be set before a request can do anything.
 */
#include "spare/servers/LeaderboardManager.h"

#include <gmock/gmock.h>

#include "config/Configuration.h"
#include "spare/servers/Leaderboard.fbs.h"
#include "tests/spare/servers/Replies.h"

using flatbuffers::FlatBufferBuilder;
using testing::Field;

namespace {

// Stands in for the game's player, and Owls for the team: the manager asks them for ids, scores
// and details.
struct Player : ILeaderboardUserInfo {
  std::string GetUserId() const override { return "ann"; }
  std::string GetCountry() const override { return "DE"; }
  std::int64_t GetUserScore() const override { return 88; }
  InfoDictionary GetInfo(bool) const override { return {{{"userName", "Ann"}}, {{"starCount", 88}}}; }
  InfoDictionary GetInfoOfKickedMember() const override { return {}; }
};
struct Owls : ILeaderboardTeamInfo {
  std::string GetTeamId() const override { return "owls"; }
  std::int64_t GetTeamScore() const override { return 900; }
  InfoDictionary GetInfo(bool) const override { return {}; }
  InfoDictionary GetInfoOfKickedMember() const override { return {}; }
};

class LeaderboardManagerTest : public testing::Test {
 protected:
  static LeaderboardManager& Manager() { return LeaderboardManager::Instance(); }
  // What the manager does with this answer.
  template <class T>
  T Hear(FlatBufferBuilder& answer, const std::function<Task<T>()>& ask) {
    // The server lives as long as this call, so the request is finished here rather than handed
    // back still running.
    const Server server({ReplyWith(answer)});
    Configuration::Set<std::string>("GameFunctionsUrl", server.url);
    Task<T> task = ask();
    while (!task.IsDone()) world.StepLive();
    // This also compiles for requests without a result, since C++ allows returning a void
    // expression.
    return task.await_resume();
  }
  World world;
};

TEST_F(LeaderboardManagerTest, TakesWhatAnAnswerHolds) {
  world.clock.GoLive();
  // Neither player nor team is set yet, so nothing is loaded and the result need not be awaited.
  Manager().RequestGetLeaderboardState().Forget();
  EXPECT_FALSE(Manager().info.HasData()) << "nobody says who the player is";
  Manager().userInfo = std::make_unique<Player>();
  Manager().teamInfo = std::make_unique<Owls>();

  // Three keys, of which one comes twice, and two values.
  FlatBufferBuilder state;
  // Keys and values are paired by place. The first seasonHelps gets 12, and the second with 13
  // does not replace it; goldMedal finds no value left and stays 0.
  const std::vector<std::string> keys{"seasonHelps", "seasonHelps", "goldMedal"};
  // FlatBuffers cannot nest building, so strings, vectors and inner tables are created before the
  // table that refers to them.
  const auto user = leaderboard::CreateInfoDictionary(state, 0, 0, state.CreateVectorOfStrings(keys),
                                                      state.CreateVector(std::vector<int>{12, 13}));
  state.Finish(leaderboard::CreateGetLeaderboardStateRespDirect(state, 1, 2'000'000, 3'000'000, "s_1", user));
  Hear<void>(state, [] { return Manager().RequestGetLeaderboardState(); });
  EXPECT_TRUE(Manager().info.HasData());
  EXPECT_EQ(Manager().info.seasonHelpsCount, 12);
  EXPECT_EQ(Manager().info.goldMedalCount, 0);

  FlatBufferBuilder fame;
  const auto season = leaderboard::CreateIndividualHallOfFameInfoDirect(fame, "s_1704067200000");
  // A season without an id must still be taken over: it keeps its place in the list, with an empty
  // period.
  const auto empty = leaderboard::CreateIndividualHallOfFameInfo(fame);
  const std::vector seasons{season, empty};
  fame.Finish(leaderboard::CreateGetLeaderboardIndividualHallOfFameResp(
      fame, leaderboard::CreateHallOfFameDirect(fame, &seasons)));
  Hear<void>(fame, [] { return Manager().GetLeaderboardIndividualHallOfFame(); });
  ASSERT_EQ(Manager().info.individualHallOfFameInfo.size(), 2u);
  EXPECT_EQ(Manager().info.individualHallOfFameInfo[0].Period(), "Jan - Mar 2024");
  EXPECT_EQ(Manager().info.individualHallOfFameInfo[1].Period(), "");

  FlatBufferBuilder helps;
  const std::vector members{leaderboard::CreateMemberSeasonHelpInfoDirect(helps, "bob", 7)};
  helps.Finish(
      leaderboard::CreateGetMemberSeasonHelpsResp(helps, leaderboard::CreateTeamMemberListDirect(helps, &members)));
  const auto told =
      Hear<std::vector<MemberSeasonHelpInfo>>(helps, [] { return Manager().GetMemberSeasonHelpsInfo({"bob"}); });
  // The help count is handed to the caller as the request's result instead of being read from
  // info.
  EXPECT_THAT(told, testing::ElementsAre(Field(&MemberSeasonHelpInfo::seasonHelps, 7)));
}

TEST_F(LeaderboardManagerTest, TellsHowPlayerAndTeamStand) {
  world.clock.GoLive();
  Manager().userInfo = std::make_unique<Player>();
  Manager().teamInfo = std::make_unique<Owls>();
  LeaderboardInfo& info = Manager().info;
  // Both keys get the same count, and the answers use different counts, so a value found in info
  // tells which answer it came from.
  const auto medals = [](FlatBufferBuilder& builder, int count) {
    const std::vector<std::string> keys{"goldMedal", "seasonHelps"};
    return leaderboard::CreateInfoDictionary(builder, 0, 0, builder.CreateVectorOfStrings(keys),
                                             builder.CreateVector(std::vector{count, count}));
  };
  // A builder can be finished once, so every answer has its own.
  FlatBufferBuilder saved, kicked, reset, score, rank;
  saved.Finish(leaderboard::CreateSaveInfoDictionaryResp(saved, medals(saved, 3)));
  Hear<void>(saved, [] { return Manager().RequestSaveInfoDictionary(); });
  EXPECT_EQ(info.goldMedalCount, 3);
  // The first dictionary is left out and the second filled: that one belongs to the team, so 5
  // arrives in teamSeasonHelpsCount.
  kicked.Finish(leaderboard::CreateSaveInfoDictionaryResp(kicked, 0, medals(kicked, 5)));
  Hear<void>(kicked, [] { return Manager().RequestKickMemberInfoDic("bob"); });
  EXPECT_EQ(info.teamSeasonHelpsCount, 5);
  // The answer says 1 for both keys, but a reset takes over the season's helps alone: gold medals
  // keep the 3 saved before.
  reset.Finish(leaderboard::CreateResetInfoDictionaryResp(reset, medals(reset, 1)));
  Hear<void>(reset, [] { return Manager().RequestResetInfoDictionary(900, 7); });
  EXPECT_EQ(info.seasonHelpsCount, 1);
  EXPECT_EQ(info.goldMedalCount, 3) << "medals stay";
  score.Finish(leaderboard::CreateSaveLeaderboardScoreResp(score, true));
  Hear<void>(score, [] { return Manager().RequestSaveLeaderboardScore(); });
  EXPECT_TRUE(info.isSuccess);

  // The list keeps the order sent, so the entry with 8 medals is the first. The other table is
  // used twice, in the list and on its own, which works because an offset may be shared within one
  // buffer.
  const std::vector teams{medals(rank, 8), medals(rank, 2)};
  rank.Finish(leaderboard::CreateGetLeaderboardTeamRankRespDirect(
      rank, 1, 2, 3, 4, teams[1], leaderboard::CreateTeamRankInfoDirect(rank, &teams), "s_1"));
  Hear<void>(rank, [] { return Manager().GetLeaderboardGlobalTeamRank(); });
  // Of the four numbers sent, 1 to 4, the last is the own team's rank.
  EXPECT_EQ(info.myTeamRank, 4);
  EXPECT_EQ(info.teamRankInfo.at(0).Number("goldMedal"), 8);
}

}  // namespace
