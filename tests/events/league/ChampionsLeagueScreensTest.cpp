/*
 * Plays the Champions League as the player sees it, from the sign in the lobby over the notice and
 * the board to the prize. Tests shorten the season by telling the town how many seconds are left,
 * force a refresh so that the league learns of it, and then let time pass. Screens are checked by
 * the name on top of the stack and by the texts they show.
 */
#include "engine/draw/TextLayout.h"
#include "events/league/ChampionsLeague.h"
#include "lobby/LobbyFlows.h"
#include "ranking/RaceBoardQuestion.h"
#include "session/Course.h"
#include "session/LevelWon.h"
#include "tests/HearTime.h"
#include "tests/TownLobby.h"
#include "wallet/Items.h"

namespace {

class ChampionsLeagueScreensTest : public TownLobby {
 protected:
  ChampionsLeagueScreensTest() : TownLobby(200) {
    Visit::Current().hasInvited = true;  // to something else
    HearTime(world, noon);
    // Guides and tutorials count as done from the start, so that they do not come up among the
    // popups the tests wait for.
    for (const auto& event : LiveEvent::All()) event->KeepGuideSeen();
    Data::UserRecord& user = Root::Data().userdata.record();
    user.isStarRewardTutorialComplete = user.isCollectionTutorialComplete = user.isFirstPiggyBankEvent = true;
  }

  void CloseGreetings() {
    // Each popup gets half a second to go before the next look at the top. OutgameMain must lie
    // somewhere below, or the loop would not end.
    while (Top() != "OutgameMain") {
      Stack().RequestPopUI(Top());
      Pass(0.5);
    }
  }
  void ClickSign() {
    CloseGreetings();
    Click("Btn_CL_Banner");
    Pass(0.5);
  }
};

TEST_F(ChampionsLeagueScreensTest, TheSignComesBeforeTheLeague) {
  const LiveEvent& league = LiveEvent::Get<ChampionsLeague>();
  // With 179 levels won there is no sign, from 180 it hangs there locked, and at 200 it opens.
  for (const auto& [won, hasSign, isLocked] : {std::tuple(179, false, true), {180, true, true}, {200, true, false}}) {
    // Levels from won upwards are set back to not won, so no turn depends on the one before.
    for (int stage = 0; stage < 200; ++stage) Record(stage).isClear = stage < won;
    EXPECT_EQ(league.HasSign(), hasSign) << won;
    EXPECT_EQ(league.GetSign().isLocked, isLocked) << won;
  }
}

TEST_F(ChampionsLeagueScreensTest, TheSeasonEndsWhileOneLooks) {
  town.Tell("league", "left", "60");
  LiveEvent::Get<ChampionsLeague>().Refresh(true);
  Pass(1);
  ClickSign();
  Pass(1);
  ASSERT_EQ(Top(), "ChampionsLeagueNoticePopup") << "whom the lobby has not greeted";
  Click("BtnContinue");
  Pass(5);
  EXPECT_TRUE(Course::Current().isLeague);
  EXPECT_EQ(TextIn("PlayButton", "Label")->GetText(), "Level 1");
  // Of the 60 seconds 7.5 have been passed here, and half a second more for each greeting closed,
  // so the counter stands a little above 50.
  EXPECT_TRUE(Counter("Btn_CL_Banner").starts_with("00:00:5")) << "not 0m";
  ClickSign();
  Pass(1);
  ASSERT_EQ(Top(), "ChampionsLeagueBoardPopup");
  EXPECT_EQ(LiveEvent::Get<ChampionsLeague>().CurrentState(), Race::State::Running) << "the first look joins";
  // So many wins bring the first place, whose prize is the 1400 coins expected below.
  for (int level = 0; level < 500; ++level) {
    LevelWon won{.isLeague = true};
    OnLevelWon()(won);
  }
  // The board stays open during this minute, which is longer than what is left of the season, so
  // the result has to appear on a screen that is already showing.
  Pass(60);
  EXPECT_EQ(Words("Cheer"), "Congratulations!");
  Shell().SwitchToNormalMode(true);  // as for whoever comes back only now
  const int before = Wallet::GetItemCount(Item::Coins);
  Click("BtnContinue");
  Pass(5);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), before + 1400);
  EXPECT_EQ(Top(), "ChampionsLeagueNoticePopup") << "of the next season";
  Click("BtnContinue");
  Pass(5);
  EXPECT_EQ(TextIn("PlayButton", "Label")->GetText(), "Level 1");
}

TEST_F(ChampionsLeagueScreensTest, TheSignBringsTheResultAsTheSeasonEnds) {
  ChampionsLeague& league = LiveEvent::Get<ChampionsLeague>();
  town.Tell("league", "left", "20");
  league.Refresh(true);
  Pass(1);
  LevelWon won{.isLeague = true};
  OnLevelWon()(won);
  // With the second before it this makes 24 seconds, past the 20 that were left. Nothing asks for
  // a refresh here, so the league must notice the end by its own clock.
  Pass(23);
  EXPECT_EQ(league.CurrentState(), Race::State::Over) << "though the last answer is not old";
  EXPECT_EQ(Counter("Btn_CL_Banner"), "Finished");
}

TEST_F(ChampionsLeagueScreensTest, ASeasonThatNobodyHasJoinedMakesWayForTheNext) {
  ChampionsLeague& league = LiveEvent::Get<ChampionsLeague>();
  town.Tell("league", "left", "20");
  league.Refresh(true);
  Pass(1);
  const std::string season = league.Season();
  Pass(23);
  // The same 24 seconds as above, but without a win there is no result to show, so the league goes
  // straight on to a new season.
  EXPECT_NE(league.Season(), season);
  EXPECT_EQ(league.CurrentState(), Race::State::Open);
}

// Whoever calls himself that is no larger than the others.
TEST_F(ChampionsLeagueScreensTest, ANameStandsAsItWasTyped) {
  const std::string typed = "<size=90>Ann";
  // The season is handed over directly, so the table holds just these two names and no answer from
  // the town is needed.
  LiveEvent::Get<ChampionsLeague>().Take(
      {{.id = "s1",
        .start = noon,
        .end = noon.AddDays(1),
        .table = {{.userId = "p1", .name = typed}, {.userId = "p2", .name = "Benedict Long"}}}});
  Ask(RaceBoardQuestion{.screen = "ChampionsLeagueBoardPopup", .sign = "Btn_CL_Banner"});
  Run(1);
  std::vector<const engine::TextLayout*> names;
  for (const Ref<engine::Text>& text : world.FindAll<engine::Text>())
    if (text->GetText() == typed || text->GetText() == "Benedict Long") {
      // The layout is made for the room the text really has on the board, since the size of the
      // letters may depend on it.
      const Vec2 room = text->Object().GetRect().Size();
      names.push_back(&text->LayoutFor(room.x, room.y));
    }
  ASSERT_EQ(names.size(), 2u);
  // Typed are 12 characters. Were the tag obeyed, only the 3 letters of Ann would remain and they
  // would be larger than the other name.
  EXPECT_EQ(names[0]->letters.size(), typed.size());
  EXPECT_EQ(names[0]->size, names[1]->size);
}

}  // namespace
