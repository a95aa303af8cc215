/*
 * Lets the games of several players meet in one town and checks that they agree on teams, talk and
 * hearts. Together runs its functions side by side and returns their texts in the same order;
 * Alone runs a single one, and a further call goes on with what that player has saved. Games that
 * run together wait for each other with Say and WaitFor, while changes made by the server are
 * awaited in the team's own data. The long waits are conditions, and the short runs after them
 * give surplus lines time to appear.
 */
#include "lives/PostSystem.h"
#include "player/Root.h"
#include "team/CustomCorlet.h"
#include "tests/team/TeamGame.h"

using testing::IsEmpty;

namespace {

TEST(GamesInOneTown, TwoTalkAtOnceAndHearTheSame) {
  Games games;
  const auto talk = [&](TeamGame& game) {
    // Nobody speaks before both are in the team, so neither misses the other's first lines.
    game.WaitFor([&] { return game.team.TeamData().Members.size() == 2; });
    for (int i = 0; i < 20; ++i)
      EXPECT_TRUE(game.Finish(game.team.SendNormalChatMessageAsync(std::to_string(i))).IsSuccess());
    // Twice 20 messages and the two lines about joining. The three seconds after it would reveal a
    // line that comes twice.
    game.WaitFor([&] { return game.team.Chats().size() >= 42; });
    game.Run(3);
    return utility::Join(game.Talk(), '\n');
  };
  const auto ann = [&](TeamGame& game) {
    game.Begin();
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, false));
    // Said only when the team exists: Bob takes the first search result with at(0), which throws
    // on an empty list.
    games.Say("founded");
    return talk(game);
  };
  const auto bob = [&](TeamGame& game) {
    // Set before Begin, so that the game starts with this name.
    engine::Preferences::SetText("TSNCorlet_UserName_Key", "Bob");
    game.Begin();
    games.WaitFor("founded", game);
    const auto teams = game.Finish(game.team.SearchTeamAsync("moths"));
    EXPECT_TRUE(game.Finish(game.team.JoinTeamAsync(teams.data.at(0).UId)).IsSuccess());
    return talk(game);
  };
  const std::vector<std::string> told = games.Together({ann, bob});
  EXPECT_EQ(told[0], told[1]);
  // 42 lines have 41 breaks between them.
  EXPECT_EQ(std::ranges::count(told[0], '\n'), 41) << told[0];
}

TEST(GamesInOneTown, TheLastPlaceIsForOne) {
  Games games;
  const auto join = [&](TeamGame& game) {
    game.Begin();
    game.Finish(game.team.GetTeamListAsync());
    const std::string error = engine::NameOf(game.Finish(game.team.JoinTeamAsync("team54")).error);
    return error + " " +
           std::to_string(game.Finish(game.team.GetTeamInfoAsync("team54", true)).data.CurrentMemberCount);
  };
  // One place is free and both ask at once. Who gets it is open, hence any order, but both must
  // then see 50 members and not 51.
  EXPECT_THAT(games.Together({join, join}), testing::UnorderedElementsAre("None 50", "TeamIsFull 50"));
}

TEST(GamesInOneTown, AClosedTeamLetsAPlayerInWhoWaits) {
  Games games;
  const auto ann = [&](TeamGame& game) {
    game.Begin();
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, true));
    games.Say("founded");
    // Looks at the last line only, so it turns false again as soon as the request is gone or
    // another line follows.
    const auto isAsked = [&] {
      return !game.team.Chats().empty() && game.team.Chats().back().Type == ChatType::JoinRequest;
    };
    game.WaitFor(isAsked);
    EXPECT_TRUE(game.Finish(game.team.AcceptJoinRequestAsync(game.team.Chats().back())).IsSuccess());
    // Both signs are awaited, since the new member and the change in the talk may arrive one after
    // the other.
    game.WaitFor([&] { return game.team.TeamData().Members.size() == 2 && !isAsked(); });
    game.Run(3);
    return utility::Join(game.Talk(), '\n');
  };
  const auto bob = [&](TeamGame& game) {
    engine::Preferences::SetText("TSNCorlet_UserName_Key", "Bob");
    game.Begin();
    games.WaitFor("founded", game);
    const std::string moths = game.Finish(game.team.SearchTeamAsync("moths")).data.at(0).UId;
    // For a closed team this error is the expected answer: the request has been made and waits for
    // the leader.
    EXPECT_EQ(game.Finish(game.team.JoinTeamAsync(moths)).error, DBErrorCode::PendingJoinRequest);
    game.WaitFor([&] { return game.team.HasTeam(); });
    game.Run(3);
    return utility::Join(game.Talk(), '\n');
  };
  const std::vector<std::string> told = games.Together({ann, bob});
  // The request itself is no longer part of the talk, and both read the same three lines.
  EXPECT_EQ(told[0], "Ann: Ann joined the team!\nBob: Bob was accepted to the team by Ann!\nAnn: Bob joined the team!");
  EXPECT_EQ(told[1], told[0]);
}

