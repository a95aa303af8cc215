/*
 * Plays the server with two prepared replies and asks it for waiting rewards. The manager has to
 * refuse a request without an app name, read a good reply and turn a failed one into an empty
 * result.
 */
#include "spare/ExchangeRewardManager.h"

#include <gtest/gtest.h>

#include "config/Configuration.h"
#include "net/GameServer.h"
#include "spare/ExchangeReward.fbs.h"
#include "tests/engine/net/Server.h"

TEST(ExchangeRewardManager, TellsWhatWaits) {
  flatbuffers::FlatBufferBuilder answer;
  // FlatBuffers cannot nest tables under construction, so the item is made before the reward and
  // the reward before the response.
  const std::vector items{exchangeReward::CreateItemDirect(answer, "item_drill", 3)};
  const std::vector rewards{
      exchangeReward::CreateRewardDirect(answer, "r1", true, "Sorry!", "Take this.", "bug", &items)};
  answer.Finish(exchangeReward::CreateCheckRewardsRespDirect(answer, &rewards));
  const std::string sealed = GameServer::Seal(answer);
  const Server server({"HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(sealed.size()) + "\r\n\r\n" + sealed,
                       "HTTP/1.1 500 Broken\r\n\r\n"});
  Configuration::Set<std::string>("FunctionGatewayUrl", server.url);
  World world;
  world.clock.GoLive();
  ExchangeRewardManager& manager = ExchangeRewardManager::Instance();
  const auto ask = [&] {
    auto asked = manager.RequestCheckRewards("ann");
    while (!asked.IsDone()) world.StepLive();
    return asked.await_resume();
  };
  // This must fail before anything is sent, or it would use up the good reply that the next call
  // needs.
  EXPECT_FALSE(ask()) << "in nobody's name";
  manager.appName = "Garden";
  const auto waiting = ask();
  ASSERT_TRUE(waiting);
  EXPECT_EQ(waiting->at(0).items.at(0).count, 3);
  EXPECT_FALSE(ask());
  // Loads the configuration again, so the address of the test's server does not stay for later
  // tests.
  Configuration::LoadOrCreate();
}
