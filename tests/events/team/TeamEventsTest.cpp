/*
 * Plays won levels and reward claims against a simulated server and checks what a team's chest and
 * battle make of them. A test prepares the server with town.Tell, calls Begin, refreshes the two
 * managers and reports levels through Win; Run then lets time pass so that requests can go out.
 * Results are read in three places: the points and states the managers hold, the requests in the
 * server's log, and the coins in the wallet. Faults are switched on by request name with
 * MakeTrouble and switched off the same way.
 */
#include "engine/device/LifeCycle.h"
#include "events/battle/TeamBattleHelper.h"
#include "events/chest/CorletChestManager.h"
#include "player/Root.h"
#include "session/LevelWon.h"
#include "tests/HearTime.h"
#include "tests/team/TeamGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using testing::ElementsAre;

namespace {

class TeamEventsTest : public TeamGame {
 protected:
  TeamEventsTest() {
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(60)));
    // Stages 0 to 29 of the 60 are cleared with three stars, so stage 12, which Win reports, is
    // one the player has already finished.
    for (int stage = 0; stage < 30; ++stage)
      Root::Data().levelData[static_cast<std::size_t>(stage)].record() = {.starCount = 3, .isClear = true};
    town.Tell("teams", "rank", "Member");
    chest.Start();
    battle.Start();
  }
  // Reports stage 12 with three stars now and 3 - newStars before, so Win(2) goes from 1 to 3. The
  // argument must lie between 0 and 3; Win(0) is a replay that improves nothing.
  void Win(int newStars) {
    LevelWon won{.stage = 12, .prevStar = 3 - newStars, .star = 3};
    OnLevelWon()(won);
  }
  // What the events' server was asked for, with what it says of it.
  std::vector<std::string> Asked(const std::string& request) {
    std::vector<std::string> asked;
    // Only lines with status 200 count, so refused requests are left out. The slash, the request
    // and " 200 " take request.size() + 6 characters; the search for a space from there skips one
    // more word, and the rest, such as "chest-1 +6", is kept.
    for (const std::string& line : town.Lines())
      if (const auto place = line.find("/" + request + " 200 "); place != line.npos)
        asked.push_back(line.substr(line.find(' ', place + request.size() + 6) + 1));
    return asked;
  }
  // Gives what lies in the file then.
  std::shared_ptr<const TeamBattleCache::Data> Leave() {
    // Requests under way get three seconds to end before the focus is lost, and the game gets one
    // more second after it before the file is loaded. The result is null if there is nothing to
    // load.
    Run(3);
    engine::LifeCycle::Current().SetFocused(false);
    Run(1);
    return Finish(CacheFile("dovozozadov/caches/teambattle.es3").Load<TeamBattleCache::Data>());
  }
  int Coins() { return Wallet::GetItemCount(Item::Coins); }

  // Both references are bound after the TeamGame base is built and before the constructor body,
  // which already starts the managers through them.
  CorletChestManager& chest = CorletChestManager::Instance();
  TeamBattleHelper& battle = TeamBattleHelper::Instance();
};

TEST_F(TeamEventsTest, StarsReachBothEventsAlsoThoseOfADayWithoutNetwork) {
  Begin();
  EXPECT_EQ(Finish(chest.UpdateCorletChestManagerState()), CorletChestManagerState::Stable);
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  EXPECT_EQ(battle.EventData.EventState(), TeamBattleEventState::OpenButNotJoined);
  EXPECT_TRUE(Finish(battle.JoinEventAsync()).value_or(false));
  Win(0);
  engine::SetReachability(engine::Reachability::None);
  Run(1);
  // These 2 + 1 + 3 stars are won while nothing can be sent. The chest tells them as one +6 at its
  // next refresh and the later two as +2; the battle is not refreshed in between and tells all 8
  // at once after the last win. Win(0) adds to neither.
  for (const int stars : {2, 1, 3}) Win(stars);
  Run(20);
  engine::SetReachability(engine::Reachability::Local);
  Run(2);
  EXPECT_EQ(Finish(chest.UpdateCorletChestManagerState()), CorletChestManagerState::Stable);
  Win(2);
  Run(3);
  // Chest and battle send independently of each other, so the order of the three requests is left
  // open.
  EXPECT_THAT(Asked("updatePoint"), testing::UnorderedElementsAre("chest-1 +6", "chest-1 +2", "battle-1 +8"));
  EXPECT_EQ(chest.Progress.FindMember(team.MyData().UId)->ContributedPointCount, 8);
  EXPECT_EQ(battle.EventData.FindMember(team.MyData().UId)->point, 8);
}

