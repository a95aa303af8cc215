/*
 * Walks a player through the weekly groups of a played town: joining, asking for the last season,
 * noting that its end was seen, renaming and scoring. The group that is joined supplies the
 * ranking id for the later calls. A second group, built by hand, checks when the last season is
 * due to be shown.
 */
#include "spare/servers/WeeklyNotes.h"

#include <gmock/gmock.h>

#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "tests/town/TownGame.h"

namespace {

using WeeklyNotesTest = TownGame;

TEST_F(WeeklyNotesTest, RemembersWhichSeasonsEndWasSeen) {
  // The preferences need their folder first, and the user id used further down needs a helper that
  // is ready.
  engine::Files::SetFolder(settings.Path());
  engine::Preferences::Open();
  VantorHelper::Init();
  ASSERT_TRUE(Finish(VantorHelper::WaitReady()));
  EXPECT_FALSE(Finish(weekly::CurrentGroup(""))) << "nobody joins without a name";
  const auto joined = Finish(weekly::CurrentGroup("Ann"));
  ASSERT_TRUE(joined);
  const auto last = Finish(weekly::LastGroup());
  ASSERT_TRUE(last);
  EXPECT_TRUE(last->leaderboard.empty());
  EXPECT_EQ(weekly::NeedToShowLastSeason(*joined, last->rankingId), true);
  // An empty name is refused for a newcomer, but whoever has joined gets the same group back.
  const auto again = Finish(weekly::CurrentGroup(""));
  EXPECT_TRUE(again && again->rankingId == joined->rankingId);

  weekly::NotedGroup group{.rankingId = "league-7"};
  EXPECT_FALSE(weekly::NeedToShowLastSeason(group, "league-6")) << "for whoever is not there";
  group.leaderboard.push_back({*VantorHelper::UserId(), {.name = "Ann"}});
  EXPECT_EQ(weekly::NeedToShowLastSeason(group, "league-6"), true);
  // The player's row notes the season that was seen: with league-6 there, the end of league-6 is
  // not shown again.
  group.leaderboard.back().second.metaData["lastSeasonView"] = engine::Json(std::string("league-6"));
  EXPECT_EQ(weekly::NeedToShowLastSeason(group, "league-6"), false);

  Finish(weekly::CompleteShowLastSeason(group, "league-6"));
  EXPECT_THAT(town.Lines().back(), testing::HasSubstr("/weekly/updateGroupLeaderBoard"));
  EXPECT_TRUE(Finish(weekly::ChangeName(joined->rankingId, "Anna")));
  EXPECT_EQ(Finish(weekly::UpdateGroup(joined->rankingId))->rankingId, joined->rankingId);
  const std::size_t asked = town.Lines().size();
  EXPECT_FALSE(Finish(weekly::AddScore("", 3)));
  // An empty ranking id fails before a request goes out, so the town has no new line.
  EXPECT_EQ(town.Lines().size(), asked);
}

}  // namespace
