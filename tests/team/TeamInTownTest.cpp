/*
 * Runs the shared TeamDBController as the player Ann against a town that the test steps itself,
 * and checks both what she knows and what the town keeps. Tests log in with Begin, or with Start
 * where the login or the chat must come late. Finish brings a request to its answer, but lines,
 * lives and joins arrive over the chat, so WaitFor or Run has to follow before they are checked.
 * Friend plays other members over a chat connection of their own, and MakeTrouble disturbs one
 * path of the town until a default Trouble takes that back.
 */
#include "tests/team/TeamGame.h"
#include "tools/town/Database.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using TeamInTownTest = TeamGame;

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
  // Two lines for one message, because founding the team has already put the join line into the
  // talk.
  WaitFor([&] { return team.Chats().size() == 2; });
  EXPECT_THAT(Talk(), ElementsAre("Ann: Ann joined the team!", "Ann: Hello?"));
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::None);
  EXPECT_FALSE(team.HasTeam());
  EXPECT_EQ(team.MyData().Rank, MemberRank::None);
  EXPECT_THAT(team.Chats(), IsEmpty());
  // Leaving without a team is an error of its own, not a silent success.
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::UserNotJoinTeam);
}

TEST_F(TeamInTownTest, LivesAreGivenOnceAndComeOnce) {
  // Writes into a list that belongs to the test, since the Mailbox itself is handed over to the
  // controller and out of reach.
  struct Mailbox : Corlet {
    explicit Mailbox(std::vector<std::string>& lives) : lives(lives) {}
    void AfterReceiveHeart(const Heart& heart) override { lives.push_back(heart.SenderName); }
    std::vector<std::string>& lives;
  };
  std::vector<std::string> lives;
  // Has to come before Begin, whose Start passes a plain Corlet to Initialize. The test rests on
  // the first one staying in use, or no life would be listed.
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
  // The wait above ends with the first life. These two seconds give the second, equal one time to
  // arrive, so that a double would show in the list.
  Run(2);
  EXPECT_THAT(lives, ElementsAre("Bob"));
  EXPECT_THAT(team.GetHeartMessage(me)->HeartSenderIdList, ElementsAre(bob.Id()));

  bob.Say("requestHeart", RequestHeartData{townsTeam, "h", bob.Id(), "Bob", "Bob asking for lives!"});
  WaitFor([&] { return team.GetHeartMessage(bob.Id()); });
  // Copied before the life is given, so the second send starts from a request that does not name
  // Ann as a giver. The refusal must therefore come from somewhere other than this record.
  const ChatMessage request = *team.GetHeartMessage(bob.Id());
  EXPECT_EQ(Finish(team.SendHeartAsync(request)).error, DBErrorCode::None);
  EXPECT_EQ(Finish(team.SendHeartAsync(request)).error, DBErrorCode::AlreadySendHeart);
  // Two sends, one of them refused, make one help.
  EXPECT_EQ(team.MyData().HelpCount, 1);
  Run(1);
  EXPECT_THAT(bob.heard, testing::Contains(AllOf(HasSubstr("heartMessage"), HasSubstr("Ann"))));
}

// While the game looks how things stand, and while nobody takes the number.
TEST_F(TeamInTownTest, EachHelpCounts) {
  Begin();
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::None);
  Friend bob(*this, "Bob"), eve(*this, "Eve"), ida(*this, "Ida");
  // One whole help: the mate joins and asks, and Ann answers only once the request has reached
  // her, as GetHeartMessage has nothing to give before that.
  const auto help = [&](Friend& mate) {
    mate.Join(townsTeam);
    mate.Say("requestHeart", RequestHeartData{townsTeam, "h", mate.Id(), "", "Lives?"});
    WaitFor([&] { return team.GetHeartMessage(mate.Id()); });
    EXPECT_TRUE(Finish(team.SendHeartAsync(ChatMessage(*team.GetHeartMessage(mate.Id())))).IsSuccess());
  };
  // Asks the town for the count instead of reading MyData, which may be ahead of it.
  const auto known = [&] {
    return Finish(team.GetTeamInfoAsync(townsTeam, true)).data.Members[team.MyData().UId].HelpCount;
  };
  // The look begins before the two helps and its answer is held back, so it can bring a count from
  // before them. That must not undo the 2.
  town.MakeTrouble("teams/teams/members/read", town::Trouble("late:2"));
  team.UpdateMyInfoAsync().Forget();
  help(bob);
  help(eve);
  Run(10);
  EXPECT_EQ(known(), 2);
  town.MakeTrouble("teams/teams/members/updateMetaData", town::Trouble("silence"));
  help(ida);
  // The town still has 2, as it never took the third help. Looking there must not set Ann's own 3
  // back.
  Finish(team.UpdateMyInfoAsync());
  EXPECT_EQ(team.MyData().HelpCount, 3);
  town.MakeTrouble("teams/teams/members/updateMetaData", town::Trouble());
  // Nothing here sends the number again, so the controller has to deliver it by itself once the
  // town answers.
  Run(30);
  EXPECT_EQ(known(), 3);
}

