/*
 * Checks that solver results turn into table rows of text, that board cells get their expected
 * byte numbers, and that an environment argument is recognised as the one for the level editor.
 */
#include <gmock/gmock.h>

#include "foundation/Host.h"
#include "spare/autoplay/Match3SolverResult.h"
#include "spare/autoplay/SameByte.h"
#include "spare/autoplay/SolverResult.h"
#include "spare/autoplay/StartArgumentHandlers.h"

using testing::ElementsAre;

namespace {

TEST(SolverRecords, AreRowsForOtherGames) {
  SolverResult plain;
  plain.levelIndex = 4;
  plain.retryCount = 2;
  EXPECT_THAT(plain.GetValue(), ElementsAre("4", "", "2", "0", "0"));

  World world;
  Match3SolverResult result;
  result.customEndResult = Match3GameEndReason::SHUFFLE_FAILED;
  result.leftMissions = {{"Red", 3}, {"Box", 0}};
  result.moveCoordinates = {{2, 5}, {4, 0}};
  const std::vector<std::string> cells = result.GetValue();
  // A row needs as many cells as the header, or its values would stand under the wrong columns.
  EXPECT_EQ(cells.size(), Match3SolverHeader().GetValue().size());
  EXPECT_EQ(cells[3], "1");
  EXPECT_EQ(cells[4], "SHUFFLE_FAILED");
  // A mission with nothing left is still listed, here as "Box:0".
  EXPECT_EQ(cells[8], "Red:3,Box:0");
  EXPECT_EQ(cells[9], "");
  EXPECT_EQ(cells[10], "2:5,4:0");
}

TEST(SameByte, TellsCellsApart) {
  // The unary plus hands the enums in as plain numbers, so renumbering one can change these
  // results.
  EXPECT_EQ(SameByte::GetByte({+BlockType::NORMAL, 0, 0, +BlockColor::BLUE}, {}), 72);
  EXPECT_EQ(SameByte::GetByte({+BlockType::ITEM, +BlockItem::BOMB, 0, 0}, {+LayerType::BUBBLE, 0, 0}), 644);
  EXPECT_EQ(SameByte::GetByteBlock({+BlockType::BLOCKER, 40, 0, 0}), 8 * 61);
}

TEST(StartArguments, ChooseTheProgram) {
  struct Editor : LevelEditorEnvironmentArgumentHandler {
    void Activate(const EnvironmentArguments&) override {}
  };
  // The mixed capitals show that case does not matter.
  EXPECT_TRUE(Editor().IsValidArgument(EnvironmentArguments({"levelEDITOR"})));
  EXPECT_FALSE(Editor().IsValidArgument(EnvironmentArguments({"MLAgent=1"})));
}

}  // namespace
