/*
 * Lets several games share one simulated town to test the team chest and the team battle. Each
 * lambda plays one person and returns a text, and Together gives the texts in the order of the
 * lambdas. The players wait for each other with Say and WaitFor, so the order of their stars is
 * fixed. Other tests end a game in the middle and begin a new one, which has only what was saved
 * and what the town knows.
 */
#include "events/battle/TeamBattleHelper.h"
#include "events/chest/CorletChestManager.h"
#include "player/Root.h"
#include "session/LevelWon.h"
#include "tests/HearTime.h"
#include "tests/team/TeamGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

// Somebody who has won thirty levels.
CorletChestManager& BeginChest(TeamGame& game, const std::string& name = "Ann") {
  // Stages 0 to 29 of 60 are cleared with three stars each. The progress and the name are set
  // before the manager starts and the game begins.
  Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(60)));
  for (int stage = 0; stage < 30; ++stage)
    Root::Data().levelData[static_cast<std::size_t>(stage)].record() = {.starCount = 3, .isClear = true};
  engine::Preferences::SetText("TSNCorlet_UserName_Key", name);
  CorletChestManager::Instance().Start();
  game.Begin();
  return CorletChestManager::Instance();
}
// Raises stage 12 to three stars from 3 - newStars: Win(2) goes from 1 to 3. The number may be
// larger than a level can give, as in Win(5000), and then prevStar is negative.
void Win(int newStars) {
  LevelWon won{.stage = 12, .prevStar = 3 - newStars, .star = 3};
  OnLevelWon()(won);
}
void Bring(TeamGame& game, int stars) {
  // In wins of at most three stars, so 8 come as 3, 3 and 2. The comma keeps the pause inside the
  // loop: each win has half a second to be sent.
  for (; stars > 0; stars -= 3) Win(std::min(stars, 3)), game.Run(0.5);
}
int Coins() { return Wallet::GetItemCount(Item::Coins); }

// Takes what there is. How the chest stands then, and what the player has out of it.
std::string TakeChest(TeamGame& game) {
  CorletChestManager& chest = CorletChestManager::Instance();
  game.Finish(chest.UpdateCorletChestManagerState());
  // Read after the update, so that the told coins are those of this claim only. Somebody without a
  // share skips the claim and tells 0.
  const int before = Coins();
  if (chest.Progress.HasClaimablePublicReward(game.team.MyData().UId))
    game.Finish(chest.ClaimPublicReward(chest.Progress, chest.Progress.PublicRewards[0].DBId));
  std::string told =
      std::to_string(chest.Progress.TotalPoints) + " stars, " + std::to_string(Coins() - before) + " coins";
  for (const TeamChestMember& member : chest.Progress.Members)
    told += ", " + member.DisplayName + " " + std::to_string(member.ContributedPointCount);
  return told;
}

TEST(TeamEventGames, WhoeverHasBroughtStarsGetsHisShareOfTheChest) {
  Games games;
  const auto ann = [&](TeamGame& game) {
    BeginChest(game);
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, false));
    game.Finish(CorletChestManager::Instance().UpdateCorletChestManagerState());
    games.Say("founded");
    Bring(game, 20);
    games.WaitFor("bob brought 8", game);
    // Cid has to be in the team before the chest is full. Then he gets nothing because he brought
    // no stars, and not because he came late.
    games.WaitFor("cid is there", game);
    // 20 + 8 = 28 stars are there, and these three make 31, enough to open the chest.
    Win(3);
    game.Run(1);
    games.Say("full");
    return TakeChest(game);
  };
  const auto join = [&](TeamGame& game, const char* name) {
    BeginChest(game, name);
    games.WaitFor("founded", game);
    // The inner search finishes before the join is sent, and at(0) throws if the team isn't found.
    // That is why "founded" is waited for.
    game.Finish(game.team.JoinTeamAsync(game.Finish(game.team.SearchTeamAsync("moths")).data.at(0).UId));
    game.Finish(CorletChestManager::Instance().UpdateCorletChestManagerState());
  };
  const auto bob = [&](TeamGame& game) {
    join(game, "Bob");
    Bring(game, 8);
    games.Say("bob brought 8");
    games.WaitFor("full", game);
    return TakeChest(game);
  };
  const auto cid = [&](TeamGame& game) {
    join(game, "Cid");
    games.Say("cid is there");
    games.WaitFor("full", game);
    return TakeChest(game);
  };
  const std::string members = ", Ann 23, Bob 8, Cid 0";
  // Ann has 20 + 3 = 23 stars and Bob 8. Both get the same 50 coins, however much each has
  // brought.
  EXPECT_THAT(games.Together({ann, bob, cid}),
              testing::ElementsAre("31 stars, 50 coins" + members, "31 stars, 50 coins" + members,
                                   "31 stars, 0 coins" + members));
}

