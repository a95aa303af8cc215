/*
 * Leads a race manager through a row of prepared answers: the rules, two states of one board, a
 * reward, a board without the player, and a failure. An answer is an entry that carries further
 * finished tables as bytes, so the helpers build from the inside out. What the manager keeps from
 * one answer decides how it takes the next, so their order matters.
 */
#include "spare/servers/RushOrRaceManager.h"

#include <gtest/gtest.h>

#include "spare/servers/RushOrRace.fbs.h"
#include "spare/servers/ServerEntry.fbs.h"
#include "tests/spare/servers/Replies.h"
#include "wallet/Items.h"

using flatbuffers::FlatBufferBuilder;

namespace {

// Copies the finished table out, so the bytes outlive the builder they were made in.
std::vector<std::uint8_t> Bytes(FlatBufferBuilder& builder, auto table) {
  builder.Finish(table);
  return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}

std::vector<std::uint8_t> State(int end, int ranking) {
  FlatBufferBuilder builder;
  return Bytes(builder, rushOrRace::CreateState(builder, 0, end, 0, ranking));
}

struct Player {
  const char* name;
  int stars, since;
};
std::vector<std::uint8_t> Board(const char* id, const std::vector<Player>& players) {
  FlatBufferBuilder builder;
  std::vector<flatbuffers::Offset<rushOrRace::User>> users;
  // All users are created before the board, since FlatBuffers allows no table to be built inside
  // another.
  for (const Player& player : players)
    users.push_back(rushOrRace::CreateUserDirect(builder, 0, player.name, player.stars, player.since));
  return Bytes(builder, rushOrRace::CreateBoardDirect(builder, id, 0, 0, 0, &users));
}

// State and board travel as named byte lists beside the data, and the whole is enciphered by
// ReplyWith.
std::string Answer(const std::vector<std::uint8_t>& data, const std::vector<std::uint8_t>& state,
                   const std::vector<std::uint8_t>& board) {
  FlatBufferBuilder builder;
  const std::vector states{serverEntry::CreateStateBaseDirect(builder, "race_state", &state),
                           serverEntry::CreateStateBaseDirect(builder, "race_board", &board)};
  return ReplyWith(builder, serverEntry::CreateEntryRespDirect(builder, 0, &data, &states));
}

TEST(RushOrRaceManager, FollowsTheBoardAsLongAsThePlayerIsOnIt) {
  World world;
  FlatBufferBuilder builder;
  const std::vector<std::uint8_t> reward = Bytes(builder, rushOrRace::CreateGetRewardResp(builder, 2));
  FlatBufferBuilder constants;
  const std::vector items{rushOrRace::CreateRewardItemDirect(constants, Item::Lives, 5)};
  const std::vector rewards{rushOrRace::CreateRewardInfoDirect(constants, &items)};
  const auto rules = Bytes(constants, rushOrRace::CreateGetConstDataRespDirect(constants, 30, &rewards));
  // The first state ends at 9 and the later one at 20, which makes it another rush. The bytes 1,
  // 2, 3 with the reward are no board.
  const Server server({Answer(rules, {}, {}),
                       Answer({}, State(9, 3), Board("a", {{"ann", 10, 5}, {"bob", 10, 3}, {"cat", 12, 9}})),
                       Answer({}, State(9, 1), Board("a", {{"ann", 13, 7}})), Answer(reward, State(20, 1), {1, 2, 3}),
                       Answer({}, State(20, 1), Board("b", {{"bob", 1, 1}})), "HTTP/1.1 500 Broken\r\n\r\n"});
  world.clock.GoLive();
  ServerEntryManager::Instance().url = server.url;
  const auto finish = [&](auto asked) {
    while (!asked.IsDone()) world.StepLive();
    return asked.await_resume();
  };
  RushOrRaceManager race;
  race.Initialize(RushOrRaceManager::Type::Race);

  EXPECT_TRUE(finish(race.RequestGetConstData()));
  EXPECT_EQ(race.openLevel, 30);
  EXPECT_EQ(race.rewards.at(0), (Goods{{Item::Lives, 5}}));
  EXPECT_TRUE(finish(race.RequestGetCurrentState("ann")));
  // Places count from 0: cat leads with 12 stars, then bob, who has had his 10 since 3, then ann
  // with 10 since 5.
  EXPECT_EQ(race.board->RankingOf("ann"), 2);
  // There was no state before, which is shown as -1.
  EXPECT_EQ(race.state->prevRanking, -1);
  EXPECT_TRUE(finish(race.RequestGetCurrentState("ann")));
  EXPECT_EQ(race.board->RankingOf("ann"), 0);
  // The second answer brings ann alone, but for the same board "a", so she is updated and bob and
  // cat stay.
  EXPECT_EQ(race.board->users.size(), 3u);
  // The end is still 9, so the ranking 3 of the former state becomes the previous one.
  EXPECT_EQ(race.state->prevRanking, 3);

  EXPECT_EQ(finish(race.RequestGetReward("ann")), 2);
  // The unreadable board leaves the old one in place, where ann is now marked as rewarded.
  EXPECT_TRUE(race.board->Find("ann")->isRewarded);
  EXPECT_EQ(race.state->prevRanking, -1) << "of another rush";
  EXPECT_TRUE(finish(race.RequestGetCurrentState("ann")));
  // The new board "b" does not list ann, so the manager holds no board at all.
  EXPECT_FALSE(race.board);
  EXPECT_FALSE(finish(race.RequestGetReward("ann")));
  race.Clear();
}

}  // namespace
