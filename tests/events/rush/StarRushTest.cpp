/*
 * Tests the star rush without its screens, against a town whose requests can be made to fail one
 * by one. New stars add to a score that is sent to the server as a total, and after the end
 * TakePrize asks for the reward, pays it and confirms it. The tests interrupt this path at each
 * step, by lost answers, a new start, a second device, another account or a full disk. Stars and
 * prizes must come through all of it exactly once.
 */
#include "events/rush/StarRush.h"

#include <gmock/gmock.h>

#include "account/Backend.h"
#include "account/VantorHelper.h"
#include "account/VantorState.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "events/rush/RushRecords.h"
#include "player/Root.h"
#include "rewards/Claims.h"
#include "session/LevelWon.h"
#include "tests/engine/data/SmallDisk.h"
#include "tests/town/TownGame.h"
#include "time/ServerTime.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using testing::ElementsAre;
using State = Race::State;

namespace {

// A Saturday, at noon: the rush runs since Friday.
class StarRushTest : public TownGame {
 protected:
  StarRushTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(200)));
    VantorHelper::Init();
    // The account has to be ready before the rush starts, because its first refresh already asks
    // the server in the player's name.
    EXPECT_TRUE(Finish(VantorHelper::WaitReady()));
    StartRush();
  }

  // As the next start of the program does.
  void StartRush() {
    // The new object has seen nothing of the earlier wins, so whatever it knows must come from
    // what was stored or from the server. From here on rush points to the newest one.
    rush = new StarRush;
    LiveEvent::All().emplace_back(rush);
    Look();
  }
  void Look() {
    // Refresh only sends the questions; the two seconds let the answers come in.
    rush->Refresh();
    Run(2);
  }
  // To a moment that both ends know.
  void GoTo(engine::Date time) {
    // Both clocks move before the refresh, so that the rush and the town judge the season by the
    // same time.
    town.SetTime(time);
    world.clock.SetUtc(time.ticks);
    Look();
  }
  static void Win(int prevStar, int star, bool isLeague = false) {
    LevelWon won{.prevStar = prevStar, .star = star, .isLeague = isLeague};
    OnLevelWon()(won);
  }
  static int Coins() { return Wallet::GetItemCount(Item::Coins); }
  // What the town heard of the race since the last time.
  std::vector<std::string> Asked(const std::string& path) {
    std::vector<std::string> found;
    const std::vector<std::string> lines = town.Lines();
    // The mark moves past every line, also those of other paths. Asking for one path therefore
    // gives up whatever else was logged until then, and a call whose result is dropped just clears
    // the list.
    for (; heard_ < lines.size(); ++heard_)
      if (lines[heard_].starts_with("league POST /" + path))
        found.push_back(lines[heard_].substr(lines[heard_].rfind(' ') + 1));
    return found;
  }

  StarRush* rush = nullptr;

 private:
  std::size_t heard_ = 0;
};

TEST(RushTable, KeepsPlayersWhoseTeamMakesNoSense) {
  // In each case the team cannot be read, which must cost the player only the team and not the
  // place in the table.
  for (const std::string data : {"null", R"("x")", R"({"teamInfo":"oak"})", R"({"teamInfo":{"metaData":"x"}})"}) {
    const auto table = engine::FromJsonText<RushTable>(R"({"Ann|1":{"userId":"a","score":9,"metaData":)" + data + "}}");
    EXPECT_EQ(table.size(), 1u) << data;
  }
}

TEST_F(StarRushTest, EachNewStarCounts) {
  EXPECT_EQ(rush->CurrentState(), State::Open);
  Win(0, 3);  // before the player has joined
  EXPECT_EQ(Finish(rush->Join()), true);
  EXPECT_EQ(rush->CurrentState(), State::Running);
  EXPECT_EQ(rush->CurrentSeason()->table.size(), 40u);
  // Clears what was logged before, so that the list below holds only the three wins that follow.
  Asked("Submit");
  // From 1 to 3 stars adds 2, from 3 to 2 adds nothing, and a league level adds its 3, which makes
  // 5.
  for (const auto& [prevStar, star, isLeague] : {std::tuple(1, 3, false), {3, 2, false}, {0, 3, true}}) {
    Win(prevStar, star, isLeague);
    Run(1);
  }
  EXPECT_EQ(rush->Score(), 5);
  // Totals are sent and not single gains, and the win without a new star sends nothing at all.
  EXPECT_THAT(Asked("Submit"), ElementsAre("2", "5"));
}

