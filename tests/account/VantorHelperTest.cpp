/*
 * Plays the login of VantorHelper against scripted HTTP answers and checks the requests sent, the
 * results reported and what stays in the preferences. A test hands over its answers in order: one
 * for a request that precedes the login proper, then one for CreateId or Login. Each start
 * replaces server and world but keeps the preferences, so a second login in a test finds the
 * account of the first. Log lines and analytics events are gathered as well, to search them for
 * the password.
 */
#include "account/VantorHelper.h"

#include "account/BackendRequestHeader.h"
#include "account/NetworkRecoveryHelper.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "tests/account/ScriptedServer.h"
#include "tests/analytics/EventLog.h"

using engine::Preferences;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* stored = "VANTOR_LOGIN_INFO";
const std::string created = R"({"result":"success","userId":"u7","password":"perle","accessToken":"t1"})";

class VantorHelperTest : public ScriptedServer {
 protected:
  // Starts the game and waits for the end of its login.
  bool Login(std::vector<std::string> answers) {
    // The listener is added before Init so that no result is missed. It does not outlast the next
    // Start: two logins in one test leave two entries in ends, not three.
    Start(std::move(answers));
    events.emplace();
    VantorHelper::CheckAccountDeletion();
    VantorHelper::OnCompleteInit().Add([this](LoginResult result, LoginBridge::TYPE) { ends.push_back(result); });
    VantorHelper::Init();
    return Finish(VantorHelper::WaitReady());
  }
  // Counts from zero, so 1 is the CreateId or Login request. A request that was not made throws
  // out of at() and fails the test.
  std::string Request(std::size_t number) { return server->asked.at(number); }

  std::vector<LoginResult> ends;
  std::optional<EventLog> events;
};

TEST_F(VantorHelperTest, TheFirstStartMakesAnAccountAndEachLaterOneLogsItIn) {
  EXPECT_TRUE(Login({Answer(""), Answer(created)}));
  EXPECT_TRUE(VantorHelper::IsReady());
  EXPECT_THAT(Request(1), AllOf(HasSubstr("POST /auth/CreateId"), Not(HasSubstr("Authorization"))));
  // The password may reach the preferences only in sealed form, yet the second login below has to
  // send it in plain text again, which shows that it can be unsealed.
  EXPECT_THAT(Preferences::GetText(stored), Not(HasSubstr("perle")));

  const std::string bans = R"("ban_infos":[{"reason":"TEAM_CHAT_BAN","expiredAt":"2026-08-15T21:00:00+09:00"}])";
  // A ban from the team chat does not stop the login, unlike the LOGIN_BAN further down.
  EXPECT_TRUE(Login({Answer(""), Answer(R"({"result":"success","accessToken":"t2",)" + bans + "}")}));
  EXPECT_THAT(Request(1), AllOf(HasSubstr("POST /auth/Login"), HasSubstr("userId: u7"),
                                HasSubstr(R"({"userId":"u7","password":"perle"})")));
  // 21:00 at +09:00 is 12:00 in UTC.
  EXPECT_EQ(VantorHelper::BanInfos().at(0).expiredAtUtc, engine::Date(2026, 8, 15, 12));
  EXPECT_EQ(engine::HeaderOf(BackendRequestHeader().Headers(), "Authorization"), "Bearer t2");
  EXPECT_EQ(engine::HeaderOf(BackendRequestHeader("own").Headers(), "Authorization"), "Bearer own");
  EXPECT_THAT(ends, testing::ElementsAre(LoginResult::Success, LoginResult::Success));
  EXPECT_THAT(log, Not(HasSubstr("perle")));
}

