/*
 * Checks how JsonService turns a server's answer into a Reply: a success, a refusal with its
 * reason, or silence when nothing usable came. The tests script the answers, ask as the session's
 * player or in the name of an Asker, and look at the error, the rows and what became of the
 * session.
 */
#include "account/JsonService.h"

#include "account/VantorHelper.h"
#include "account/VantorState.h"
#include "tests/account/ScriptedServer.h"

using testing::HasSubstr;
using testing::Not;
using vantor::ErrorCode;

namespace {

struct Member {
  std::string name;
  int stars = 0;
};
BOOST_DESCRIBE_STRUCT(Member, (), (name, stars))

struct Team {
  std::string result, reason;
  Rows<Member> members;
  // Unlike `members`, this keeps an empty place for a row that cannot be read, so the rows after
  // it do not move up.
  Rows<std::optional<Member>> ranked;
};
BOOST_DESCRIBE_STRUCT(Team, (), (result, reason, members, ranked))

class JsonServiceTest : public ScriptedServer {
 protected:
  JsonService service{"vantor", "loginUrl"};

  Reply<Team> Ask(const std::string& answer, const vantor::Asker& asker = {}) {
    Start({answer});
    // Set anew before each question, since a case that ended the session would spoil the next one.
    vantor::VantorState::Current().accessToken = "t1";
    vantor::VantorState::Current().currentState = LoginState::Connected;
    return Finish(service.Ask<Team>("/getTeam", asker));
  }
};

const std::string refusedToken = R"({"result":"failure","reason":"Invalid authentication credentials"})";

TEST_F(JsonServiceTest, OnlyAFailureThatRefusesTheSessionsTokenEndsIt) {
  // Here the refusing words are only a member's name, which must not end the session.
  const std::string named = R"({"result":"success","members":[{"name":"Invalid authentication credentials"}]})";
  const struct {
    std::string answer;
    vantor::Asker asker;
    ErrorCode error;
  } cases[] = {
      {Answer(refusedToken), {}, ErrorCode::SessionExpired},
      {Answer(refusedToken, "401 No"), {}, ErrorCode::SessionExpired},
      {Answer(refusedToken), {.accessToken = "t1"}, ErrorCode::SessionExpired},
      {Answer(refusedToken), {.userId = "u2", .accessToken = "t2"}, ErrorCode::ServerError},
      {Answer(refusedToken, "401 No"), {.accessToken = "t2"}, ErrorCode::NetworkError},
      {Answer(named), {}, ErrorCode::None},
      {Answer(named.substr(0, named.size() - 1)), {}, ErrorCode::DeserializeFailed},
  };
  // The session holds t1. A refused t2 leaves it alone: with a plain status that is a ServerError,
  // with a 401 a NetworkError.
  for (const auto& [answer, asker, error] : cases) {
    EXPECT_EQ(Ask(answer, asker).error, error) << answer;
    EXPECT_EQ(VantorHelper::IsReady(), error != ErrorCode::SessionExpired) << answer;
  }
}

TEST_F(JsonServiceTest, TellsARefusalFromSilence) {
  const Reply<Team> refusal = Ask(Answer(R"({"result":"full","reason":"no place","members":[{"name":"Ann"}]})"));
  EXPECT_TRUE(refusal.IsRefusal());
  EXPECT_EQ(refusal.reason, "no place");
  EXPECT_EQ(refusal->members.at(0).name, "Ann");
  service.yes = JsonService::Yes::AnythingButFailure;
  EXPECT_TRUE(Ask(Answer(R"({"result":"full"})")));
  EXPECT_TRUE(Ask(Answer(R"({"result":"failure"})")).IsRefusal());
  for (const std::string& answer : {Answer(""), Answer("[]"), Answer(R"({"result":"success","members":3})"),
                                    Answer(R"({"result":"success"})", "500 No"), Answer("", "503 No")})
    EXPECT_TRUE(Ask(answer).IsSilence()) << answer;
}

TEST_F(JsonServiceTest, AnAnswerToThePlayerBeforeIsNone) {
  for (const bool isNamed : {false, true}) {
    Start({Answer(R"({"result":"success"})")});
    vantor::VantorState::Current().SetInfo({"ann", "secret"});
    // The player changes while the question is on its way. A question of the session then gets
    // silence, but one that names its asker keeps its answer.
    auto asked = service.Ask<Team>("/getTeam", isNamed ? vantor::Asker{"ann", "t1"} : vantor::Asker{});
    vantor::VantorState::Current().SetInfo({"ben", "secret"});
    EXPECT_EQ(Finish(std::move(asked)).IsSilence(), !isNamed);
  }
}

TEST_F(JsonServiceTest, ABadRowCostsNoOther) {
  // 4000000000 is beyond an int's 2147483647, so two of the four rows are bad: null and this one.
  // Bob's missing stars are no fault.
  const std::string rows = R"([{"name":"Ann","stars":3},null,{"name":"perle","stars":4000000000},{"name":"Bob"}])";
  // Of a length that is read beside the main thread.
  const std::string answer = R"({"result":"success","members":)" + rows + R"(,"ranked":)" + rows + "}";
  for (const std::size_t blanks : {0, 20'000}) {
    const Reply<Team> reply = Ask(Answer(answer + std::string(blanks, ' ')));
    ASSERT_TRUE(reply);
    ASSERT_EQ(reply->members.size(), 2u);
    EXPECT_EQ(reply->members[1].name, "Bob");
    ASSERT_EQ(reply->ranked.size(), 4u);
    EXPECT_FALSE(reply->ranked[1] || reply->ranked[2]);
    EXPECT_EQ(reply->ranked[3]->name, "Bob");
  }
  EXPECT_THAT(log, HasSubstr("A row is no such record: json does not fit at stars"));
  // The log names the field that did not fit, but not what else the row held.
  EXPECT_THAT(log, Not(HasSubstr("perle")));
}

TEST_F(JsonServiceTest, AFormTravelsCompressedInTheNameOfWhoeverAsks) {
  Start({Answer(R"({"result":"success"})")});
  EXPECT_TRUE(Finish(service.AskWithForm<Team>("/save", "a=1", {.userId = "u2", .accessToken = "t2"})));
  // The last piece is gzip's first two bytes, right after the blank line that ends the headers.
  EXPECT_THAT(server->asked.at(0),
              testing::AllOf(HasSubstr("POST /save"), HasSubstr("userId: u2"), HasSubstr("Authorization: Bearer t2"),
                             HasSubstr("Content-Encoding: gzip"), HasSubstr("\r\n\r\n\x1f\x8b")));
}

}  // namespace