TEST_F(TeamInTownTest, MatesAreAliveAndKind) {
  town.Tell("chat", "mates", "awake");
  Begin();
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::None);
  const std::string me = team.MyData().UId;
  // Only a normal line from somebody else proves that the mates talk; Ann's own join line would
  // not.
  WaitFor([&] {
    return std::ranges::any_of(
        team.Chats(), [&](const ChatMessage& line) { return line.Type == ChatType::Normal && line.SenderId != me; });
  });
  Finish(team.RequestHeartAsync());
  Run(60);
  ASSERT_TRUE(team.GetHeartMessage(me));
  EXPECT_EQ(team.GetHeartMessage(me)->HeartSenderIdList.size(), 3U);

  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::None);
  Finish(team.CreateMyTeamAsync("Moths", "", 1, 0, true));
  // Time for somebody to ask to be let in. The request must be the newest line, and accepting it
  // makes two members, Ann and the newcomer.
  Run(65);
  const ChatMessage request = team.Chats().back();
  EXPECT_EQ(request.Type, ChatType::JoinRequest);
  EXPECT_EQ(Finish(team.AcceptJoinRequestAsync(request)).error, DBErrorCode::None);
  WaitFor([&] { return team.TeamData().Members.size() == 2; });
}

TEST_F(TeamInTownTest, WhoeverIsDeclinedMayAskAgain) {
  constexpr const char* refusing = "team59";
  town.Tell("chat", "mates", "awake");
  Begin();
  // PendingJoinRequest is no failure here: the request is out and waits for a decision, which is
  // why the team counts as pending afterwards.
  EXPECT_EQ(Finish(team.JoinTeamAsync(refusing)).error, DBErrorCode::PendingJoinRequest);
  EXPECT_TRUE(team.IsPendingTeamId(refusing));
  // The refusal has to reach Ann without her asking, and must clear the pending mark, or she could
  // not try again.
  Run(15);
  EXPECT_FALSE(team.IsPendingTeamId(refusing));
  EXPECT_EQ(Finish(team.JoinTeamAsync(refusing)).error, DBErrorCode::PendingJoinRequest);
}

// ---- when nobody answers, or late ----

TEST_F(TeamInTownTest, ATeamWhoseAnswerWasLostIsFoundAgain) {
  Begin();
  town.MakeTrouble("teams/teams/create", town::Trouble("half"));
  // The town has founded the team although its answer is lost, so the controller must look how
  // things stand to report None.
  EXPECT_EQ(Finish(team.CreateMyTeamAsync("Moths", "", 1, 0, false)).error, DBErrorCode::None);
  EXPECT_EQ(team.TeamData().Name, "Moths");
  WaitFor([&] { return !team.Chats().empty(); });
  // Time for a second join line to turn up, if the team were entered twice.
  Run(1);
  EXPECT_THAT(Talk(), ElementsAre("Ann: Ann joined the team!"));
  // Exactly one hit shows that the lost answer did not lead to a second founding. The search does
  // not mind small letters.
  EXPECT_EQ(Finish(team.SearchTeamAsync("moths")).data.size(), 1U);

  town.MakeTrouble("teams/teams/update", town::Trouble("silence"));
  EXPECT_EQ(Finish(team.EditTeamAsync(7, "New", false, 0)).error, DBErrorCode::TransactionFail);
  // Still the badge from the founding, not 7: a change that the town has not confirmed does not
  // show in the team.
  EXPECT_EQ(team.TeamData().BadgeIndex, 1);

  town.MakeTrouble("teams/teams/members/updateScore", town::Trouble("silence"));
  EXPECT_EQ(Finish(team.ChangeNameAsync("Bea")).error, DBErrorCode::TransactionFail);
  EXPECT_EQ(team.MyData().Name, "Ann");
}