TEST(GamesInOneTown, WhoeverIsAcceptedLearnsOfItThoughTheLeadersLineIsBroken) {
  Games games;
  const auto ann = [&](TeamGame& game) {
    game.town.MakeTrouble("chat", town::Trouble("cut:5"));
    game.Begin();
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, true));
    games.Say("founded");
    const auto isAsked = [&] {
      return !game.team.Chats().empty() && game.team.Chats().back().Type == ChatType::JoinRequest;
    };
    // Ann must have read the request before her line broke, and have lost the line before she
    // accepts.
    game.WaitFor([&] { return isAsked() && !game.team.IsSocketConnected(); });
    // Keeps the talk from coming back while she accepts, so the news cannot travel over her own
    // connection.
    game.town.MakeTrouble("chat", town::Trouble("503"));
    EXPECT_TRUE(game.Finish(game.team.AcceptJoinRequestAsync(game.team.Chats().back())).IsSuccess());
    game.Run(5);
    game.town.MakeTrouble("chat", town::Trouble());
    // Ann's game stays in town until Bob has his team.
    games.WaitFor("arrived", game);
    return "";
  };
  const auto bob = [&](TeamGame& game) {
    game.Begin();
    games.WaitFor("founded", game);
    const std::string moths = game.Finish(game.team.SearchTeamAsync("moths")).data.at(0).UId;
    game.Finish(game.team.JoinTeamAsync(moths));
    game.WaitFor([&] { return game.team.HasTeam(); });
    games.Say("arrived");
    return "";
  };
  games.Together({ann, bob});
}

// The talk is closed to him as he asks, and he starts anew before it opens.
TEST(GamesInOneTown, ARequestThatWasMadeInSilenceReachesTheLeader) {
  Games games;
  const auto isRequest = [](const ChatMessage& line) { return line.Type == ChatType::JoinRequest; };
  games.Alone([&](TeamGame& game) {
    game.Begin();
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, true));
    return "";
  });
  const auto ask = [&](TeamGame& game) {
    // The talk refuses him from the start, so the request is known to the team server but cannot
    // be written into the talk.
    game.town.MakeTrouble("chat", town::Trouble("503"));
    game.Start();
    // Waits for the team's data and not for the talk, which stays closed in this run.
    game.WaitFor([&] { return game.team.IsTeamKnown(); });
    const std::string moths = game.Finish(game.team.SearchTeamAsync("moths")).data.at(0).UId;
    EXPECT_EQ(game.Finish(game.team.JoinTeamAsync(moths)).error, DBErrorCode::PendingJoinRequest);
    game.Run(5);
    return "";
  };
  const auto startAgain = [](TeamGame& game) {
    game.Begin();
    game.Run(2);
    return "";
  };
  // The place in the list decides whose game it is. The empty function keeps the leader's place,
  // so that the second player is the one who asks.
  games.Together({[](TeamGame&) { return ""; }, ask});
  // Three starts, because the request must be made up for once and not once for each start: the
  // leader counts a single one.
  for (int start = 0; start < 3; ++start) games.Together({[](TeamGame&) { return ""; }, startAgain});
  EXPECT_EQ(games.Alone([&](TeamGame& game) {
    game.Begin();
    game.WaitFor([&] { return !game.team.Chats().empty(); });
    return std::to_string(std::ranges::count_if(game.team.Chats(), isRequest));
  }),
            "1");
}

TEST(GamesInOneTown, AHelpCountsThoughTheGameEndsBeforeTheServerHasIt) {
  Games games;
  games.Alone([](TeamGame& game) {
    game.Begin();
    EXPECT_TRUE(game.Finish(game.team.JoinTeamAsync(townsTeam)).IsSuccess());
    // The server never answers this request, so the game ends without knowing that its helps were
    // counted.
    game.town.MakeTrouble("teams/teams/members/updateMetaData", town::Trouble("silence"));
    // Two friends, as a single one would not show whether a second unsent help replaces the first.
    Friend bob(game, "Bob"), eve(game, "Eve");
    for (Friend* mate : {&bob, &eve}) {
      mate->Join(townsTeam);
      mate->Say("requestHeart", RequestHeartData{townsTeam, "h", mate->Id(), "", "Lives?"});
      game.WaitFor([&] { return game.team.GetHeartMessage(mate->Id()); });
      const ChatMessage request = *game.team.GetHeartMessage(mate->Id());
      EXPECT_TRUE(game.Finish(game.team.SendHeartAsync(request)).IsSuccess());
    }
    game.Run(1);
    return "";
  });
  const auto helps = [](TeamGame& game) {
    game.Begin();
    game.Run(3);
    const Team team = game.Finish(game.team.GetTeamInfoAsync(townsTeam, true)).data;
    return std::to_string(team.Members.at(game.team.MyData().UId).HelpCount);
  };
  // The first start delivers both helps, the second proves that they are not delivered again: 2
  // and not 4.
  EXPECT_EQ(games.Alone(helps), "2");
  EXPECT_EQ(games.Alone(helps), "2");
}