TEST_F(TeamEventsTest, StarsCountForTheBattleAlsoWhenTheGameWasStartedWithoutNetwork) {
  Begin();
  Finish(battle.UpdateAsync());
  EXPECT_TRUE(Finish(battle.JoinEventAsync()).value_or(false));
  // Without its event data the manager cannot tell from memory that the battle was joined. The two
  // stars won now must wait until the network is back, and then go out together with the next one
  // as +3.
  battle.EventData = {};  // what a start knows
  engine::SetReachability(engine::Reachability::None);
  Run(1);
  Win(2);
  Run(20);
  engine::SetReachability(engine::Reachability::Local);
  Run(2);
  Win(1);
  Run(3);
  EXPECT_THAT(Asked("updatePoint"), testing::Contains("battle-1 +3"));
}

// Who claims late brings no stars of the weeks between, and the game may have been closed when a week began.
TEST_F(TeamEventsTest, StarsCountInTheBattleThatRanWhenTheyWereWon) {
  // Moves the server's clock and the game's clock together; if only one moved, the two would
  // disagree about which battle is running.
  const auto passTo = [this](int day) {
    town.SetTime(noon.AddDays(day));
    HearTime(world, noon.AddDays(day).ToLocal());
  };
  Begin();
  Finish(battle.UpdateAsync());
  EXPECT_TRUE(Finish(battle.JoinEventAsync()).value_or(false));
  Win(1);
  Run(3);
  // The three stars won under this refusal are not told while battle-1 runs, and by day 3 it is
  // over. They must not turn up in a later battle.
  town.MakeTrouble("teamevents/updatePoint", town::Trouble("refusal"));
  Win(3);
  Run(3);
  town.MakeTrouble("teamevents/updatePoint", town::Trouble());
  passTo(3);
  Win(2);
  Run(3);
  EXPECT_EQ(battle.EventData.EventState(), TeamBattleEventState::HasUnrewardedEvent);
  // Stands for a game that was closed when the week changed: on day 10 it wins three stars knowing
  // neither the old battle nor the new one.
  battle.EventData = {};
  engine::SetReachability(engine::Reachability::None);
  passTo(10);
  Win(3);
  Run(3);
  engine::SetReachability(engine::Reachability::Local);
  Run(3);
  Finish(battle.UpdateAsync());
  // Joins battle-3 in the name of 1-1 by asking the server directly, past this device's manager,
  // which still has the old battle to claim and close.
  const EventsJoinRequest mate{team.TeamData().UId, "battle-3", "1-1"};
  EXPECT_TRUE(Finish(TeamEventServer::battle.Ask<TSBSResponse>(TeamEventServer::join, mate)));
  Finish(battle.ConfirmTeamRewardAsync());
  EXPECT_TRUE(Finish(battle.CompleteEventAsync()));
  EXPECT_THAT(Asked("updatePoint"), testing::Contains("battle-1 +1"));
  // Exactly the 3 stars of day 10. Had the 3 refused ones or the 2 of day 3 been carried over, the
  // number would be larger.
  EXPECT_EQ(Asked("updatePoint").back(), "battle-3 +3");
}

TEST_F(TeamEventsTest, NoStarCountsTwiceThoughAnswersAreLost) {
  Begin();
  Finish(chest.UpdateCorletChestManagerState());
  Finish(battle.UpdateAsync());
  Finish(battle.JoinEventAsync());
  // Four wins of two stars make 8. With "half" the server counts the stars but the answer is lost,
  // so counting them again on a retry would give 10; with "refusal" nothing is counted, so
  // dropping them would give 6. The "none" after each fault gives the manager the chance to settle
  // what is open.
  for (const char* trouble : {"half", "none", "refusal", "none"}) {  // it was done, and it was not
    town.MakeTrouble("teamevents/updatePoint", town::Trouble(trouble));
    Win(2);
    Run(3);
  }
  EXPECT_EQ(chest.Progress.FindMember(team.MyData().UId)->ContributedPointCount, 8);
  EXPECT_EQ(battle.EventData.FindMember(team.MyData().UId)->point, 8);
}