// The change is done, its answer is lost, and so is the look at how things stand.
TEST_F(TeamInTownTest, WhatNobodyTellsNowIsFoundLater) {
  Begin();
  // Reading the members is how the controller checks a change whose answer is missing. With this
  // lost too it cannot tell, and reports TransactionFail although the change was made.
  const auto loseLooks = [&](const char* kind) { town.MakeTrouble("teams/teams/members/read", town::Trouble(kind)); };
  town.MakeTrouble("teams/teams/create", town::Trouble("half"));
  loseLooks("half");
  EXPECT_EQ(Finish(team.CreateMyTeamAsync("Moths", "", 1, 0, false)).error, DBErrorCode::TransactionFail);
  loseLooks("none");
  // No request is made here. The controller must look again on its own while time passes, and find
  // the team it had reported as failed.
  WaitFor([&] { return team.TeamData().Name == "Moths"; });
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::None);

  loseLooks("half");
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::TransactionFail);
  loseLooks("none");
  WaitFor([&] { return team.TeamData().Name == "Night Owls"; });
}

TEST_F(TeamInTownTest, TheOthersHearOfWhoeverLeftThoughHisAnswerWasLost) {
  Begin();
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::None);
  Friend bob(*this, "Bob");
  bob.Join(townsTeam);
  town.MakeTrouble("teams/teams/members/delete", town::Trouble("half"));
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::None);
  EXPECT_FALSE(team.HasTeam());
  // Bob hears of it only if the farewell is still announced after the answer to the leaving was
  // lost.
  WaitFor([&] { return utility::Join(bob.heard, '\n').find("Ann has left the team!") != std::string::npos; });
}

TEST_F(TeamInTownTest, TheTeamIsThereASecondAfterALateLogin) {
  Friend bob(*this, "Bob");
  // Bob joins and speaks before Ann has logged in, so she can know his lines only from the history
  // of the talk.
  bob.Join("team00");
  bob.Talk("team00", "Anybody here?");
  town.Tell("teams", "rank", "Member");
  town.MakeTrouble("accounts/CreateId", town::Trouble("late:10"));
  // Not Begin, which would wait as long as it takes: the point is how soon the team is there after
  // the login.
  Start();
  WaitFor([&] { return VantorHelper::IsReady(); });
  // Town and game advance by the same small steps, so the requests for team, members and talk have
  // to fit into one second together.
  RunInFrames(1);
  EXPECT_EQ(team.TeamData().Name, "Lantern Lane");
  EXPECT_EQ(team.TeamData().Members.size(), 13U);
  EXPECT_THAT(Talk(), ElementsAre("Bob: Bob joined the team!", "Bob: Anybody here?"));
}

TEST_F(TeamInTownTest, ALateAnswerBringsNoFormerTeamBack) {
  Begin();
  std::map<std::string, std::string> names = {{"", ""}, {"team01", "Night Owls"}, {"team02", "The Gardeners"}};
  // Runs on each change, so a passing mix of two teams is caught as well as a wrong end. The ids
  // must agree at once; the name may still be empty.
  team.OnMyDataValueChanged.Add([&](const User& me, const Team& known) {
    EXPECT_EQ(me.TeamId, known.UId);
    if (!known.Name.empty()) EXPECT_EQ(known.Name, names.at(known.UId));
  });
  EXPECT_EQ(Finish(team.JoinTeamAsync("team01")).error, DBErrorCode::None);
  town.MakeTrouble("teams/teams/read", town::Trouble("late:2"));
  // All three are under way before the first is finished. The look still asks about team01, and
  // its late answer must not bring that team back after the leaving and the next join.
  auto look = team.UpdateMyInfoAsync();
  auto leave = team.LeaveTeamAsync();
  auto join = team.JoinTeamAsync("team02");
  Finish(std::move(look));
  EXPECT_EQ(Finish(std::move(leave)).error, DBErrorCode::None);
  EXPECT_EQ(Finish(std::move(join)).error, DBErrorCode::None);
  EXPECT_EQ(team.TeamData().Name, "The Gardeners");
}

