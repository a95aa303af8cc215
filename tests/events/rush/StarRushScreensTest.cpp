/*
 * Plays the star rush through its screens, from the invitation over the board to the result and
 * the next race. One click on the sign leads to a different popup depending on whether the player
 * has joined, the race is over or it is too late to join. Time is moved on the town's clock and on
 * the player's alike, as both take part in that choice.
 */
#include <gmock/gmock.h>

#include "session/LevelWon.h"
#include "tests/TownLobby.h"
#include "wallet/Items.h"

namespace {

class StarRushScreensTest : public TownLobby {
 protected:
  StarRushScreensTest() : TownLobby(32) {}

  // Behind the greetings of the day.
  void ClickSign() {
    // Greetings lie above the lobby and would take the click meant for the sign, so they are
    // closed one by one.
    while (Top() != "OutgameMain") {
      Stack().RequestPopUI(Top());
      Pass(0.5);
    }
    Click("Btn_StarRushBanner");
    Pass(0.5);
  }
  int Coins() { return Wallet::GetItemCount(Item::Coins); }
};

TEST_F(StarRushScreensTest, FromTheInvitationToThePrize) {
  ClickSign();
  ASSERT_EQ(Top(), "StarRushNotiPopup");
  town.MakeTrouble("league", town::Trouble("half"));
  Click("BtnJoin");
  Pass(0.5);
  ASSERT_EQ(Top(), "StarRushNotiPopup") << "nobody has answered";
  town.MakeTrouble("league", town::Trouble());
  Click("BtnJoin");
  Pass(1);
  ASSERT_EQ(Top(), "StarRushBoardPopup");
  Click("BtnContinue");
  Pass(0.5);
  // Fifty levels with 3 new stars each make 150 stars, enough for the first place.
  for (int level = 0; level < 50; ++level) {
    LevelWon won{.star = 3};
    OnLevelWon()(won);
  }
  Pass(1);
  EXPECT_EQ(TextIn("Btn_StarRushBanner", "Place")->GetText(), "1");

  town.SetTime(noon.AddDays(1.1));
  world.clock.SetUtc(noon.AddDays(1.1).ticks);
  const int before = Coins();
  engine::Preferences::Delete("userName");  // as on a new phone: it is too late to type one
  ClickSign();
  Pass(1);
  EXPECT_EQ(Words("Cheer"), "Congratulations!");
  Click("BtnContinue");
  Pass(5);
  // The first place brings 700 coins, and nothing else pays the player while the popups close.
  EXPECT_EQ(Coins(), before + 700);
  EXPECT_EQ(Top(), "OutgameMain");
}

TEST_F(StarRushScreensTest, WhoeverClosesAResultWithoutAPrizeMeetsTheNextRace) {
  ClickSign();
  Click("BtnJoin");
  Pass(1);
  Click("BtnContinue");
  Pass(0.5);
  town.SetTime(noon.AddDays(3.1));
  world.clock.SetUtc(noon.AddDays(3.1).ticks);
  ClickSign();
  Pass(1);
  // No star was won after joining, so the result has no prize; closing it with the cross must
  // still clear the way for the next invitation.
  ASSERT_EQ(Words("Cheer"), "What a race!");
  Click("Cross");
  Pass(1);
  ClickSign();
  EXPECT_EQ(Top(), "StarRushNotiPopup");
}

// Two hours before the end nobody can join any more.
TEST_F(StarRushScreensTest, WhoeverIsTooLateStillSeesWhenItEnds) {
  // This is 22.8 hours later: the race still runs, but joining is closed, so the sign leads to the
  // board and not to the invitation.
  town.SetTime(noon.AddDays(0.95));
  world.clock.SetUtc(noon.AddDays(0.95).ticks);
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Pass(31);
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Pass(2);
  ClickSign();
  Pass(1);
  ASSERT_EQ(Top(), "StarRushBoardPopup");
  EXPECT_THAT(Words("Words"), testing::StartsWith("This race has begun without you."));
}

}  // namespace