TEST(GamesInOneTown, WhoeverWasRemovedWhileAwayLearnsOfItAtOnce) {
  Games games;
  const auto ann = [&](TeamGame& game) {
    game.Begin();
    game.Finish(game.team.CreateMyTeamAsync("Moths", "", 1, 0, false));
    games.Say("founded");
    // Waits until Bob is offline, or he would hear of his removal as it happens.
    games.WaitFor("away", game);
    game.WaitFor([&] { return game.team.TeamData().Members.size() == 2; });
    // Goes over a copy, which lives as long as the loop, because removing a member changes the
    // team's own list.
    for (const auto& [id, member] : Team(game.team.TeamData()).Members)
      if (member.Rank == MemberRank::Member)
        EXPECT_TRUE(game.Finish(game.team.KickMemberAsync(std::string(id), "Bob")).IsSuccess());
    games.Say("removed");
    return "";
  };
  const auto bob = [&](TeamGame& game) {
    game.Begin();
    games.WaitFor("founded", game);
    game.Finish(game.team.JoinTeamAsync(game.Finish(game.team.SearchTeamAsync("moths")).data.at(0).UId));
    game.WaitFor([&] { return game.team.Chats().size() == 2; });  // his own line, too
    engine::SetReachability(engine::Reachability::None);
    games.Say("away");
    game.Run(30);
    games.WaitFor("removed", game);
    // Offline he still believes in his team; nothing has told him otherwise.
    EXPECT_TRUE(game.team.HasTeam());
    engine::SetReachability(engine::Reachability::Local);
    // Two seconds after the network is back he must know. The text below then reads: no team, rank
    // None, no lines of talk.
    game.RunInFrames(2);
    return testing::PrintToString(game.team.HasTeam()) + engine::NameOf(game.team.MyData().Rank) +
           std::to_string(game.team.Chats().size());
  };
  EXPECT_EQ(games.Together({ann, bob})[1], "falseNone0");
}

// Taken and killed in the frame in which they came, before the server heard of it.
TEST(GamesInOneTown, LivesThatWaitedComeOnce) {
  Games games;
  const auto begin = [](TeamGame& game) {
    // The player's data must be there before the game begins, since the lives that arrive belong
    // to it.
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(1)));
    game.team.Initialize(std::make_unique<CustomCorlet>());
    game.Begin();
  };
  games.Alone([&](TeamGame& game) {
    begin(game);
    game.Finish(game.team.JoinTeamAsync(townsTeam));
    Friend bob(game, "Bob");
    bob.Join(townsTeam);
    game.Finish(game.team.RequestHeartAsync());
    game.WaitFor([&] { return game.team.GetHeartMessage(game.team.MyData().UId); });
    bob.Say("sendHeart", HeartSendData{townsTeam, game.team.MyData().UId, bob.Id(), "Bob"});
    // Returns in the frame in which the post arrives. Taking and saving follow without another
    // step, so the game ends before its thanks can leave.
    game.WaitFor([] { return !PostSystem::Posts().empty(); });
    PostSystem::GetPost(PostSystem::Posts()[0].uId.value());
    engine::Preferences::Save();
    return "";
  });
  const auto again = [&](TeamGame& game) {
    begin(game);
    game.Run(3);
    // The thanks are recognised by the request in the town's log.
    const bool isThanked = utility::Join(game.town.Lines(), '\n').find("heartMessageReceive") != std::string::npos;
    return std::to_string(PostSystem::Posts().size()) + (isThanked ? " thanks" : "");
  };
  // The first start sends the thanks that were still owed, and the lives do not come back as a
  // post. The second has nothing left to send.
  EXPECT_EQ(games.Alone(again), "0 thanks");
  EXPECT_EQ(games.Alone(again), "0");
}

// A closed team answers after ten seconds. Until then nothing of its talk is for him.
TEST(GamesInOneTown, WhoeverWasAcceptedWhileAwayFindsHisTeam) {
  Games games;
  games.Alone([&](TeamGame& game) {
    game.town.Tell("chat", "mates", "awake");
    game.Begin();
    game.Finish(game.team.GetTeamListAsync());
    EXPECT_EQ(game.Finish(game.team.JoinTeamAsync("team58")).error, DBErrorCode::PendingJoinRequest);
    EXPECT_TRUE(game.team.IsPendingTeamId("team58"));
    // Five seconds are less than the team's ten, so the request is still open and the talk must
    // stay empty.
    game.Run(5);
    EXPECT_THAT(game.team.Chats(), IsEmpty());
    return "";
  });
  const std::string told = games.Alone([](TeamGame& game) {
    // The town's clock stands a minute after noon, so the answer fell into the time when the game
    // was not running.
    game.town.SetTime(game.noon.AddSeconds(60));
    game.town.Tell("chat", "mates", "awake");
    game.Begin();
    // Nothing is asked again: the team and its talk have to come from the start alone.
    game.WaitFor([&] { return game.team.HasTeam() && !game.team.Chats().empty(); });
    return game.team.TeamData().UId + " " + engine::NameOf(game.team.MyData().Rank);
  });
  EXPECT_EQ(told, "team58 Member");
}

}  // namespace
