/*
 * Drives the leaderboard popup as a player would, by opening it, clicking tabs and letting time
 * pass, while a simulated town plays the server. Troubles set on the town delay or silence its
 * answers. The tests then read the places written on the tabs and look at which parts of the board
 * are active, or count the requests that the town has heard.
 */
#include "outgame/MenuQuestions.h"
#include "ranking/MarvaneHelper.h"
#include "ranking/RankedRow.h"
#include "team/TeamDBController.h"
#include "tests/TownLobby.h"

namespace {

class LeaderboardPopupTest : public TownLobby {
 protected:
  LeaderboardPopupTest() : TownLobby(30) {}

  // The ASSERT leaves just this helper when it fails; the calling test goes on.
  void Look() {
    Ask(LeaderboardQuestion{});
    Pass(0.6);
    ASSERT_EQ(Top(), "LeaderboardPopup");
  }
  std::string PlaceOn(const std::string& tab) { return TextIn(tab, "Place")->GetText(); }
  // A part that does not exist counts as not shown, the same as one that is inactive.
  bool Shows(const std::string& name) {
    const Ref<SceneObject> part = Stack().GetUIBase(Top())->Object().Find("Panel/Body/Board/" + name);
    return part && part->IsActive();
  }
};

TEST_F(LeaderboardPopupTest, EachAnswerTakesItsPlaceWhenItComes) {
  // The friends' list alone is held up, so the other tabs have their places within the first
  // second.
  town.MakeTrouble("ranks/friends", town::Trouble("late:5"));
  Look();
  Pass(1);
  EXPECT_EQ(PlaceOn("World"), "1000+");
  const std::string country = PlaceOn("Country");
  EXPECT_GT(std::stoi(country), 100);
  // The clicks end on Country while the friends' answer is still out. When it arrives it must not
  // disturb the tab being looked at.
  for (const char* tab : {"Friends", "World", "Friends", "Country"}) Click(tab);
  Pass(6);
  EXPECT_FALSE(Shows("Spinner") || Shows("Lumi"));
  EXPECT_TRUE(Shows("People") && !Shows("People/Pinned"));
  EXPECT_EQ(PlaceOn("Country"), country);
  EXPECT_EQ(PlaceOn("Friends"), "-");
}

TEST_F(LeaderboardPopupTest, ASilentServerLocksNothing) {
  town.MakeTrouble("ranks", town::Trouble("silence"));
  Look();
  EXPECT_TRUE(Shows("Spinner"));
  EXPECT_EQ(TextIn("Pinned", "Place")->GetText(), "-");
  Click("World");
  // Long enough for the popup to give up waiting, after which the spinner makes way for Lumi. The
  // click on World before it and the Cross after it show that the popup still obeys.
  Pass(16);
  EXPECT_TRUE(Shows("Lumi"));
  EXPECT_FALSE(Shows("Spinner"));
  Click("Cross");
  Pass(0.5);
  EXPECT_EQ(Top(), "OutgameMain");
}

TEST_F(LeaderboardPopupTest, FollowsThePlayerIntoATeamAndOutOfIt) {
  // Counts the team requests since the town began, so callers compare two readings.
  const auto asked = [this] {
    return std::ranges::count_if(town.Lines(), [](const auto& line) { return line.starts_with("ranks POST /teams"); });
  };
  TeamDBController& teams = TeamDBController::Instance();
  teams.ChangeNameAsync("Ann").Forget();
  Pass(1);
  for (const bool isMember : {true, false}) {
    // Nobody awaits the task; the second that follows gives it time to finish, and the ASSERT
    // checks that it did.
    isMember ? teams.JoinTeamAsync("team01").Forget() : teams.LeaveTeamAsync().Forget();
    Pass(1);
    ASSERT_EQ(teams.HasTeam(), isMember);
    const auto before = asked();
    Look();
    Pass(1);
    EXPECT_EQ(PlaceOn("Teams") != "-", isMember);
    EXPECT_EQ(PlaceOn("Friends") != "-", isMember);
    // One opening asks for the teams exactly once, after joining as well as after leaving.
    EXPECT_EQ(asked(), before + 1);
    Click("Cross");
    Pass(0.5);
  }
}

TEST_F(LeaderboardPopupTest, LeadsToATeamsCard) {
  Look();
  Pass(1);
  Click("Teams");
  Pass(0.5);
  const auto rows = Stack().GetUIBase(Top())->Object().GetBelow<RankedRow>(false);
  // Takes the first row that has something to call when chosen. The list may hold none, so the
  // iterator is checked before it is used.
  const auto row = std::ranges::find_if(rows, [](const Ref<RankedRow>& one) { return bool(one->chosen); });
  ASSERT_NE(row, rows.end());
  (*row)->OnClick();
  Pass(0.3);
  Click("Bubble");
  Pass(1);
  EXPECT_EQ(Top(), "TeamInfoPopupNew");
}

TEST_F(LeaderboardPopupTest, GoesOnByItselfOnceThereIsNetwork) {
  engine::SetReachability(engine::Reachability::None);
  Look();
  EXPECT_TRUE(Shows("Lumi"));
  // Nothing is clicked from here on; the open popup has to notice the network and ask by itself.
  engine::SetReachability(engine::Reachability::Local);
  Pass(2);
  EXPECT_EQ(PlaceOn("World"), "1000+");
  EXPECT_FALSE(Shows("Lumi"));
}

}  // namespace