TEST_F(TeamInTownTest, NoLineIsMissingHoweverOftenTheConnectionBreaks) {
  town.Tell("chat", "mates", "1");
  town.MakeTrouble("chat", town::Trouble("cut:5"));
  int connections = 0;
  // Added before Begin, so that the first connection is counted too.
  team.OnSocketConnectedAction.Add([&] { ++connections; });
  Begin();
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::None);
  std::vector<int> lines;
  // The ids are one character and a running number, so 41 must be followed by 42. A gap, a double
  // or a wrong order fails, and the talk may not get shorter from one change to the next.
  const auto take = [&](const std::vector<ChatMessage>& chats) {
    std::vector<int> now;
    for (const ChatMessage& line : chats) now.push_back(std::stoi(line.UId.substr(1)));
    for (std::size_t i = 1; i < now.size(); ++i) EXPECT_EQ(now[i], now[i - 1] + 1);
    EXPECT_GE(now.size(), lines.size());
    lines = now;
  };
  team.OnMyChatValueChanged.Add(take);
  Run(120);
  EXPECT_GE(lines.size(), 60U);  // a second each, while somebody listens
  // 25 connections in 120 s are one in 4.8 s on average. Trying again without a pause would go far
  // beyond that.
  EXPECT_LE(connections, 25);
}

// Each stands in the talk once, or the player has it back. Of equal ones each counts for itself.
TEST_F(TeamInTownTest, NoWordOfThePlayersIsLostHoweverOftenTheConnectionBreaks) {
  town.MakeTrouble("chat", town::Trouble("cut:5"));
  Begin();
  EXPECT_EQ(Finish(team.JoinTeamAsync(townsTeam)).error, DBErrorCode::None);
  std::map<std::string, int> said, known;
  for (int i = 0; i < 200; ++i) {
    // 200 messages with 50 different texts make four of each. Dropping equal texts as doubles
    // would therefore be noticed.
    const std::string words = std::to_string(i % 50);
    town.Step(0.1);  // which may have hung up: he does not know it yet
    team.SendNormalChatMessageAsync(words).Forget();
    ++said[words];
    world.Step(0.1);
    Run(0.2);
  }
  // With the chat whole again, what is still under way gets 30 s to be heard or to come back.
  town.MakeTrouble("chat", town::Trouble());
  Run(30);
  for (const ChatMessage& line : team.Chats())
    if (line.Type == ChatType::Normal) ++known[line.Message];
  while (const auto line = team.FindUnheardLine()) {
    ++known[line->line.message];
    // Takes the line off the unheard ones; the loop ends only when none is left.
    team.GiveUp(line);
  }
  // Each text must come to 4. A lost line gives 3, and one that stands in the talk and also came
  // back gives 5.
  EXPECT_EQ(known, said);
}

TEST_F(TeamInTownTest, TheTalkGoesOnOnceTheChatIsOpenAgain) {
  town.MakeTrouble("chat", town::Trouble("503"));
  // Begin would wait for a connection that cannot come while the chat refuses.
  Start();
  Run(20);
  EXPECT_FALSE(team.IsSocketConnected());
  town.MakeTrouble("chat", town::Trouble());
  Run(8);
  EXPECT_TRUE(team.IsSocketConnected());
  const std::size_t asked = town.Lines().size();
  Run(30);
  EXPECT_EQ(town.Lines().size(), asked) << "no request waits any more: a WebSocket is all there is";
}

// A town whose tables can be changed by hand.
struct TownOnDiskTest : TemporaryFolder, TeamGame {
  // TemporaryFolder is the first base, so the folder exists before TeamGame opens the database in
  // it, and is removed only after TeamGame is gone.
  TownOnDiskTest() : TeamGame(*this / "town.db") {}
};

TEST_F(TownOnDiskTest, ALineIsHistoryWhateverIsOddAboutIt) {
  Begin();
  EXPECT_EQ(Finish(team.CreateMyTeamAsync("Moths", "", 1, 0, false)).error, DBErrorCode::None);
  EXPECT_EQ(Finish(team.SendNormalChatMessageAsync("Hello?")).error, DBErrorCode::None);
  // Puts a null, a text and an unknown key into the stored lines. Reading must neither drop such a
  // line nor stop at it.
  town::Database(*this / "town.db")
      .Run("update chats set data = json_set(data, '$.expiredAt', null, '$.canReceiveReward', 'x', '$.extra', '[1]')");
  // Forgets the lines held in memory, so that Begin has to read the changed ones from the town.
  team.Clear();
  Begin();
  // Begin waits for the connection and the team, but not for the history of the talk.
  WaitFor([&] { return team.IsTalkKnown(); });
  EXPECT_THAT(Talk(), ElementsAre("Ann: Ann joined the team!", "Ann: Hello?"));
}