TEST_F(TeamEventsTest, NoStarIsLostThoughTheTableBeforeItWas) {
  Begin();
  Finish(chest.UpdateCorletChestManagerState());
  Finish(battle.UpdateAsync());
  Finish(battle.JoinEventAsync());
  // Sets all three requests anew on each call, so the fault of the previous win is lifted unless
  // it is named again. The names are compared as strings, since comparing two char pointers would
  // compare addresses.
  const auto win = [this](int stars, const char* lost) {
    for (const char* request : {"updatePoint", "clickBadge", "clickBattle"})
      town.MakeTrouble(std::string("teamevents/") + request,
                       town::Trouble(request == std::string(lost) ? "refusal" : "none"));
    Win(stars);
    Run(3);
  };
  // Each round refuses first a table request, then updatePoint itself, then neither. Two rounds of
  // 3 + 2 + 1 stars must arrive in full, which gives 12 in both events.
  for (const char* table : {"clickBadge", "clickBattle"}) {
    win(3, table);
    win(2, "updatePoint");
    win(1, "");
  }
  EXPECT_EQ(chest.Progress.FindMember(team.MyData().UId)->ContributedPointCount, 12);
  EXPECT_EQ(battle.EventData.FindMember(team.MyData().UId)->point, 12);
}

TEST_F(TeamEventsTest, StarsThatAnOlderVersionNotedAreTold) {
  // The note has to be there before the game begins. It is told to the chest as +5, and its key is
  // removed so that a second start cannot tell it again.
  engine::Preferences::SetInt("SavedPointKey", 5);
  Begin();
  Finish(chest.UpdateCorletChestManagerState());
  EXPECT_THAT(Asked("updatePoint"), ElementsAre("chest-1 +5"));
  EXPECT_FALSE(engine::Preferences::Has("SavedPointKey"));
}

TEST_F(TeamEventsTest, StarsOfTheFirstLevelAfterAChestsEndAreForTheNextOne) {
  Begin();
  EXPECT_EQ(Finish(chest.UpdateCorletChestManagerState()), CorletChestManagerState::Stable);
  // Marks chest-1 as the chest whose end the player has yet to see. While that is so, a win on day
  // 3 leaves the manager in EventFinish, and its three stars are held back instead of being sent
  // to a chest that is over.
  CorletChestManager::PreEventID.Set("chest-1");
  town.SetTime(noon.AddDays(3));
  HearTime(world, noon.AddDays(3).ToLocal());
  Win(3);
  Run(2);
  EXPECT_EQ(chest.managerState, CorletChestManagerState::EventFinish);
  CorletChestManager::PreEventID.Set("");  // its end was seen
  EXPECT_EQ(Finish(chest.UpdateCorletChestManagerState()), CorletChestManagerState::Stable);
  EXPECT_EQ(Asked("updatePoint").back(), "chest-2 +3");
}

TEST_F(TeamEventsTest, AChestIsPaidOnceThoughItsAnswerIsLost) {
  // One star short: 29 and the one won below make 30, and with that a public reward can be
  // claimed.
  town.Tell("teamevents", "stars", "29");
  Begin();
  Finish(chest.UpdateCorletChestManagerState());
  Win(1);
  Run(3);
  ASSERT_TRUE(chest.Progress.HasClaimablePublicReward(team.MyData().UId));
  const int before = Coins();
  town.MakeTrouble("teamevents/getReward", town::Trouble("half"));
  const std::string id = chest.Progress.PublicRewards[0].DBId;
  // Nothing means that the outcome is unknown, as opposed to a refusal. So no coins are paid yet,
  // and the event cannot be completed while the claim is open.
  EXPECT_EQ(Finish(chest.ClaimPublicReward(chest.Progress, id)).said, Said::Nothing);
  EXPECT_EQ(Coins(), before);
  EXPECT_FALSE(Finish(chest.TeamChestEventComplete(chest.Progress.EventId, chest.Progress.TeamId)));
  town.MakeTrouble("teamevents/getReward", town::Trouble());
  // The refresh settles the open claim: it pays the 50 coins, and only after that does completing
  // the event succeed.
  EXPECT_EQ(Finish(chest.UpdateCorletChestManagerState()), CorletChestManagerState::EndEvent);
  EXPECT_EQ(Coins(), before + 50);
  EXPECT_EQ(Asked("getReward").size(), 1U);
  EXPECT_TRUE(Finish(chest.TeamChestEventComplete(chest.Progress.EventId, chest.Progress.TeamId)));
}

