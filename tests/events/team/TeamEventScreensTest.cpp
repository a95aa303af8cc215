/*
 * Plays the team chest and the team battle through the lobby: signs are clicked, popups read and
 * closed, and the wallet and the town's log checked. Most tests join a team, visit the lobby, win
 * stars and move the time three days on, when the first week's events are over. Many make the town
 * refuse or lose its answers for a while, to see that the player is neither locked in nor robbed
 * of a share. What was really closed is read from the town's own lines.
 */
#include <gmock/gmock.h>

#include "account/Backend.h"
#include "account/VantorState.h"
#include "calendar/DailyCalendar.h"
#include "engine/device/LifeCycle.h"
#include "events/LiveEvent.h"
#include "events/battle/TeamBattleHelper.h"
#include "events/battle/TeamBattleQuestion.h"
#include "events/chest/CorletChestManager.h"
#include "lobby/LobbyMain.h"
#include "ranking/RankedList.h"
#include "session/LevelWon.h"
#include "team/TeamDBController.h"
#include "tests/HearTime.h"
#include "tests/TownLobby.h"
#include "wallet/Items.h"

using testing::ElementsAre;

namespace {

class TeamEventScreensTest : public TownLobby {
 protected:
  // Thirty levels are won, and the time starts at the fixed noon from which the tests count their
  // days.
  TeamEventScreensTest() : TownLobby(30) { SetTime(noon); }