TEST_F(VantorHelperTest, AnOldAccountIsSealedAndOneWrongCharacterDoesNotCostIt) {
  const std::string copy = std::string(stored) + ".copy", damaged = R"({"userId":"u8","password":"sealed:AAAA"})";
  const std::vector<std::string> welcome{Answer(""), Answer(R"({"result":"success","accessToken":"t2"})")};
  // An account in the old form, with its password in plain text and without a copy. One login has
  // to replace it by two sealed records.
  Preferences::SetText(stored, R"({"userId":"u7","password":"perle"})");
  EXPECT_TRUE(Login(welcome));
  for (const std::string& key : {std::string(stored), copy})
    EXPECT_THAT(Preferences::GetText(key), AllOf(HasSubstr("u7"), Not(HasSubstr("perle"))));

  // Damages one record at a time. In the second round the copy is broken, so the user can only
  // come from the main record, which the login of the first round must have repaired.
  for (const std::string& key : {std::string(stored), copy}) {
    Preferences::SetText(key, damaged);
    EXPECT_TRUE(Login(welcome));
    EXPECT_EQ(VantorHelper::UserId(), "u7") << key;
  }

  // With both records unreadable a new account is made, but the old text is kept under a key of
  // its own instead of being overwritten.
  for (const std::string& key : {std::string(stored), copy}) Preferences::SetText(key, damaged);
  EXPECT_TRUE(Login({Answer(""), Answer(created)}));
  EXPECT_THAT(Preferences::GetText(std::string(stored) + ".unreadable-1"), HasSubstr("AAAA"));
}

TEST_F(VantorHelperTest, AFailedLoginEndsOnceAndTellsNoSecret) {
  // A 500 to the first request counts as a missing network, while a 503 means maintenance at
  // either request. The later cases break the account answer itself: "\q" is no valid JSON escape,
  // and a list does not fit userId. Their reasons name the line or the field but must not quote
  // the content, which holds the password.
  const struct {
    std::vector<std::string> answers;
    LoginResult result;
    std::string reason;
  } cases[] = {
      {{Answer("", "500 No")}, LoginResult::NetworkError, "Network is not connected"},
      {{Answer("", "503 No")}, LoginResult::ServiceUnavailable, "service unavailable"},
      {{Answer(""), Answer("", "503 No")}, LoginResult::ServiceUnavailable, "service unavailable"},
      {{Answer(""), Answer(R"({"result":"success","userId":"u7","password":"perle\q"})")},
       LoginResult::TSNLoginFail,
       "CreateId fail. Backend.CreateId error:DeserializeFailed message:json is broken in line 1"},
      {{Answer(""), Answer(R"({"result":"success","userId":["perle"]})")},
       LoginResult::TSNLoginFail,
       "CreateId fail. Backend.CreateId error:DeserializeFailed message:json does not fit at userId"},
      {{Answer(""), Answer(R"({"result":"success","userId":"u7"})")},
       LoginResult::TSNLoginFail,
       "CreateId fail. Backend.CreateId error:DeserializeFailed message:the answer holds no account"},
      {{Answer(""), Answer(R"({"result":"failure","reason":"too many"})")},
       LoginResult::TSNLoginFail,
       "CreateId fail. Backend.CreateId error:ServerError message:too many"},
  };
  for (const auto& expected : cases) {
    ends.clear();
    EXPECT_FALSE(Login(expected.answers));
    EXPECT_THAT(ends, testing::ElementsAre(expected.result)) << expected.reason;
    EXPECT_EQ(VantorHelper::OnCompleteInitFailReason(), expected.reason);
    // Since no failed case leaves an account behind, the next one begins with CreateId again.
    EXPECT_FALSE(Preferences::Has(stored));
    // The events join the log, so one search covers both.
    for (const std::string& event : events->Take()) log += event;
    EXPECT_THAT(log, Not(HasSubstr("perle")));
  }
}

// It may have begun before there was a network.
TEST_F(VantorHelperTest, WhoeverWaitsForALoginThatFailsTriesAgain) {
  // The 500 uses up the first attempt. The other two answers serve the second one, which
  // EnsureVantorReadyAsync has to begin by itself.
  Start({Answer("", "500 No"), Answer(""), Answer(created)});
  VantorHelper::Init();
  EXPECT_TRUE(Finish(NetworkRecoveryHelper::EnsureVantorReadyAsync()));
}