TEST(TeamEventGames, StarsOutliveAGameThatIsKilledBeforeTheirAnswer) {
  Games games;
  games.Alone([&](TeamGame& game) {
    CorletChestManager& chest = BeginChest(game);
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, false));
    game.Finish(chest.UpdateCorletChestManagerState());
    // The town gives no answer to the stars, so the game can't know whether they have arrived.
    game.town.MakeTrouble("teamevents/updatePoint", town::Trouble("silence"));
    Win(3);
    game.Run(1);
    // Ends the process at once, with no destructors run, as a kill would. The return after it only
    // gives the lambda its type.
    std::_Exit(0);
    return "";
  });
  EXPECT_THAT(games.Alone([&](TeamGame& game) {
    BeginChest(game);
    return TakeChest(game);
  }),
              testing::StartsWith("3 stars"));
}

// Takes all that the first week has left, with each answer lost once.
std::string TakeTheFirstWeek(TeamGame& game) {
  CorletChestManager& chest = CorletChestManager::Instance();
  TeamBattleHelper& battle = TeamBattleHelper::Instance();
  const int before = Coins();
  game.Finish(battle.UpdateAsync());
  // Kept from before the claims and used in both rounds, so the second round asks with the same
  // old state as the first.
  const auto last = game.Finish(chest.Look("chest-1", battle.EventData.JoinedMyTeamId)).value();
  // In the first round the town hears each request but its answer is lost. The second repeats them
  // all, and the sum shows whether anything was paid twice or not at all.
  for (const char* answers : {"half", "none"}) {
    for (const char* request : {"getReward", "getContributionReward", "completeEvent"})
      game.town.MakeTrouble(std::string("teamevents/") + request, town::Trouble(answers));
    game.Finish(chest.ClaimPublicReward(last, last.PublicRewards[0].DBId));
    game.Finish(chest.ClaimPrivateReward(last));
    game.Finish(battle.ConfirmTeamRewardAsync());
    // Closing comes after the claims in each round, for the chest as for the battle.
    game.Finish(chest.TeamChestEventComplete(last.EventId, last.TeamId));
    game.Finish(battle.CompleteEventAsync());
  }
  return std::to_string(Coins() - before);
}

// Days count from the game's noon and not from the present day. The town and the game's own time
// move together.
void GoTo(TeamGame& game, int day) {
  game.town.SetTime(game.noon.AddDays(day));
  HearTime(game.world, game.noon.AddDays(day).ToLocal());
}

