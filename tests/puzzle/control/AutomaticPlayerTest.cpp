/*
 * Checks the automatic player in two ways: which cells it picks on a one-row board at several
 * degrees of care, and that its settings survive a trip through a file. The first draws many taps
 * and compares the set of columns, the second changes the settings in memory between saving and
 * loading.
 */
#include <gmock/gmock.h>

#include <set>

#include "puzzle/control/HeuristicScriptable.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/puzzle/control/PlayedLevel.h"

using testing::ElementsAre;

namespace {

// Columns that somebody taps who tries often.
std::set<int> Tapped(const PlayedLevel& game, float care) {
  std::set<int> columns;
  // One generator runs through all 200 draws; a new one for each would pick the same column again
  // and again.
  engine::Random chance;
  for (int i = 0; i < 200; ++i) columns.insert(ChooseTap(*game.ctrl, {}, care, chance).value().x);
  return columns;
}

TEST(AutomaticPlayer, TakesTheBestTapOrAnyOfTheBetterHalf) {
  PlayedLevel game;
  game.Begin(R"("board": ["BBRRRGGY"])");
  EXPECT_THAT(Tapped(game, 1), ElementsAre(2, 3, 4));
  // Seven cells belong to a group. The four expected are the three R and the first B, so of the
  // equal pairs only the earliest cell gets in.
  EXPECT_THAT(Tapped(game, 0), ElementsAre(0, 2, 3, 4));
  EXPECT_THAT(Tapped(game, 0.5f), ElementsAre(0, 2, 3, 4));
}

TEST(AutomaticPlayer, KeepsItsSettingsInAFile) {
  const TemporaryFolder project;
  engine::Resources::Open(project.Path());
  {
    World world;
    HeuristicScriptable& settings = HeuristicScriptable::Instance();
    EXPECT_TRUE(settings.heuristicChoice.empty()) << "there is no asset here";
    settings.LoadData();
    EXPECT_EQ(settings.lastLevel, 100);

    settings.lastLevel = 7;
    settings.heuristicChoice = {{.missionMul = 5}};
    settings.SaveData();
    // Other values go in before loading, so that 7 and 5 can only come from the file.
    settings.lastLevel = 8;
    settings.heuristicChoice.clear();
    settings.LoadData();
    EXPECT_EQ(settings.lastLevel, 7);
    EXPECT_EQ(settings.WeightsFor(0).missionMul, 5);
    EXPECT_ANY_THROW(settings.WeightsFor(1));
  }
  // The resource folder is shared by the tests that follow, so it is set back after the world is
  // gone.
  engine::Resources::Open("assets");
}

}  // namespace