TEST_F(VantorHelperTest, AServersRefusalOfTheTokenEndsTheSession) {
  EXPECT_TRUE(Login({Answer(""), Answer(created)}));
  std::vector<LoginState> heard;
  // Notes the state at the moment of the call: listeners still see Connected, so they are told
  // before the state changes. The second SetSessionExpire tells nobody.
  VantorHelper::OnSessionExpired().Add([&] { heard.push_back(VantorHelper::CurrentState()); });
  VantorHelper::SetSessionExpire();
  VantorHelper::SetSessionExpire();
  EXPECT_THAT(heard, testing::ElementsAre(LoginState::Connected));
  EXPECT_FALSE(VantorHelper::IsReady());
  Finish(VantorHelper::ManualInitAsync());
  EXPECT_EQ(VantorHelper::CurrentState(), LoginState::SessionExpired);
  // Still the two requests of the first login: once the session has expired, ManualInitAsync does
  // not ask the server again.
  EXPECT_EQ(server->asked.size(), 2u);
}

TEST_F(VantorHelperTest, AnAccountThatIsGoneTakesItsPlayerAlong) {
  const struct {
    std::string answer, title;
  } cases[] = {
      {R"({"result":"deleted"})", "Account Deleted"},
      {R"({"result":"success","accessToken":"t2","ban_infos":[{"reason":"LOGIN_BAN"}]})", "Account Banned"},
  };
  for (const auto& [answer, title] : cases) {
    EXPECT_TRUE(Login({Answer(""), Answer(created)}));
    Preferences::SetInt("stars", 5);
    Start({Answer(""), Answer(answer), Answer(R"({"result":"success"})")});
    std::string shown;
    // The comma stores the title and then returns true as the answer to the alert.
    engine::Alerts::Current().answerer = [&](const engine::Alert& alert) { return shown = alert.title, true; };
    VantorHelper::Init();
    for (int frame = 0; frame < 100 && !engine::LifeCycle::Current().IsQuitting(); ++frame) world->Step(0.05);
    EXPECT_TRUE(engine::LifeCycle::Current().IsQuitting());
    EXPECT_EQ(shown, title);
    // The game quits with everything still in place. The data goes at the next
    // CheckAccountDeletion, which Login calls ahead of Init at each start; that is also why the
    // second case can create its account anew.
    EXPECT_EQ(Preferences::GetInt("stars"), 5);
    VantorHelper::CheckAccountDeletion();
    EXPECT_FALSE(Preferences::Has("stars") || Preferences::Has(stored));
  }
}

TEST_F(VantorHelperTest, TellsInThePlayersLanguageWhenServersAreBack) {
  setenv("TZ", "Europe/Berlin", 1);
  // The C library takes over a changed TZ for local times at tzset, so the call is repeated when
  // the variable is removed.
  tzset();
  Start({Answer("", "503 No\r\nRetry-After: Tue, 03 Mar 2026 13:05:00 GMT")});
  world->clock.SetUtc(engine::Date(2026, 3, 3, 13).ticks);
  EXPECT_EQ(VantorHelper::GetServiceUnavailableMessage(), "");
  VantorHelper::Init();
  EXPECT_FALSE(Finish(VantorHelper::WaitReady()));
  // 13:05 GMT is 14:05 in Berlin, which is one hour ahead in early March. Dutch has no text of its
  // own here and gets the English one.
  const std::pair<const char*, const char*> cases[] = {
      {"en", "The server is under maintenance.\nPlease try again after Mar 3, 2:05 PM."},
      {"de", "Der Server wird gerade gewartet.\nBitte versuche es nach 3. Mar 14:05 erneut."},
      {"ja", "サーバーメンテナンス中です。\n3/3 14:05 以降に再度お試しください。"},
      {"nl", "The server is under maintenance.\nPlease try again after Mar 3, 2:05 PM."}};
  // A reference into the device's facts, so each change counts for the next message without a new
  // login.
  std::string& language = engine::Device::Current().facts.language;
  for (const auto& [code, message] : cases) {
    language = code;
    EXPECT_EQ(VantorHelper::GetServiceUnavailableMessage(), message);
  }
  language = "en";
  unsetenv("TZ");
  tzset();
}

}  // namespace