// ---- rights ----

TEST_F(TeamInTownTest, AMemberWhoSpeaksByHandMayNoMoreThanTheOthers) {
  Begin();
  EXPECT_EQ(Finish(team.CreateMyTeamAsync("Moths", "", 1, 0, false)).error, DBErrorCode::None);
  const std::string moths = team.MyData().TeamId, me = team.MyData().UId;
  Friend bob(*this, "Bob"), eve(*this, "Eve");
  bob.Join(moths);
  eve.Join(moths);
  EXPECT_EQ(Finish(team.RequestHeartAsync()).error, DBErrorCode::None);
  bob.Say("requestHeart", RequestHeartData{moths, "h", bob.Id(), "Bob", "Bob asking for lives!"});
  // Three join lines and two requests for lives make five. The copies below are worth comparing
  // only once all of that has arrived.
  WaitFor([&] { return team.Chats().size() == 5 && team.TeamData().Members.size() == 3; });
  const Team before = Finish(team.GetTeamInfoAsync(moths, true)).data;
  const std::vector<std::string> talk = Talk();

  EXPECT_EQ(eve.Ask(TeamRequests::update, {.teamId = moths, .description = "Mine"}), "not authorized");
  EXPECT_EQ(eve.Ask(TeamRequests::deleteMember, {bob.Id(), moths, "Kick", ""}), "not authorized");
  EXPECT_EQ(eve.Ask(TeamRequests::updateRank, {eve.Id(), moths, "Co-Leader", ""}), "not authorized");
  EXPECT_EQ(eve.Ask(TeamRequests::refuseJoin, {bob.Id(), moths}), "not authorized");
  // Unlike Ask, a chat event brings no reason back; Say only checks that it went out. Whether it
  // had an effect is seen below, by comparing team and talk with the copies.
  eve.Talk(townsTeam, "Come over to us!");
  eve.Say("chat", ChatRequestData{moths, "n", "", me, "Ann", "I am Ann"});
  eve.Say("chat", ChatRequestData{moths, "s", "accept", bob.Id(), "Bob", "Bob was accepted"});
  eve.Say("sendHeart", HeartSendData{moths, bob.Id(), me, "Ann"});
  eve.Say("deleteChat", DeleteChatRequestData{moths, team.GetHeartMessage(bob.Id())->UId});
  Run(2);
  EXPECT_EQ(Finish(team.GetTeamInfoAsync(moths, true)).data, before);
  EXPECT_EQ(Talk(), talk);
  EXPECT_THAT(team.GetHeartMessage(bob.Id())->HeartSenderIdList, IsEmpty());

  // Whoever is removed hears of it, and no more.
  EXPECT_EQ(Finish(team.KickMemberAsync(eve.Id(), "Eve")).error, DBErrorCode::None);
  EXPECT_EQ(team.TeamData().CurrentMemberCount, 2);
  EXPECT_EQ(team.TeamData().Members.size(), 2U);
  WaitFor([&] { return eve.heard.back().starts_with("kick"); });
  eve.Say("chat", ChatRequestData{moths, "s", "leave", eve.Id(), "Eve", "Bye"});
  EXPECT_EQ(eve.Join(moths), "user is included in the blacklist.");
  // Join enters the chat even when the membership is refused. Its result must be in before Ann
  // speaks, so that anything Eve hears afterwards would stand behind it.
  WaitFor([&] { return eve.heard.back().starts_with("enterTeamResult"); });
  EXPECT_EQ(Finish(team.SendNormalChatMessageAsync("Quiet again")).error, DBErrorCode::None);
  WaitFor([&] { return Talk().back() == "Ann: Quiet again"; });
  EXPECT_THAT(eve.heard.back(), testing::StartsWith("enterTeamResult"));

  // A co-leader may change the team. Nobody tells of it; whoever looks at the team finds out.
  EXPECT_EQ(Finish(team.PromoteMemberAsync(bob.Id())).error, DBErrorCode::None);
  Run(2);
  EXPECT_EQ(bob.Ask(TeamRequests::update, {.teamId = moths, .description = "Ours"}), "");
  Finish(team.GetTeamInfoAsync(moths, true));
  WaitFor([&] { return team.TeamData().Description == "Ours"; });
}

}  // namespace
