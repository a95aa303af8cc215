/*
 * Opens the leaderboard popup in a lobby whose server is a simulated town, and checks that slow,
 * silent or unreachable answers leave it usable. The fixture points settings and resources at the
 * town, logs in and opens the lobby; its destructor puts the global state back. Town and world are
 * stepped together, so requests and screens share one course of time.
 */
#include "account/VantorHelper.h"
#include "config/Configuration.h"
#include "engine/net/Http.h"
#include "outgame/MenuQuestions.h"
#include "ranking/service/MarvaneHelper.h"
#include "tests/LobbyTest.h"
#include "tools/town/Town.h"

namespace {

// The lobby of somebody with 90 stars, in a town.
class LeaderboardPopupTest : public LobbyTest {
 protected:
  LeaderboardPopupTest() {
    // The order counts: the town writes its settings, the resources are opened over them, and then
    // the configuration is loaded from there. The login comes after all that.
    town.SetTime(engine::Date(2026, 8, 15, 12));
    town.WriteSettings(folder.Path() + "/settings");
    engine::Resources::Open("assets", folder.Path() + "/settings");
    Configuration::LoadOrCreate();
    engine::SetReachability(engine::Reachability::Local);
    // 30 levels with 3 stars make the 90.
    for (int stage = 0; stage < 30; ++stage) Record(stage) = {.starCount = 3, .isClear = true};
    VantorHelper::Init();
    OpenAfter(30);
    Pass(0.5);
  }
  // Reachability, resources and configuration are global and would otherwise reach into the tests
  // that run next.
  ~LeaderboardPopupTest() override {
    engine::SetReachability({});
    engine::Resources::Open("assets");
    Configuration::LoadOrCreate();
  }

  void Pass(double seconds) {
    // The town moves first in each tenth of a second, so the world's step can already meet what it
    // has sent.
    for (double time = 0; time < seconds; time += 0.1) town.Step(0.1), world.Step(0.1);
  }
  void Look() {
    Ask(LeaderboardQuestion{});
    Pass(0.6);
    ASSERT_EQ(Top(), "LeaderboardPopup");
  }
  std::string PlaceOn(const std::string& tab) { return TextIn(tab, "Place")->GetText(); }
  // False for an inactive part and also for one that is not found.
  bool Shows(const std::string& name) {
    const Ref<SceneObject> part = Stack().GetUIBase(Top())->Object().Find("Panel/Body/Board/" + name);
    return part && part->IsActive();
  }

  town::Town town;
};

TEST_F(LeaderboardPopupTest, EachAnswerTakesItsPlaceWhenItComes) {
  // Five seconds late, so this answer is still missing when the other places are read and arrives
  // during the longer wait below.
  town.MakeTrouble("ranks/friends", town::Trouble("late:5"));
  Look();
  Pass(1);
  EXPECT_EQ(PlaceOn("World"), "1000+");
  const std::string country = PlaceOn("Country");
  EXPECT_GT(std::stoi(country), 100);
  // Switches to and fro while the friends are awaited and ends on Country, whose place must be the
  // same afterwards.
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
  // Outlasts the popup's patience: the spinner goes and Lumi comes.
  Pass(16);
  EXPECT_TRUE(Shows("Lumi"));
  EXPECT_FALSE(Shows("Spinner"));
  Click("Cross");
  Pass(0.5);
  EXPECT_EQ(Top(), "OutgameMain");
}

TEST_F(LeaderboardPopupTest, GoesOnByItselfOnceThereIsNetwork) {
  engine::SetReachability(engine::Reachability::None);
  Look();
  EXPECT_TRUE(Shows("Lumi"));
  // The popup stays open and untouched, so the lists can come only from its own new try.
  engine::SetReachability(engine::Reachability::Local);
  Pass(2);
  EXPECT_EQ(PlaceOn("World"), "1000+");
  EXPECT_FALSE(Shows("Lumi"));
}

}  // namespace