// What was given, the town refuses from then on.
TEST_F(TeamEventsTest, WhoeverAsksAgainAfterALostAnswerGetsWhatWasGiven) {
  town.Tell("teamevents", "event", "claim");
  Begin();
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  // This local hides the fixture's member of the same name, which is why the next lines write
  // this->team.
  const std::string team = battle.EventData.JoinedMyTeamId;
  const auto last = Finish(chest.Look("chest-1", team)).value();
  ASSERT_TRUE(last.HasClaimablePublicReward(this->team.MyData().UId));
  const int before = Coins(), share = battle.EventData.Share(), best = last.MyPrivateReward->Prizes.at(0).second;
  // A braced list is evaluated from left to right, so the results stand in the order public chest
  // reward, private chest reward, battle share. The checks below rely on that order.
  const auto claimAll = [&] {
    return std::vector{Finish(chest.ClaimPublicReward(last, last.PublicRewards[0].DBId)).said,
                       Finish(chest.ClaimPrivateReward(last)).said, Finish(battle.ConfirmTeamRewardAsync()).said};
  };
  for (const char* request : {"teamevents/getReward", "teamevents/getContributionReward"})
    town.MakeTrouble(request, town::Trouble("half"));
  EXPECT_THAT(claimAll(), testing::Each(Said::Nothing));
  EXPECT_EQ(Coins(), before);
  for (const char* request : {"teamevents/getReward", "teamevents/getContributionReward"})
    town.MakeTrouble(request, town::Trouble());
  // The server did give the rewards at the first try, so asking again yields TakenBefore, and that
  // is when the coins are paid: 50 for the public reward, the private prize and the share.
  EXPECT_THAT(claimAll(), testing::Each(Said::TakenBefore));
  EXPECT_EQ(Coins(), before + 50 + best + share);

  // Nor does a later try without network pay anything again.
  town.MakeTrouble("teamevents", town::Trouble("silence"));
  // The chest claims are left with an unknown outcome, while the battle answers No by now. The
  // refreshes after it must not take either for a claim that is still to be paid.
  EXPECT_THAT(claimAll(), ElementsAre(Said::Nothing, Said::Nothing, Said::No));
  town.MakeTrouble("teamevents", town::Trouble());
  EXPECT_TRUE(Finish(chest.Look("chest-1", team)));
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  EXPECT_EQ(Coins(), before + 50 + best + share);
}

TEST_F(TeamEventsTest, AShareIsPaidThoughAnotherDeviceHasClosedItsBattle) {
  town.Tell("teamevents", "event", "claim");
  Begin();
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  // A copy, because the refresh below replaces the manager's event data and the share is still
  // needed for the last check.
  const TeamBattleEventData last = battle.EventData;
  const int before = Coins();
  town.MakeTrouble("teamevents/getReward", town::Trouble("half"));
  EXPECT_EQ(Finish(battle.ConfirmTeamRewardAsync()).said, Said::Nothing);
  const CompleteBattleRequest close{last.JoinedMyTeamId, last.EventId, team.MyData().UId};
  // Closes the battle past this device's manager, as another device would. The refresh then finds
  // no battle to claim, yet the share whose answer was lost must still be paid.
  EXPECT_TRUE(Finish(TeamEventServer::battle.Ask<TSBSResponse>(TeamEventServer::completeEvent, close)));
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  EXPECT_EQ(battle.EventData.EventState(), TeamBattleEventState::OpenButNotJoined);
  EXPECT_EQ(Coins(), before + last.Share());
}

