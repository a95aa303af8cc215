/*
 * Plays the game's network code against a town of simulated services and compares both ends. Post
 * and Get send their requests through WebRequestHelper to the address of a service, and Finish
 * steps town and world until the answer is there. MakeTrouble decides how a service misbehaves.
 * Lines is the town's log, from which a test can tell a request that arrived from one that ended
 * before it got there.
 */
#include <gmock/gmock.h>

#include "account/AccountRecords.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "net/ConfigManager.h"
#include "net/NetworkChecker.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "remote/RemoteConfigRecords.h"
#include "tests/town/TownGame.h"
#include "time/ServerTime.h"

namespace {

class TownTest : public TownGame {
 protected:
  // Finish gives up after 600 steps of 0.1, a minute, well beyond the five seconds allowed here,
  // so a request that times out still ends in time. Post hands back the body alone and Get the
  // error alone.
  std::string Post(const std::string& service, const std::string& path, const std::string& body) {
    return Finish(WebRequestHelper::Post(town.Root(service) + path, body, 5, {{"apikey", "me"}})).data;
  }
  WebRequestError Get(const std::string& service, const std::string& path) {
    return Finish(WebRequestHelper::Get(town.Root(service) + path, 5)).error;
  }
};

// Both ends share their records; here they meet the wire.
TEST_F(TownTest, SpeaksAsWritten) {
  // The town starts at noon on 2026-08-15, so date and hour are fixed, while minutes and seconds
  // depend on the steps so far.
  EXPECT_THAT(Finish(WebRequestHelper::Get(ServiceAddress("TimeServiceUrl", "api/time.php"), 5)).data,
              testing::MatchesRegex("2026081512[0-9]+"));
  // That noon is 1786795200000 in milliseconds since 1970, hence the leading 17.
  EXPECT_THAT(Finish(WebRequestHelper::Get(ServiceAddress("FunctionGatewayUrl", "getTime?dbUrl=a&bundleId=b"), 5)).data,
              testing::MatchesRegex(R"(\{"now":17[0-9]+,"diff":0\})"));
  EXPECT_EQ(Finish(WebRequestHelper::Get(ServiceAddress("CountryServiceUrl"), 5)).data, R"({"country":"NO"})");
  // The value is a text that happens to hold JSON, and it has to come back as a text, in quotes.
  town.Tell("values", "StoreUpdate", "{}");
  EXPECT_EQ(Post("values", "/getConfig", R"({"platform":"android"})"),
            R"({"result":"success","reason":"","data":[{"name":"StoreUpdate","value":"{}"}]})");
  EXPECT_THAT(
      Post("accounts", "/auth/CreateId", ""),
      testing::MatchesRegex(R"(\{"result":"success","reason":"","userId":".+","password":".+","accessToken":".+"\})"));
  // A refusal gives its reason and still carries the other members, empty.
  EXPECT_EQ(Post("accounts", "/auth/Login", R"({"userId":"u7","password":"p"})"),
            R"({"result":"failure","reason":"there is no such account","accessToken":"","ban_infos":[]})");
  // A wrongly named member is reported by its name and not passed over.
  EXPECT_THAT(Post("accounts", "/auth/Login", R"({"userId":"u7","pass":"p"})"),
              testing::HasSubstr("pass: nobody knows this member"));
}

TEST_F(TownTest, KnowsItsGuestsAgain) {
  // The id and the password come from the first answer, so the login succeeds only if the town has
  // kept the account. A log line holds service, method, path, status and here the user's id.
  const auto account = engine::FromJsonText<CreateIdResponse>(Post("accounts", "/auth/CreateId", ""));
  const LoginParam login{account.userId, account.password};
  const auto answer = engine::FromJsonText<LoginResponse>(Post("accounts", "/auth/Login", engine::ToJsonText(login)));
  EXPECT_EQ(answer.result, "success");
  EXPECT_THAT(town.Lines(), testing::ElementsAre("accounts POST /auth/CreateId 200 " + account.userId,
                                                 "accounts POST /auth/Login 200 " + account.userId));
}

// Holds the one member of the "vantor" settings that is needed here; the description below makes
// it known by name.
struct Section {
  std::string loginUrl;
};
BOOST_DESCRIBE_STRUCT(Section, (), (loginUrl))

TEST_F(TownTest, LeadsTheGameToItself) {
  EXPECT_EQ(ConfigManager::GetConfig<Section>("vantor")->loginUrl, town.Root("accounts"));
  ServerTime& clock = ServerTime::Instance();
  Run(2);
  EXPECT_TRUE(clock.IsValidServerTime());
  // The list has to match as a whole: one HEAD, then one GET, and no further request in those two
  // seconds.
  EXPECT_THAT(town.Lines(), testing::ElementsAre("clock HEAD /api/time.php 200", "clock GET /api/time.php 200"));
  // Set before the switch, since the request made after it has to bring this name along. The log
  // shows its last part, garden.
  engine::Device::Current().facts.programId = "org.example.garden";
  clock.SwitchToFirebaseAPI(ServiceAddress("DatabaseUrl"));
  Run(2);
  EXPECT_EQ(town.Lines().back(), "functions GET /getTime 200 garden");
}

TEST_F(TownTest, FailsOnDemand) {
  // A trouble holds until the next one for the same service, and an empty one ends it. An answer
  // cut in half is a network error, silence ends in a timeout, and a refusal is a proper answer
  // with the given result.
  town.MakeTrouble("country", town::Trouble("half"));
  EXPECT_TRUE(Get("country", "/").isNetworkError);
  town.MakeTrouble("country", town::Trouble("silence"));
  EXPECT_EQ(Get("country", "/").text, "timeout");
  town.MakeTrouble("country", town::Trouble());
  EXPECT_TRUE(Get("country", "/").IsSuccess());
  town.MakeTrouble("accounts", town::Trouble("refusal:deleted"));
  EXPECT_THAT(Post("accounts", "/auth/Login", "{}"), testing::HasSubstr(R"("result":"deleted")"));
  EXPECT_THROW(town::Trouble("bad day"), std::invalid_argument);

  // One service rests, the others are asked as before.
  town.MakeTrouble("accounts", town::Trouble("503:40"));
  EXPECT_TRUE(Get("accounts", "/").IsServiceUnavailable());
  // The 503 asks for a rest of 40 seconds. Until then a request to accounts ends as unavailable
  // without reaching the town, and the log does not grow. The two lines counted at the end are the
  // one for country and the one for accounts after the rest.
  const std::size_t asked = town.Lines().size();
  EXPECT_TRUE(Get("accounts", "/").IsServiceUnavailable());
  EXPECT_EQ(town.Lines().size(), asked);
  EXPECT_TRUE(Get("country", "/").IsSuccess());
  Run(40);
  Get("accounts", "/");
  EXPECT_EQ(town.Lines().size(), asked + 2);
}

TEST_F(TownTest, TroublesCanMeetOneKindOfRequestAlone) {
  // The narrower name wins: CreateId has its own trouble, country is freed by an empty one, and
  // the rest of accounts falls under "all".
  town.MakeTrouble("all", town::Trouble("503"));
  town.MakeTrouble("accounts/CreateId", town::Trouble("half"));
  town.MakeTrouble("country", town::Trouble());
  // The answer loses its closing brace on the way, yet the account exists. A broken answer does
  // not mean that nothing was done.
  EXPECT_FALSE(Post("accounts", "/auth/CreateId", "").ends_with("}"));
  EXPECT_TRUE(Get("country", "/").IsSuccess());
  EXPECT_TRUE(Get("accounts", "/").IsServiceUnavailable());
  EXPECT_THAT(town.Lines().front(), testing::StartsWith("accounts POST /auth/CreateId 200 u")) << "it was done";
}

TEST_F(TownTest, AnswersComeLateAndConnectionsBreakByItsOwnClock) {
  town.MakeTrouble("country", town::Trouble("late:3"));
  const double begun = world.clock.Real();
  EXPECT_TRUE(Get("country", "/").IsSuccess());
  EXPECT_NEAR(world.clock.Real() - begun, 3, 0.5);
  town.MakeTrouble("clock", town::Trouble("silence"));
  // The trouble of the path beats the silence of its whole service, or the next request would time
  // out.
  town.MakeTrouble("clock/time.php", town::Trouble("cut:2"));
  EXPECT_TRUE(Get("clock", "/api/time.php").IsSuccess());
  Run(1);
  town.MakeTrouble("clock/time.php", town::Trouble("late:20"));  // on the same connection
  // An answer after 20 seconds lies beyond the five that Get waits.
  EXPECT_TRUE(Get("clock", "/api/time.php").isNetworkError);
}

TEST_F(TownTest, NothingIsAnsweredWithoutNetwork) {
  town.MakeTrouble("country", town::Trouble("late:3"));
  const auto asked = WebRequestHelper::Get(town.Root("country") + "/", 5);
  // The answer is due after three seconds and is still on its way. Losing the network has to end
  // the request within two steps, long before the answer or the timeout.
  Run(1);
  engine::SetReachability(engine::Reachability::None);
  Run(0.2);
  ASSERT_TRUE(asked.IsDone());
  EXPECT_TRUE(Get("country", "/").isNetworkError);
  // The one line is from the first request; the second failed without reaching the town.
  EXPECT_EQ(town.Lines().size(), 1U);
}

TEST_F(TownTest, TwoTownsOnOneFileAreOne) {
  // Lies in the fixture's folder, which outlives both towns. The file is the one thing they are
  // given in common.
  const std::string file = settings.Path() + "/town.db";
  const auto phone = std::make_unique<town::Town>(file), tablet = std::make_unique<town::Town>(file);
  const auto post = [&](town::Town& town, const std::string& service, const std::string& path, const std::string& body,
                        const std::string& token) {
    return Finish(WebRequestHelper::Post(town.Root(service) + path, body, 5, {{"Authorization", "Bearer " + token}}))
        .data;
  };
  const auto account = engine::FromJsonText<CreateIdResponse>(post(*phone, "accounts", "/auth/CreateId", "", ""));
  const std::string login = engine::ToJsonText(LoginParam{account.userId, account.password});
  const auto second = engine::FromJsonText<LoginResponse>(post(*tablet, "accounts", "/auth/Login", login, ""));
  // The first token still holds after a login elsewhere, and the phone's town accepts the one that
  // the tablet's town gave out.
  for (const std::string& token : {account.accessToken, second.accessToken})
    EXPECT_THAT(post(*phone, "gifts", "/LoadItems", "{}", token), testing::HasSubstr("success"));
}

TEST_F(TownTest, TheGameSeesWhetherItIsThere) {
  std::string heard;
  const auto listen = [&](bool isReachable) { heard += isReachable ? '+' : '-'; };
  GlobalNetworkChecker::AddListener(listen);
  town.MakeTrouble("functions", town::Trouble("503"));
  GlobalNetworkChecker::SetCheckerWithHttpHead(ServiceAddress("GameFunctionsUrl", "entry"), {5, 2, 600});
  Run(1);
  EXPECT_EQ(heard, "+");  // an error is an answer
  // A new listener hears the present state at once. The same one is now entered twice, so a change
  // adds two signs from here on.
  GlobalNetworkChecker::AddListener(listen);
  EXPECT_EQ(heard, "++");
  engine::SetReachability(engine::Reachability::None);
  Run(1);
  EXPECT_EQ(heard, "++--");
  EXPECT_FALSE(GlobalNetworkChecker::IsReachable());
  engine::SetReachability(engine::Reachability::Local);
  GlobalNetworkChecker::SetCheckerWithHttpHead("", {5, 2, 600});
  // The network is back, but the verdict takes its time: nothing is heard for 7.5 seconds. It
  // falls within the next second and is told although it is the same as the last one.
  Run(7.5);
  EXPECT_EQ(heard, "++--");
  Run(1);
  EXPECT_EQ(heard, "++----");
}

}  // namespace