TEST_F(StarRushTest, WhatTheServerDidNotHearCountsLater) {
  Finish(rush->Join());
  town.MakeTrouble("league", town::Trouble("silence"));
  Win(0, 3);
  Win(0, 2);
  Run(20);
  town.MakeTrouble("league", town::Trouble());
  Asked("Submit");
  StartRush();
  EXPECT_EQ(rush->Score(), 5);
  // Both wins, 3 and 2, went unheard. After the new start one request carries their sum.
  EXPECT_THAT(Asked("Submit"), ElementsAre("5"));
}

// He plays on there while a level lies open here, and while this device has no network.
TEST_F(StarRushTest, WhatTwoDevicesBringAddsUp) {
  Finish(rush->Join());
  // Stands for the other device: it sends a total of its own for the same race, under another
  // device's id.
  const auto bringThere = [this](int total) {
    const SubmitParam there{"another", rush->CurrentSeason()->ranking, "Ann", total};
    Finish(JsonService{"rankel"}.Ask<SubmitResult>("/Submit", there));
  };
  bringThere(60);
  world.clock.Pass(60);
  Win(0, 3);
  Run(2);
  // The other device's 60 is taken as the base and the 3 stars won here are added to it.
  EXPECT_EQ(rush->Score(), 63);

  town.MakeTrouble("league", town::Trouble("silence"));
  world.clock.Pass(60);
  Win(0, 2);
  Run(20);
  town.MakeTrouble("league", town::Trouble());
  bringThere(70);
  Look();
  // The 2 stars won without a network are kept apart from the total. When the server turns out to
  // know 70 by now, they are added to that and not to the old 63.
  EXPECT_EQ(rush->Score(), 72);
  EXPECT_THAT(Asked("Submit"), ElementsAre("60", "63", "70", "72"));
}

TEST_F(StarRushTest, AnotherAccountHasARaceOfItsOwn) {
  Finish(rush->Join());
  Win(0, 3);
  Run(1);
  const auto other = Finish(vantor::Backend::CreateId());
  vantor::VantorState::Current().SetInfo({other->userId, other->password});
  vantor::VantorState::Current().accessToken = other->accessToken;
  // Clears the log, so that the single request counted below must come from the change of account.
  Asked("UpdateDeviceId");
  // The new account and its token are in place before this call, so everything the rush asks from
  // here on goes out in the new name.
  VantorHelper::OnCompleteSocialLogin()(LoginResult::SuccessWithResolveDuplicateLogin, {});
  EXPECT_EQ(rush->Score(), 0) << "though no server has answered yet";
  Run(2);
  EXPECT_EQ(Asked("UpdateDeviceId").size(), 1u);
  EXPECT_EQ(rush->CurrentState(), State::Open);
  EXPECT_EQ(rush->Score(), 0);
}

TEST_F(StarRushTest, APrizeThatWasTakenWaitsNoMoreThoughNoNewerListHasCome) {
  Finish(rush->Join());
  for (int level = 0; level < 100; ++level) Win(0, 3);
  Run(1);
  GoTo(engine::Date(2026, 8, 16, 13));
  ASSERT_EQ(rush->CurrentState(), State::Over);
  // The list of races can no longer be fetched, so the old one still shows a race that is over.
  // The rush has to remember for itself that the prize was taken.
  town.MakeTrouble("league/GetRankingDocuments", town::Trouble("silence"));
  EXPECT_TRUE(Finish(rush->TakePrize()));
  Run(1);
  EXPECT_EQ(rush->CurrentState(), State::None);
}