TEST_F(TeamEventsTest, AShareOfABattleIsPaidOnceAndTheNextOneOpens) {
  town.Tell("teamevents", "event", "claim");
  Begin();
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  ASSERT_EQ(battle.EventData.EventState(), TeamBattleEventState::HasUnrewardedEvent);
  const int before = Coins(), share = battle.EventData.Share();
  EXPECT_GT(share, 0);
  town.MakeTrouble("teamevents/getReward", town::Trouble("half"));
  EXPECT_EQ(Finish(battle.ConfirmTeamRewardAsync()).said, Said::Nothing);
  // As long as the claim's outcome is unknown the battle must stay open; closing it could cost the
  // player the share.
  EXPECT_FALSE(Finish(battle.CompleteEventAsync()));
  // The open claim belongs to the old team. Changing teams before it is settled checks that it is
  // kept apart from the current membership.
  EXPECT_EQ(Finish(team.LeaveTeamAsync()).error, DBErrorCode::None);
  EXPECT_EQ(Finish(team.JoinTeamAsync("team02")).error, DBErrorCode::None);
  town.MakeTrouble("teamevents/getReward", town::Trouble());
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  EXPECT_EQ(Coins(), before + share);
  EXPECT_EQ(battle.EventData.EventState(), TeamBattleEventState::OpenButNotJoined);
  EXPECT_EQ(Asked("getReward").size(), 1U);
  // The test's own attempt to close was turned down, so this one request comes from the refresh,
  // which pays the share and then closes the battle.
  EXPECT_THAT(Asked("completeEvent"), ElementsAre("battle-1"));
}

TEST_F(TeamEventsTest, AShareThatIsRefusedIsNotPaid) {
  town.Tell("teamevents", "event", "claim");
  Begin();
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  battle.EventData.JoinedMyTeamId = "team12";  // for which the player has won nothing
  const int before = Coins();
  // No is a final answer, unlike Nothing. Hence the battle may be closed right away, without any
  // coins.
  EXPECT_EQ(Finish(battle.ConfirmTeamRewardAsync()).said, Said::No);
  EXPECT_TRUE(Finish(battle.CompleteEventAsync()));
  EXPECT_EQ(Coins(), before);
  EXPECT_THAT(Asked("completeEvent"), ElementsAre("battle-1"));
  EXPECT_EQ(battle.EventData.EventState(), TeamBattleEventState::OpenButNotJoined);
}

TEST_F(TeamEventsTest, TheLastAnswersAboutTheBattleAreKeptWhereTheSettingsSaySo) {
  const std::string path = settings.Path() + "/tsbs.configuration.json";
  std::string text = engine::Files::Read(path).value();
  const std::string off = "\"useAutoSaveCache\": false";
  // The search starts from the beginning each time and ends because the replacement no longer
  // contains the text looked for. All places that switch the cache off are changed, before the
  // game begins.
  for (std::size_t at = 0; (at = text.find(off)) != text.npos;)
    text.replace(at, off.size(), "\"useAutoSaveCache\": true");
  engine::Files::Write(path, text);
  Begin();
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  const auto kept = Leave();
  ASSERT_TRUE(kept);
  EXPECT_EQ(kept->OngoingResponse.events.battle->_id, "battle-1");
}

TEST_F(TeamEventsTest, ElseNothingIsKept) {
  Begin();
  EXPECT_FALSE(Leave());
}

TEST_F(TeamEventsTest, AServerThatGoesOnListingAClosedBattleIsNotAskedInALoop) {
  town.Tell("teamevents", "event", "claim");
  Begin();
  EXPECT_TRUE(Finish(battle.UpdateAsync()));
  EXPECT_EQ(Finish(battle.ConfirmTeamRewardAsync()).said, Said::Yes);
  town.MakeTrouble("teamevents/completeEvent", town::Trouble("refusal:success"));
  // Not awaited, since a manager that kept asking might never finish. The 20 seconds that follow
  // give a loop the time to show itself.
  battle.CompleteEventAsync().Forget();
  Run(20);
  // Counts the raw log lines and not Asked, which would pass over requests that were not answered
  // with 200.
  const auto asked = std::ranges::count_if(
      town.Lines(), [](const std::string& line) { return line.find("completeEvent") != line.npos; });
  EXPECT_LE(asked, 3) << "in 20 seconds";
}

}  // namespace
