#include <gmock/gmock.h>

#include "account/Backend.h"
#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "team/TeamDBController.h"
#include "tests/town/TownGame.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char* townsTeam = "team01";  // open, with free places

class TeamInTownTest : public TownGame {
 public:
  using TownGame::Finish;
  TeamInTownTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    engine::Preferences::SetText("TSNCorlet_UserName_Key", "Ann");
  }
  void Start() {
    VantorHelper::Init();
    team.Initialize(std::make_unique<Corlet>());
  }
  // Until account, team and talk are there.
  void Begin() {
    Start();
    WaitFor([&] { return team.IsSocketConnected() && team.IsTeamDBValid(); });
    EXPECT_TRUE(Finish(team.UpdateMyInfoAsync()));
  }
  void WaitFor(const std::function<bool()>& condition) {
    for (int frame = 0; frame < 300 && !condition(); ++frame) Step();
    EXPECT_TRUE(condition());
  }
  std::vector<std::string> Talk() const {
    std::vector<std::string> talk;
    for (const ChatMessage& line : team.Chats()) talk.push_back(line.Sender + ": " + line.Message);
    return talk;
  }

  TeamDBController& team = TeamDBController::Instance();
};

// Another player, who does everything by hand.
class Friend {
 public:
  Friend(TeamInTownTest& game, std::string name) : game_(game), name_(std::move(name)) {
    const CreateIdResponse account = game.Finish(vantor::Backend::CreateId()).record;
    asker_ = {account.userId, account.accessToken};
    talk_.SpeakFor(account.userId);
    World::Current().arrives.Add([this] { talk_.Listen(); });
    game.WaitFor([this] { return talk_.Connected(); });
  }

  const std::string& Id() const { return asker_.userId; }
  // The reason against it, or nothing.
  template <class Question, class Answer>
  std::string Ask(const TeamRequests::Row<Question, Answer>& row, const Question& question) {
    return game_.Finish(TeamRequests::server.Ask<Answer>(row.path, question, asker_)).reason;
  }
  std::string Join(const std::string& team) {
    const std::string reason = Ask(TeamRequests::createMember, {.teamId = team, .name = name_, .score1 = 99});
    Say("enterTeamChat", TeamChatRequestData{team, Id(), name_});
    return reason;
  }
  template <class Record>
  void Say(const char* event, const Record& record) {
    EXPECT_TRUE(game_.Finish(talk_.Say(event, record)));
  }
  void Say(const std::string& team, const std::string& words) {
    Say("chat", ChatRequestData{team, "n", "", Id(), name_, words});
  }

  std::vector<std::string> heard;  // events with their records

 private:
  TeamInTownTest& game_;
  std::string name_;
  vantor::Asker asker_;
  TSNChatServerConnector talk_{
      [this](const std::string& event, const engine::Json& record) { heard.push_back(event + " " + record.Text()); }};
};

TEST_F(TeamInTownTest, ATeamIsFoundedAndTalksAndIsLeft) {
  Begin();
  EXPECT_FALSE(team.HasTeam());
  const auto created = Finish(team.CreateMyTeamAsync("Moths", "By the lamp", 12, 0, false));
  EXPECT_EQ(created.error, DBErrorCode::None);
  EXPECT_EQ(created.data.Name, "Moths");
  EXPECT_EQ(created.data.BadgeIndex, 12);
  EXPECT_EQ(team.MyData().Rank, MemberRank::Leader);
  EXPECT_EQ(team.MyData().TeamId, team.TeamData().UId);
  EXPECT_EQ(Finish(team.SendNormalChatMessageAsync("Hello?")).error, DBErrorCode::None);
  WaitFor([&] { return team.Chats().size() == 2; });
  EXPECT_THAT(Talk(), ElementsAre("Ann: Ann joined the team!", "Ann: Hello?"));
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::None);
  EXPECT_FALSE(team.HasTeam());
  EXPECT_EQ(team.MyData().Rank, MemberRank::None);
  EXPECT_THAT(team.Chats(), IsEmpty());
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::UserNotJoinTeam);
}

TEST_F(TeamInTownTest, LivesAreGivenOnceAndComeOnce) {
  struct Mailbox : Corlet {
    explicit Mailbox(std::vector<std::string>& lives) : lives(lives) {}
    void AfterReceiveHeart(const Heart& heart) override { lives.push_back(heart.SenderName); }
    std::vector<std::string>& lives;
  };
  std::vector<std::string> lives;
  team.Initialize(std::make_unique<Mailbox>(lives));
  Begin();
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::None);
  Friend bob(*this, "Bob");
  EXPECT_EQ(bob.Join(townsTeam), "");

  EXPECT_EQ(Finish(team.RequestHeartAsync()).error, DBErrorCode::None);
  const std::string me = team.MyData().UId;
  WaitFor([&] { return team.GetHeartMessage(me); });
  bob.Say("sendHeart", HeartSendData{townsTeam, me, bob.Id(), "Bob"});
  bob.Say("sendHeart", HeartSendData{townsTeam, me, bob.Id(), "Bob"});
  WaitFor([&] { return !lives.empty(); });
  Run(2);
  EXPECT_THAT(lives, ElementsAre("Bob"));
  EXPECT_THAT(team.GetHeartMessage(me)->HeartSenderIdList, ElementsAre(bob.Id()));

  bob.Say("requestHeart", RequestHeartData{townsTeam, "h", bob.Id(), "Bob", "Bob asking for lives!"});
  WaitFor([&] { return team.GetHeartMessage(bob.Id()); });
  const ChatMessage request = *team.GetHeartMessage(bob.Id());
  EXPECT_EQ(Finish(team.SendHeartAsync(request)).error, DBErrorCode::None);
  EXPECT_EQ(Finish(team.SendHeartAsync(request)).error, DBErrorCode::AlreadySendHeart);
  EXPECT_EQ(team.MyData().HelpCount, 1);
  Run(1);
  EXPECT_THAT(bob.heard, testing::Contains(AllOf(HasSubstr("heartMessage"), HasSubstr("Ann"))));
}

}  // namespace