  // Nobody else is in a new team.
  void Join(bool isNew = false) {
    TeamDBController& team = TeamDBController::Instance();
    // Each request is sent without waiting, and the Pass after it gives its answer time to come.
    // The name goes first.
    team.ChangeNameAsync("Ann").Forget();
    Pass(1);
    if (isNew)
      team.CreateMyTeamAsync("Moths", "We fly by night.", 1, 0, false).Forget();
    else
      team.JoinTeamAsync("team01").Forget();
    Pass(1);
    // In a helper this leaves only the helper: the test goes on after a failure here.
    ASSERT_TRUE(team.HasTeam());
    LiveEvent::OfSign("Btn_TeamChestBanner")->KeepGuideSeen();  // or a hand would let no other button be pressed
  }
  // The lobby anew, behind all that greets there.
  void Visit() {
    // Closed first, so that no popup of the last visit is taken for one of the new. The lobby
    // greets when it is entered, hence the way through the store.
    CloseAll();
    Shell().GoTo(OutgamePageType::Store, false);
    Shell().GoTo(OutgamePageType::Lobby, false);
    Pass(2);
  }
  void CloseAll(const std::string& upTo = "OutgameMain") {
    // Also stops at "OutgameMain", where nothing is left to close. If the wanted popup never comes
    // the loop still ends there, so tests check Top() after it.
    while (Top() != upTo && Top() != "OutgameMain") {
      Stack().RequestPopUI(Top());
      Pass(1.5);  // another may follow
    }
  }
  void Win(int newStars) {
    LevelWon won{.stage = 12, .prevStar = 3 - newStars, .star = 3};
    OnLevelWon()(won);
    Pass(1);
  }
  // Who is signed in on this device.
  struct Player {
    vantor::LoginInfo info;
    std::string token;
  };
  Player MakePlayer() {
    auto made = vantor::Backend::CreateId();
    Pass(1);
    // Reads the result without awaiting it, which needs the answer to have come in the second
    // before.
    const auto player = made.await_resume();
    return {{player->userId, player->password}, player->accessToken};
  }
  // Gives who it was before.
  Player HandTo(const Player& next) {
    vantor::VantorState& state = vantor::VantorState::Current();
    const Player before{state.Info().value(), state.accessToken};
    // The login and its token are both exchanged before the event is raised, or a listener could
    // ask in one player's name with the other's token.
    state.SetInfo(next.info);
    state.accessToken = next.token;
    VantorHelper::OnAccountChanged()();
    Pass(2);
    return before;
  }
  void ClickSign(const std::string& sign) {
    // A popup on top would take the click that is meant for the sign.
    CloseAll();
    Click(sign);
    Pass(3);
  }
  void SetTime(engine::Date now) {
    // The town, the device's clock and the server time that the game has heard must agree. With
    // only one of them moved, an event would be over for one side and running for the other.
    town.SetTime(now);
    world.clock.SetUtc(now.ticks);
    HearTime(world, now.ToLocal());
  }
  // What was taken or closed.
  std::vector<std::string> Told(const std::string& request) {
    std::vector<std::string> told;
    // Counts only requests that the town answered with 200, and takes the last word of the line,
    // the event's name. A refused request is therefore not told.
    for (const std::string& line : town.Lines())
      if (line.find("/" + request + " 200 ") != line.npos) told.push_back(line.substr(line.rfind(' ') + 1));
    return told;
  }
  bool IsShown(const std::string& words) {
    return std::ranges::any_of(world.FindAll<engine::Text>(),
                               [&](const Ref<engine::Text>& text) { return text->GetText() == words; });
  }
  int Coins() { return Wallet::GetItemCount(Item::Coins); }
};

TEST_F(TeamEventScreensTest, WithoutATeamTheChestTellsWhereToFindOne) {
  Visit();
  ClickSign("Btn_TeamChestBanner");
  ASSERT_EQ(Top(), "CorletChestTutorialPopup");
  Click("BtnTeam");
  Pass(1);
  EXPECT_EQ(Shell().ActivatePageIndex(), static_cast<int>(OutgamePageType::Team));
}

TEST_F(TeamEventScreensTest, TheLastStarsOpenTheChest) {
  // With 28 stars the popup asks for 2 more, so the chest opens at 30.
  town.Tell("teamevents", "stars", "28");
  Join();
  Visit();
  ClickSign("Btn_TeamChestBanner");
  ASSERT_EQ(Top(), "CorletChestPopup");
  EXPECT_EQ(Words("Words"), "Collect 2 stars as a team to open the chest!");
  Click("BtnContinue");
  Pass(1);
  Win(3);
  EXPECT_EQ(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
  ClickSign("Btn_TeamChestBanner");
  // The claim's answer is lost. The popup goes away all the same, and the sign keeps saying
  // "Open!" so that the player can try again.
  town.MakeTrouble("teamevents", town::Trouble("half"));
  Click("BtnContinue");
  Pass(5);
  EXPECT_EQ(Top(), "OutgameMain") << "nobody gives it now";
  EXPECT_EQ(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
  town.MakeTrouble("teamevents", town::Trouble());
  ClickSign("Btn_TeamChestBanner");
  EXPECT_EQ(Words("Words"), "Congratulations! You opened the chest!");
  // Measured before the successful claim: the 50 coins are there when the reward popup opens, and
  // clicking through it must not add them again.
  const int before = Coins();
  Click("BtnContinue");
  Pass(1);
  ASSERT_EQ(Top(), "CorletChestRewardPopup");
  EXPECT_EQ(Coins(), before + 50);
  Click("Stage");
  Pass(5);
  Click("BtnClaim");
  Pass(4);
  ASSERT_EQ(Top(), "CorletChestPopup");
  Click("BtnContinue");
  Pass(2);
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Coins(), before + 50);
  EXPECT_NE(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
  EXPECT_THAT(Told("completeEvent"), ElementsAre()) << "what the best three earn comes after the week";
}

TEST_F(TeamEventScreensTest, NewStarsHopIntoTheSign) {
  Join();
  Visit();
  CloseAll();
  Shell().GoTo(OutgamePageType::Store, false);
  // Won while the store is in front, so the lobby has not shown these stars yet.
  Win(3);
  // The page gets its parameters before it is entered.
  Shell().GetPage<LobbyMain>()->SetParam(OutgameEnterParams{.isClear = true, .currStar = 3});
  Shell().GoTo(OutgamePageType::Lobby, false);
  Ref<engine::Text> gain;
  // Looks every tenth of a second for up to ten seconds, as the label comes at some point after
  // the lobby opens.
  for (int frame = 0; frame < 100 && !gain; ++frame) {
    Pass(0.1);
    gain = TextIn("Btn_TeamChestBanner", "GainCount");
  }
  ASSERT_TRUE(gain);
  EXPECT_EQ(gain->GetText(), "+3");
}

TEST_F(TeamEventScreensTest, AChestThatStayedShutSaysSoOnce) {
  Join(true);
  Visit();
  // Two stars are far from enough, so this chest ends shut.
  Win(2);
  SetTime(noon.AddDays(3));
  Pass(1);
  Visit();
  CloseAll("CorletChestPopup");
  ASSERT_EQ(Top(), "CorletChestPopup");
  EXPECT_EQ(Words("Words"), "Cheer up! You can do better next time!");
  EXPECT_EQ(Words("Time"), "Finished");
  Click("BtnContinue");  // nobody else has brought stars: 30 coins
  Pass(2);
  town.MakeTrouble("teamevents/clickBadge", town::Trouble("half"));  // it cannot be closed yet
  CloseAll();
  town.MakeTrouble("teamevents/clickBadge", town::Trouble());
  // The failed closing is made up for without showing the popup again: this time the lobby is
  // reached with nothing in between.
  Visit();
  CloseAll("CorletChestPopup");
  EXPECT_EQ(Top(), "OutgameMain");
  ClickSign("Btn_TeamChestBanner");
  EXPECT_THAT(Words("Words"), testing::StartsWith("Collect "));
}

TEST_F(TeamEventScreensTest, AShareOfTheLastChestIsSeenWaiting) {
  town.Tell("teamevents", "stars", "28");
  Join();
  Visit();
  CloseAll();
  Win(3);
  SetTime(noon.AddDays(3));
  // Lets the event alone learn of the new week, without the popups that a visit to the lobby would
  // open.
  LiveEvent::OfSign("Btn_TeamChestBanner")->OnVisit();
  Pass(2);
  EXPECT_EQ(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
  Visit();
  // Closing the popup is not a claim, so the share must still be waiting.
  CloseAll();  // without taking it
  EXPECT_EQ(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
}

TEST_F(TeamEventScreensTest, AShareThatNobodyGivesLeavesThePlayerInPeaceUntilTheNextDay) {
  town.Tell("teamevents", "stars", "28");
  Join();
  Visit();
  Win(3);
  SetTime(noon.AddDays(3));
  Pay(DailyCalendar::Today());
  Visit();
  CloseAll("CorletChestPopup");
  ASSERT_EQ(Top(), "CorletChestPopup");
  town.MakeTrouble("teamevents", town::Trouble("half"));
  // The cross can't get the share from the town now, but it must close the popup anyway.
  Click("Cross");
  Pass(5);
  EXPECT_EQ(Top(), "OutgameMain") << "a phone may have no other way out";
  EXPECT_EQ(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
  town.MakeTrouble("teamevents", town::Trouble());
  // Puts the game into the background and back, which is another occasion to ask the player.
  const auto lookAway = [&] {
    engine::LifeCycle::Current().SetPaused(true);
    engine::LifeCycle::Current().SetPaused(false);
    Pass(3);
  };
  lookAway();
  EXPECT_EQ(Top(), "OutgameMain");
  // On the same day he was left alone, and with the next day the popup may come by itself again.
  SetTime(noon.AddDays(4));
  Pay(DailyCalendar::Today());
  lookAway();
  CloseAll("CorletChestPopup");
  EXPECT_EQ(Top(), "CorletChestPopup");
}

// Or he would close the chest of the other's team, and his own with it.
TEST_F(TeamEventScreensTest, AShareWaitsForItsOwnerAlsoOnADeviceThatTwoPlayersUse) {
  town.Tell("teamevents", "stars", "28");
  Join();
  Visit();
  Win(3);
  // The new player is made first and then takes the device over. What comes back is the owner, for
  // the way back.
  const Player owner = HandTo(MakePlayer());
  Join(true);
  Visit();
  SetTime(noon.AddDays(3));
  HandTo(owner);
  Visit();
  CloseAll();
  EXPECT_EQ(TextIn("Btn_TeamChestBanner", "Count")->GetText(), "Open!");
  // The second player was here when the week ended, and nothing of the first one's chest may have
  // been closed by then or since.
  EXPECT_THAT(Told("completeEvent"), ElementsAre());
}

TEST_F(TeamEventScreensTest, AChestWhoseTeamIsGoneMakesWayForTheNextOne) {
  Join(true);
  Visit();
  Win(2);
  // The stars belong to a team that no longer exists, so nobody can claim from this chest.
  TeamDBController::Instance().LeaveTeamAsync().Forget();  // nobody is left in it
  Pass(1);
  SetTime(noon.AddDays(3));
  Join();
  Visit();
  CloseAll();
  ClickSign("Btn_TeamChestBanner");
  EXPECT_EQ(Top(), "CorletChestPopup");
  // The old chest was closed although its team is gone. Left open, it would stand in the way of
  // the new team's chest.
  EXPECT_THAT(Told("completeEvent"), testing::Contains("chest-1"));
}

TEST_F(TeamEventScreensTest, ABattleIsJoinedWithATapAndEndsWithAShare) {
  Join();
  Visit();
  ClickSign("Btn_TeamRushBanner");
  ASSERT_EQ(Top(), "TeamBattlePopup");
  EXPECT_EQ(Words("Words"), "Collect stars with your team and get awesome rewards!");
  Click("Members");
  Click("BtnContinue");
  Pass(1);
  Win(3);
  SetTime(noon.AddDays(3));
  Visit();
  CloseAll();
  EXPECT_THAT(TextIn("Btn_TeamRushBanner", "Count")->GetText(), testing::StartsWith("Finished"));
  ClickSign("Btn_TeamRushBanner");
  ASSERT_EQ(Words("Label"), "Claim");
  // Read before the claim, since the battle's data may be another's once it is closed.
  const int before = Coins(), share = TeamBattleHelper::Instance().EventData.Share();
  EXPECT_GT(share, 0);
  Click("BtnContinue");
  Pass(4);
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_EQ(Coins(), before + share);
  // Closed exactly once: a second closing would add another entry.
  EXPECT_THAT(Told("completeEvent"), ElementsAre("battle-1"));
}

// Its group goes by all its members, and stays the same until the battle's end. Nor is he told to look for a team.
TEST_F(TeamEventScreensTest, APlayerOfWhoseTeamLittleIsKnownJoinsNoBattle) {
  town.Tell("teams", "rank", "Member");
  // In the first two rounds one of the requests about the team is refused. The empty one refuses
  // nothing and shows that the same steps do lead to the battle.
  for (const std::string unheard : {"teams", "teams/teams/read", ""}) {
    // Troubles last until they are taken back, so the one of the round before has to go first.
    town.MakeTrouble("all", town::Trouble());
    if (!unheard.empty()) town.MakeTrouble(unheard, town::Trouble("refusal:failure"));
    // A new player each time, so that nothing known from an earlier round can help.
    HandTo(MakePlayer());
    LiveEvent::OfSign("Btn_TeamChestBanner")->KeepGuideSeen();
    Visit();
    CloseAll();
    Click("Btn_TeamRushBanner");
    // The message is looked for after a second and a half, and the popup only after three, when
    // the way into the battle has had its time.
    Pass(1.5);
    EXPECT_EQ(IsShown("Unknown Error occurred!"), !unheard.empty()) << unheard;
    Pass(1.5);
    EXPECT_EQ(Top(), unheard.empty() ? "TeamBattlePopup" : "OutgameMain") << unheard;
  }
}

TEST_F(TeamEventScreensTest, OnlyWhoeverHasLeftHisTeamIsOutOfItsBattle) {
  Join();
  Visit();
  ClickSign("Btn_TeamRushBanner");
  const auto leave = [&](const char* trouble) {
    town.MakeTrouble("teams/teams/members/delete", town::Trouble(trouble));
    TeamDBController::Instance().LeaveTeamAsync().Forget();
    Pass(2);
  };
  // Refused, so he is still a member: the battle must be neither closed nor taken from the lobby.
  leave("refusal:failure");
  EXPECT_THAT(Told("completeEvent"), ElementsAre());
  EXPECT_TRUE(LiveEvent::OfSign("Btn_TeamRushBanner")->HasRow());
  leave("half");  // let go, though nobody says so
  EXPECT_THAT(Told("completeEvent"), ElementsAre("battle-1"));
  EXPECT_FALSE(LiveEvent::OfSign("Btn_TeamRushBanner")->HasRow());
}

// His game has not left the team: its leader has removed him, or another device of his has left.
TEST_F(TeamEventScreensTest, WhoeverIsRemovedFromHisTeamIsToldToFindOneForTheBattle) {
  Join();
  Visit();
  ClickSign("Btn_TeamRushBanner");
  ASSERT_EQ(Top(), "TeamBattlePopup");
  const User me = TeamDBController::Instance().MyData();
  // Goes past TeamDBController, so the game still believes in its team and has to find out with
  // the next click.
  TeamRequests::Ask(&TeamRequests::deleteMember, {me.UId, me.TeamId, TeamWords::Leave, VantorHelper::AccessToken()})
      .Forget();
  Pass(1);
  ClickSign("Btn_TeamRushBanner");
  EXPECT_EQ(Top(), "TeamBattleTutorialPopup");
}

TEST_F(TeamEventScreensTest, TheOwnTeamIsInSightFromTheFirstFrame) {
  Pass(2);
  // Keeps the list made below from being replaced by the town's.
  town.MakeTrouble("teamevents", town::Trouble("silence"));  // nobody tells anything else
  TeamBattleEventData& battle = TeamBattleHelper::Instance().EventData;
  for (int rank = 1; rank <= 60; ++rank)
    battle.JoinedTeams.push_back({.id = std::to_string(rank), .name = "<sprite=7>Rex", .rank = rank, .badgeIndex = 1});
  // Place 41 of 60 lies far down the list, out of sight unless the list is moved to it.
  battle.JoinedMyTeamId = "41";
  CloseAll();
  Ask(TeamBattleQuestion{});
  std::vector<Ref<RankedList>> lists;
  // One frame at a time, so that the check falls on the very first frame in which the list exists.
  for (int frame = 0; frame < 9 && lists.empty(); ++frame) {
    world.Step(1 / 60.0);
    lists = Stack().GetUIBase(Top())->Object().GetBelow<RankedList>();
  }
  ASSERT_FALSE(lists.empty());
  int inSight = 0;
  // Only active texts count, and exactly one must read "41": the own row is there, and not twice.
  for (const Ref<engine::Text>& text : lists[0]->Object().GetBelow<engine::Text>())
    if (text->IsActive() && text->GetText() == "41") ++inSight;
  EXPECT_EQ(inSight, 1);
  EXPECT_EQ(Words("Name"), "Your team");
}

TEST_F(TeamEventScreensTest, ASilentTownLocksNothing) {
  Join();
  Visit();
  ClickSign("Btn_TeamRushBanner");
  CloseAll();
  town.MakeTrouble("teamevents", town::Trouble("half"));
  // The second tap comes while the first is still waiting for the town, and for now neither may
  // open anything.
  Click("Btn_TeamRushBanner");
  Click("Btn_TeamRushBanner");
  Pass(0.2);
  EXPECT_EQ(Top(), "OutgameMain");
  // Waits up to 40 steps of half a second, 20 seconds, and stops as soon as something opens. The
  // message and the popup must both come although the town's answers are lost.
  for (int second = 0; second < 40 && Top() == "OutgameMain"; ++second) Pass(0.5);
  EXPECT_TRUE(IsShown("Unknown Error occurred!"));
  EXPECT_EQ(Top(), "TeamBattlePopup");
}

}  // namespace
