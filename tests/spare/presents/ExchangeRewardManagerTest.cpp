/*
 * Asks a local server with prepared replies for exchange rewards and follows them into the wallet.
 * The replies are FlatBuffers messages built here and handed out in the order in which they are
 * listed, so a test must send its requests in exactly that order. The manager is tested alone
 * first, then together with the extension, which grants a silent reward at once and turns the
 * other into a letter.
 */
#include "spare/servers/ExchangeRewardManager.h"

#include <gtest/gtest.h>

#include "config/Configuration.h"
#include "presents/Letters.h"
#include "spare/presents/ExchangeRewardExtension.h"
#include "spare/servers/ExchangeReward.fbs.h"
#include "tests/LobbyTest.h"
#include "tests/spare/servers/Replies.h"
#include "wallet/Items.h"

namespace {

using flatbuffers::FlatBufferBuilder;

// One reward for each name, of three hammers. The first comes without a popup.
std::string Rewards(const std::vector<const char*>& ids) {
  FlatBufferBuilder answer;
  // Built before the rewards, because FlatBuffers cannot start one table inside another. All
  // rewards share this one list of items.
  const std::vector items{exchangeReward::CreateItemDirect(answer, Item::Hammer, 3)};
  std::vector<flatbuffers::Offset<exchangeReward::Reward>> rewards;
  for (const char* id : ids)
    rewards.push_back(
        exchangeReward::CreateRewardDirect(answer, id, rewards.empty(), "Sorry!", "Take this.", "bug", &items));
  return ReplyWith(answer, exchangeReward::CreateCheckRewardsRespDirect(answer, &rewards));
}

std::string Started() {
  FlatBufferBuilder answer;
  return ReplyWith(answer, exchangeReward::CreateStartConsumeRewardResp(answer, 1));
}
std::string Ended() {
  FlatBufferBuilder answer;
  return ReplyWith(answer, exchangeReward::CreateEndConsumeRewardResp(answer));
}

}  // namespace

TEST(ExchangeRewardManager, TellsWhatWaits) {
  World world;
  // Only two replies for three questions: the first question is asked without an app name and must
  // not use one up.
  const Server server({Rewards({"r1"}), "HTTP/1.1 500 Broken\r\n\r\n"});
  Configuration::Set<std::string>("FunctionGatewayUrl", server.url);
  // The server answers in real time, so the clock has to follow it instead of being stepped by
  // hand.
  world.clock.GoLive();
  ExchangeRewardManager& manager = ExchangeRewardManager::Instance();
  const auto ask = [&] {
    auto asked = manager.RequestCheckRewards("ann");
    while (!asked.IsDone()) world.StepLive();
    return asked.await_resume();
  };
  EXPECT_FALSE(ask()) << "in nobody's name";
  manager.appName = "Garden";
  const auto waiting = ask();
  ASSERT_TRUE(waiting);
  EXPECT_EQ(waiting->at(0).items.at(0).count, 3);
  // The second reply is an error 500. It yields an empty result, not an exception.
  EXPECT_FALSE(ask());
}

TEST(ExchangeRewardManager, ReadsWhatStandsInTheDatabase) {
  // In the raw string the JSON holds an escaped backslash, so parsing leaves a backslash and an n.
  // Read then turns the two into a real line break. Nothing is said of a popup, which counts as
  // without one.
  const auto reward = ExchangeRewardManager::Reward::Read(
      "r1", engine::Json::Parse(R"({"msg": "Take\\nthis.", "items": {"hammer": 3}})"));
  EXPECT_TRUE(reward.withoutPopup);
  EXPECT_EQ(reward.message, "Take\nthis.");
  EXPECT_EQ(reward.items.at(0).count, 3);
}

TEST_F(LobbyTest, ExchangeRewardsComeSilentlyOrAsLetters) {
  // One check, then a start and an end for each of the two rewards: the first pair for "silent",
  // the second for "told".
  const Server server({Rewards({"silent", "told"}), Started(), Ended(), Started(), Ended()});
  OpenAfter(3);
  const int hammers = Wallet::GetItemCount(Item::Hammer);
  const auto finish = [this](auto task) {
    while (!task.IsDone()) world.Step(0.01);
  };
  ExchangeRewardExtension& extension = ExchangeRewardExtension::Instance();
  finish(extension.CheckRewards());
  EXPECT_TRUE(extension.rewardInfos.empty()) << "nobody has named the game, so nothing is asked";
  Configuration::Set<std::string>("FunctionGatewayUrl", server.url);
  ExchangeRewardManager::Instance().appName = "Garden";
  finish(extension.CheckRewards());
  finish(extension.CheckAndConsumeReward());
  // Only the silent reward has been paid, 3 hammers. The other waits as a letter and pays its 3
  // when that is taken, 6 in all.
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), hammers + 3);
  const Letter letter = Letters::Instance().TakeNext();
  EXPECT_EQ(letter.title + letter.words, "Sorry!Take this.");
  finish(letter.take());
  EXPECT_EQ(Wallet::GetItemCount(Item::Hammer), hammers + 6);
  EXPECT_FALSE(Letters::Instance().HasPending());
}
