/*
 * Plays rush server calls against a scripted server and keeps leaderboard tables in the
 * preferences. The first test writes a configuration that points at the scripted server, signs in
 * through the shared VantorState, and asks twice for the reward. The second stores a table under
 * one environment and reads it back under two.
 */
#include "spare/servers/RushServer.h"

#include "account/VantorState.h"
#include "spare/servers/LeaderboardPrefs.h"
#include "tests/account/ScriptedServer.h"

namespace {

using RushServerTest = ScriptedServer;

TEST_F(RushServerTest, TellsWhichRewardsWait) {
  Start({Answer(R"({"result":"success","reward":{"coin":200,"note":"x"},"rankingIds":["a","b"]})"),
         Answer(R"({"result":"failure"})")});
  // The url comes from the running server, so this is written after Start and before Resources
  // open the folder.
  folder.Write("tsbs.configuration.json", R"({"TargetEnv": "production", "configs": {"production": {
      "rankel": {"url": ")" + server->url + R"(", "timeOutSec": 5}}}})");
  engine::Resources::Open(folder.Path());
  vantor::VantorState::Current().accessToken = "t1";
  vantor::VantorState::Current().currentState = LoginState::Connected;
  const auto waiting = Finish(rushServer::GetReward());
  ASSERT_TRUE(waiting);
  EXPECT_EQ(waiting->reward.at("coin").AsNumber(), 200);
  EXPECT_THAT(waiting->rankingIds, testing::ElementsAre("a", "b"));
  EXPECT_THAT(server->asked.at(0), testing::HasSubstr("/GetReward"));
  // The second scripted answer says failure, which comes back as an empty result.
  EXPECT_FALSE(Finish(rushServer::GetReward()));
}

TEST_F(RushServerTest, KeepsTablesOfEachEnvironment) {
  const auto rankings = rushServer::SampleRankings().rankings;
  ASSERT_EQ(rankings->size(), 1u);
  const RankingDocument& sample = rankings->front();
  EXPECT_EQ(sample.rewardInfo.at("2").at("infinite_heart 1h"), 1);

  // Zoe stands before Ann, against the alphabet, so a container that sorts by name would swap them
  // and fail below.
  const RushTable racers{{"Zoe|1", {.userId = "z", .score = 9}}, {"Ann|2", {.userId = "a", .score = 7}}};
  LeaderboardPrefs("production").Set("ann", {racers, sample.endTime});
  const auto kept = LeaderboardPrefs("production").Get("ann");
  ASSERT_TRUE(kept);
  EXPECT_EQ(kept->itemDatas.at(0).first, "Zoe|1") << "the order is the ranking";
  EXPECT_EQ(kept->itemDatas.at(1).second.score, 7);
  EXPECT_EQ(kept->localEndTime, engine::Date(2023, 3, 28));
  EXPECT_FALSE(LeaderboardPrefs("test").Get("ann"));
  // Text that cannot be parsed counts as no table and must not throw.
  engine::Preferences::SetText("LeaderboardDataStorage_test_ann", "{broken");
  EXPECT_FALSE(LeaderboardPrefs("test").Get("ann"));
}

}  // namespace
