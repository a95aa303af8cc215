/*
 * Plays the game against the town's leaderboard server to check when MarvaneHelper tells the
 * player's stars and when it asks for lists again. A won level is recorded and announced, Look
 * refreshes the lists and waits for them, and Asked returns the paths that the server heard since
 * the last call. The order of those paths matters where an update has to go out before the lists
 * are read. Places are counted from 0.
 */
#include <gmock/gmock.h>

#include "account/AccountStart.h"
#include "account/Backend.h"
#include "account/VantorHelper.h"
#include "account/VantorState.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "player/Root.h"
#include "ranking/MarvaneHelper.h"
#include "session/LevelWon.h"
#include "team/TeamDBController.h"
#include "tests/town/TownGame.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

namespace {

class MarvaneInTownTest : public TownGame {
 protected:
  // The folder is set before the preferences are opened, and the player's data is in place before
  // the helper starts.
  MarvaneInTownTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(200)));
    MarvaneHelper::Start();
  }

  void LogIn() {
    VantorHelper::Init();
    AccountStart::End();
    EXPECT_TRUE(Finish(VantorHelper::WaitReady()));
  }
  // The stars are written to the record before the win is announced, so whoever hears of it and
  // adds them up finds the new ones.
  void Win(int stage) {
    Root::Data().levelData[static_cast<std::size_t>(stage)].record() = {.starCount = 3, .isClear = true};
    LevelWon won{.stage = stage, .star = 3};
    OnLevelWon()(won);
  }
  // One Refresh may start up to three questions, so time goes on until none of them is open.
  void Look() {
    marvane.Refresh();
    while (marvane.players.IsAsking() || marvane.teams.IsAsking() || marvane.friends.IsAsking()) Step();
  }
  // What the leaderboards' server was asked since the last time, without who asked.
  std::vector<std::string> Asked() {
    std::vector<std::string> paths;
    const std::vector<std::string> lines = town.Lines();
    // The place reached is kept between calls, so a line is reported once and a call whose result
    // is dropped just clears the backlog. The 11 is the length of "ranks POST "; the path runs
    // from there to the next space.
    for (; heard_ < lines.size(); ++heard_)
      if (lines[heard_].starts_with("ranks POST "))
        paths.push_back(lines[heard_].substr(11, lines[heard_].find(' ', 11) - 11));
    return paths;
  }
  const PlayerItemData& Friend(std::size_t place) { return *marvane.friends.Value()->friends.at(place); }

  MarvaneHelper& marvane = MarvaneHelper::Instance();

 private:
  std::size_t heard_ = 0;
};

// Another game of the same town.
class Bob {
 public:
  // He sends his own access token, so the server takes his stars for those of another account.
  explicit Bob(const CreateIdResponse& account) : token_(account.accessToken) {}
  Task<Reply<TSBSResponse>> Tell(int stars) {
    static constexpr JsonService server{"marvane"};
    return server.Ask<TSBSResponse>("/players/update", PlayersUpdateRequest{.name = "Bob", .score1 = stars},
                                    {.accessToken = token_});
  }

 private:
  std::string token_;
};

TEST_F(MarvaneInTownTest, AWinLiftsThePlayerAtTheNextLook) {
  LogIn();
  Bob bob(Finish(vantor::Backend::CreateId()).record);
  EXPECT_TRUE(Finish(bob.Tell(5)));
  // One win makes 3 stars against Bob's 5, so the player is at place 1, behind him.
  Win(0);
  Run(0.5);
  Look();
  EXPECT_EQ(Friend(0).name, "Bob");
  EXPECT_EQ(MarvaneHelper::PlaceOfMe(marvane.friends.Value()->friends), 1);
  // The list has 1001 entries and the player is the last of them, at index 1000.
  EXPECT_EQ(marvane.players.Value()->global.size(), 1001u);
  EXPECT_EQ(MarvaneHelper::PlaceOfMe(marvane.players.Value()->global), 1000);

  // Forgets what was asked so far, so that the next check sees the second win alone.
  Asked();
  Win(1);
  Run(0.5);
  Look();
  EXPECT_THAT(Asked(), UnorderedElementsAre("/players/update", "/players/friends", "/players/list", "/teams/list"));
  EXPECT_EQ(MarvaneHelper::PlaceOfMe(marvane.friends.Value()->friends), 0);
  // Two wins of 3 stars make 6, which passes Bob's 5.
  EXPECT_EQ(Friend(0).score1, 6);
  Step();  // an answer of this very moment is not asked for again
  Look();
  EXPECT_THAT(Asked(), ElementsAre("/players/friends"));
}

TEST_F(MarvaneInTownTest, WhatDidNotReachTheServerIsToldBeforeItIsAsked) {
  // Won before there is a login, so the stars can be told only afterwards, and in a single update.
  Win(0);
  LogIn();
  Run(0.5);
  EXPECT_THAT(Asked(), ElementsAre("/players/update"));
  town.MakeTrouble("ranks", town::Trouble("half"));
  Win(1);
  Run(0.5);
  town.MakeTrouble("ranks", town::Trouble());
  // Drops what was heard during the trouble. An update that comes now is a new try, and it must
  // precede the lists, or the friends' list would still show 3 stars instead of 6.
  Asked();
  Look();
  EXPECT_EQ(Asked().at(0), "/players/update");
  EXPECT_EQ(Friend(0).score1, 6);
}

TEST_F(MarvaneInTownTest, AnotherAccountIsToldAndANewBadgeIsAskedFor) {
  LogIn();
  Win(0);
  Run(0.5);
  Look();
  Asked();
  const auto other = Finish(vantor::Backend::CreateId());
  // The new account is put in place before the login is announced, as the update has to go out in
  // its name.
  vantor::VantorState::Current().SetInfo({other->userId, other->password});
  VantorHelper::OnCompleteSocialLogin()(LoginResult::SuccessWithResolveDuplicateLogin, {});
  Run(0.5);
  EXPECT_THAT(Asked(), ElementsAre("/players/update"));

  Look();
  // The first badge is settled by the Look that follows. The same team with another badge must
  // then make its list due again.
  TeamDBController::Instance().OnMyDataValueChanged({.TeamId = "oak"}, {.BadgeIndex = 1});
  Look();
  EXPECT_FALSE(marvane.teams.IsDue());
  TeamDBController::Instance().OnMyDataValueChanged({.TeamId = "oak"}, {.BadgeIndex = 2});
  EXPECT_TRUE(marvane.teams.IsDue());
}

TEST_F(MarvaneInTownTest, TheLastListsOutliveTheProgram) {
  LogIn();
  Look();
  Run(0.5);
  // A second helper plays the next start of the program: it has nothing but what the first one
  // stored.
  MarvaneHelper next;
  Finish(next.players.Restore());
  ASSERT_TRUE(next.players.Value());
  EXPECT_EQ(next.players.Value()->global.at(3)->name, marvane.players.Value()->global.at(3)->name);
  // A restored list can be shown at once but still counts as old, so it will be asked for again.
  EXPECT_TRUE(next.players.IsDue());
}

}  // namespace