TEST_F(StarRushTest, ThePrizeIsPaidOnceWhateverBecomesOfTheAnswers) {
  Finish(rush->Join());
  for (int level = 0; level < 100; ++level) Win(0, 3);
  Run(1);
  EXPECT_EQ(rush->Place(), 1);
  GoTo(engine::Date(2026, 8, 16, 13));
  EXPECT_EQ(rush->CurrentState(), State::Over);
  EXPECT_TRUE(rush->CurrentSeason()->isOver);

  const int before = Coins();
  town.MakeTrouble("league/ReceiveReward", town::Trouble("half"));
  // The server has heard the request but its answer is lost. Nothing may be paid yet, as the
  // player's side cannot know what it was granted.
  EXPECT_FALSE(Finish(rush->TakePrize()));
  EXPECT_EQ(Coins(), before);
  town.MakeTrouble("league/ReceiveReward", town::Trouble());
  town.MakeTrouble("league/Confirm", town::Trouble("503"));
  // The new start asks for the prize again and pays it. That the confirmation now fails must
  // neither hold the payment back nor keep the race open.
  StartRush();
  EXPECT_EQ(Coins(), before + 700);
  EXPECT_EQ(rush->CurrentState(), State::None);

  town.MakeTrouble("league/Confirm", town::Trouble());
  GoTo(engine::Date(2026, 8, 18, 13));  // the next Tuesday
  Run(2);
  EXPECT_EQ(rush->CurrentState(), State::Open);
  // Confirming works again by now, and the prize that was paid days ago must not be paid a second
  // time.
  EXPECT_EQ(Coins(), before + 700);
}

// The server forgets the season then, and a payment that does not last would be gone with it.
TEST_F(StarRushTest, APrizeIsConfirmedOnceItsPaymentLasts) {
  // Here the preferences lie in a real file, so that a full disk can keep a payment from being
  // saved.
  engine::Preferences::Open(settings.Path() + "/preferences.db");
  Finish(rush->Join());
  for (int level = 0; level < 100; ++level) Win(0, 3);
  Run(1);
  GoTo(engine::Date(2026, 8, 16, 13));
  town.MakeTrouble("league/ReceiveReward", town::Trouble("late:1"));
  Task<std::optional<Goods>> prize = rush->TakePrize();
  // The answer takes a second, so after half of it the request is on its way and the disk can fill
  // up before the prize arrives.
  Run(0.5);
  Asked("Confirm");
  {
    // The disk stays small only as long as this object lives, which is why the block ends before
    // room is made again.
    const SmallDisk disk;
    // Two megabytes of text use up the room, so the payment that follows cannot be written down.
    engine::Preferences::SetText("much", std::string(2 << 20, 'x'));
    Run(2);
    ASSERT_TRUE(prize.IsDone());
    GoTo(engine::Date(2026, 8, 16, 14));
    EXPECT_THAT(Asked("Confirm"), testing::IsEmpty());
    EXPECT_THAT(Claims::WhyNothingCame(), testing::HasSubstr("no room"));
  }
  engine::Preferences::Delete("much");
  GoTo(engine::Date(2026, 8, 16, 15));
  // With the text deleted the payment can be saved, and only then is the server told, exactly
  // once.
  EXPECT_EQ(Asked("Confirm").size(), 1u);
  // Leaves the file in this test's folder and goes back to the preferences that the constructor
  // opened.
  engine::Preferences::Open();
}

TEST_F(StarRushTest, StarsThatNobodyHasHeardOfWaitForTheirOwnAccount) {
  Finish(rush->Join());
  town.MakeTrouble("league/Submit", town::Trouble("silence"));
  Win(0, 3);
  Run(20);
  // This is a copy, needed to come back later, since become replaces the account that is stored
  // there.
  const auto mine = *vantor::VantorState::Current().Info();
  const std::string token = vantor::VantorState::Current().accessToken;
  const auto other = Finish(vantor::Backend::CreateId());
  const auto become = [&](const vantor::LoginInfo& account, const std::string& right) {
    vantor::VantorState::Current().SetInfo(account);
    vantor::VantorState::Current().accessToken = right;
    VantorHelper::OnCompleteSocialLogin()(LoginResult::SuccessWithResolveDuplicateLogin, {});
    Run(2);
  };
  become({other->userId, other->password}, other->accessToken);
  // The 3 unheard stars belong to the first account and must not show up under this one.
  EXPECT_EQ(rush->Score(), 0);
  town.MakeTrouble("league/Submit", town::Trouble());
  become(mine, token);
  EXPECT_EQ(rush->CurrentState(), State::Running);
  // Back in the first account the 3 stars are there again, although the server had not heard of
  // them before the change.
  EXPECT_EQ(rush->Score(), 3);
}

}  // namespace
