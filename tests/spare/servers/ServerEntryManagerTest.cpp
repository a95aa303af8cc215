/*
 * Sends a request to a scripted server and writes down, in one shared list, what the listeners and
 * the reply callback hear. The first answer is a full entry response with an error code, a time
 * difference and two states; the second is a plain HTTP failure. The order of the words in the
 * list is part of what is checked.
 */
#include "spare/servers/ServerEntryManager.h"

#include <gmock/gmock.h>

#include "spare/servers/ServerEntry.fbs.h"
#include "tests/spare/servers/Replies.h"

using testing::ElementsAre;

TEST(ServerEntryManagerTest, TellsStatesToWhoeverListens) {
  World world;
  flatbuffers::FlatBufferBuilder answer;
  const std::vector<std::uint8_t> state{7}, data{1, 2};
  // Nobody listens for the second state, so it has to pass without a sound and without harm.
  const std::vector states{serverEntry::CreateStateBaseDirect(answer, "race_state", &state),
                           serverEntry::CreateStateBaseDirect(answer, "nobody's", &state)};
  const Server server({ReplyWith(answer, serverEntry::CreateEntryRespDirect(answer, 4, &data, &states, 99)),
                       "HTTP/1.1 500 Broken\r\n\r\n"});
  world.clock.GoLive();
  ServerEntryManager& entry = ServerEntryManager::Instance();
  entry.url = server.url;
  std::vector<std::string> heard;
  const auto hear = [&](const std::string& what, auto value) { heard.push_back(what + std::to_string(value)); };
  entry.onError.Add([&](int code) { hear("error ", code); });
  entry.onTimeDiff.Add([&](std::int64_t difference) { hear("time ", difference); });
  EXPECT_EQ(entry.AddStateChangedListener("race_state", [&](const auto& bytes) { hear("state ", bytes.at(0)); }), 1);
  const auto send = [&] {
    auto sent = entry.Send("Race/getReward", {5}, [&](const auto& reply) { hear("code ", reply.code); });
    while (!sent.IsDone()) world.StepLive();
    return sent.await_resume();
  };
  EXPECT_EQ(send().data, data);
  // The reply callback comes after error and time but before the states.
  EXPECT_THAT(heard, ElementsAre("error 4", "time 99", "code 4", "state 7"));
  heard.clear();
  EXPECT_FALSE(send().data);
  // A failed request has no data and reports code -1, this time to the callback first and to
  // onError after it.
  EXPECT_THAT(heard, ElementsAre("code -1", "error -1"));
}
