/*
 * Sends one typed request to a local server and reads the JSON reply back into its record.
 */
#include "spare/servers/MarvaneSeasons.h"

#include <gtest/gtest.h>

#include "engine/data/Resources.h"
#include "engine/net/Http.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/spare/servers/Replies.h"

TEST(MarvaneSeasons, AskEachByItsOwnRecord) {
  World world;
  // The null player must come out as an empty optional, while the season is filled.
  const std::string text =
      R"({"result": "success", "season": {"seasonId": "s7", "seasonNumber": 7, "isAlive": true}, "player": null})";
  const Server server({ReplyWith(text)});
  const TemporaryFolder settings;
  // The address is known once the server runs, so the settings are written afterwards and then
  // opened beside the usual resources.
  settings.Write(
      "tsbs.configuration.json",
      R"({"TargetEnv": "production", "configs": {"production": {"marvane": {"url": ")" + server.url + R"("}}}})");
  engine::Resources::Open(engine::Resources::Folder(), settings.Path());
  engine::SetReachability(engine::Reachability::Local);
  world.clock.GoLive();
  Task<Reply<marvane::SeasonGetOngoingResponse>> asked = marvane::Ask(marvane::seasonGetOngoing, {});
  while (!asked.IsDone()) world.StepLive();
  const auto reply = asked.await_resume();
  ASSERT_TRUE(reply);
  EXPECT_EQ(reply->season->seasonId, "s7");
  EXPECT_FALSE(reply->player);
  // An empty request still sends a JSON object as its body.
  EXPECT_TRUE(server.asked.at(0).ends_with("{}"));
  // Reachability and settings are global, so both are put back before the temporary folder goes.
  engine::SetReachability({});
  engine::Resources::Open(engine::Resources::Folder());
}