// Ann claims on Tuesday, Bob on Thursday. Both have won levels since.
TEST(TeamEventGames, MatesGetWhatTheirWeeksHavePromisedAlsoWhoClaimsLate) {
  Games games;
  // The return type is written out because a lambda would otherwise return a copy of the helper.
  const auto begin = [](TeamGame& game, const char* name) -> TeamBattleHelper& {
    BeginChest(game, name);
    TeamBattleHelper::Instance().Start();
    return TeamBattleHelper::Instance();
  };
  const auto ann = [&](TeamGame& game) {
    TeamBattleHelper& battle = begin(game, "Ann");
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, false));
    game.Finish(CorletChestManager::Instance().UpdateCorletChestManagerState());
    game.Finish(battle.UpdateAsync());
    game.Finish(battle.JoinEventAsync());
    games.Say("founded");
    games.WaitFor("bob brought 8", game);
    // More than the chest can need, so the first week is surely won whatever the others bring.
    Win(5000);
    game.Run(3);
    games.Say("ann brought all");
    GoTo(game, 3);
    const std::string coins = TakeTheFirstWeek(game);
    // Ann is in the next battle before Bob has claimed from the last one, so his late claim runs
    // while the new week's points already exist.
    game.Finish(battle.JoinEventAsync());
    Win(3);
    game.Run(3);
    games.Say("ann plays on");
    games.WaitFor("bob is done", game);
    return coins;
  };
  const auto bob = [&](TeamGame& game) {
    TeamBattleHelper& battle = begin(game, "Bob");
    games.WaitFor("founded", game);
    game.Finish(game.team.JoinTeamAsync(game.Finish(game.team.SearchTeamAsync("moths")).data.at(0).UId));
    game.Finish(CorletChestManager::Instance().UpdateCorletChestManagerState());
    game.Finish(battle.UpdateAsync());
    Bring(game, 8);
    games.Say("bob brought 8");
    games.WaitFor("ann plays on", game);
    GoTo(game, 3);
    // These two stars are won in the new week, before he claims for the old one, and must count
    // for the new battle only.
    Win(2);
    game.Run(3);
    GoTo(game, 5);
    std::string told = TakeTheFirstWeek(game);
    game.Finish(battle.UpdateAsync());
    for (const BattlePlace& member : battle.EventData.MyTeamMembers)
      told += ", " + member.name + " " + std::to_string(member.point);
    games.Say("bob is done");
    return told;
  };
  // The new battle shows Ann 3 and Bob 2: the 5000 and 8 of the first week are not carried over.
  EXPECT_THAT(games.Together({ann, bob}), testing::ElementsAre("3080", "3070, Ann 3, Bob 2"));
}

// In whichever frame of the claim: the town has given the chest and it is paid, or neither, until the next refresh.
TEST(TeamEventGames, AChestIsPaidOnceWheneverTheGameIsKilled) {
  // Frame 0 kills the game right after the claim is called, frame 5 after five steps of a sixtieth
  // of a second.
  for (int frame = 0; frame < 6; ++frame) {
    Games games;
    games.Alone([&](TeamGame& game) {
      // The team begins with 28 stars, so one win of three opens the chest.
      game.town.Tell("teamevents", "stars", "28");
      CorletChestManager& chest = BeginChest(game);
      game.Finish(game.team.JoinTeamAsync(townsTeam));
      game.Finish(chest.UpdateCorletChestManagerState());
      Win(3);
      game.Run(2);
      // The next game has no other way to know what the wallet held before the claim.
      engine::Preferences::SetInt("before", Coins());
      game.Run(1);  // which writes it
      // Not waited for, so that the loop below decides how far the claim gets.
      chest.ClaimPublicReward(chest.Progress, chest.Progress.PublicRewards.at(0).DBId).Forget();
      for (int i = 0; i < frame; ++i) game.town.Step(1 / 60.0), game.world.Step(1 / 60.0);
      std::_Exit(0);
      return "";
    });
    const std::string told = games.Alone([&](TeamGame& game) {
      CorletChestManager& chest = BeginChest(game);
      game.Finish(chest.UpdateCorletChestManagerState());
      return testing::PrintToString(chest.Progress.PublicRewards.at(0).DidClaim) +
             std::to_string(Coins() - engine::Preferences::GetInt("before"));
    });
    // "true0" would be a chest given but never paid, and "false50" one that is paid and can be
    // claimed again.
    EXPECT_THAT(told, testing::AnyOf("true50", "false0")) << frame;
  }
}

}  // namespace
