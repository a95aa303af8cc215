/*
 * Runs the editor's commands on three small levels, with the alerts answered at once by a fixed
 * yes or no. Designer has the files written first and then opens the editor on them. Does starts a
 * command, steps the world until it ends and keeps the questions in asked. The tests compare the
 * result, those questions, the files on disk and the level in memory, since a refused command must
 * leave files and level as they were.
 */
#include "editor/LevelActs.h"

#include <gmock/gmock.h>

#include "editor/EditLevelConditions.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "tests/editor/DrawnLevels.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A designer who answers all questions alike.
struct Designer : Assets {
  template <class Act>
  bool Does(Act act, bool says = true) {
    // Cleared for each command, so that asked holds the questions of the latest one.
    asked.clear();
    engine::Alerts::Current().answerer = [&](const engine::Alert& alert) {
      asked.push_back(alert.title + ": " + alert.message);
      return says;
    };
    Task<bool> task = act();
    // Waits for 20 frames at most, which is 0.4 seconds. A command that isn't done by then gives
    // false, just like one that refuses.
    for (int frame = 0; frame < 20 && !task.IsDone(); ++frame) editor.world.Step(0.02);
    return task.IsDone() && task.await_resume();
  }
  void Give(int moves) {
    editor.level.Change([moves](Data::LevelGameData& level) { level.touchLimit = moves; });
  }

  std::vector<std::string> asked;
  Editor editor;
};

}  // namespace

TEST(LevelActs, SaveOnlyWhatIsRightAndAskForTheAuthorOnce) {
  Designer designer;
  const std::string before = designer.Read("0.json");
  const auto goal = [&](int count) {
    designer.editor.level.Change([count](Data::LevelGameData& level) { level.missionInfo[0].missionCount = count; });
  };
  // The wall has two bricks, so a goal of 7 can't be met and nothing is written, whereas a goal of
  // 1 can.
  goal(7);
  EXPECT_FALSE(designer.Does(LevelActs::Save));
  EXPECT_THAT(designer.asked, ElementsAre(HasSubstr("7 of BRICK wanted, 2 there")));
  EXPECT_EQ(designer.Read("0.json"), before);
  goal(1);
  EXPECT_TRUE(designer.Does(LevelActs::Save));
  EXPECT_THAT(designer.asked, ElementsAre(HasSubstr("author")));
  EXPECT_TRUE(designer.Does(LevelActs::Save));
  EXPECT_THAT(designer.asked, IsEmpty());
  EXPECT_THAT(designer.Read("0.json"), HasSubstr("\"BRICK\": 1"));
  EXPECT_TRUE(engine::Files::Exists(designer / "levels/0.bin.bytes")) << "the game plays it";
}

TEST(LevelActs, SayWhenTheDiskIsFullAndLoseNothing) {
  Designer designer;
  designer.Give(21);
  const std::string file = designer.Read("0.json"), draft = designer.Read("0.draft");
  // Directories with these names stand in the way of the partial files, so both writes fail as
  // they would on a full disk. The old file and draft must survive, and the 22 moves stay in
  // memory.
  std::filesystem::create_directory(designer / "levels/0.json.partial");
  std::filesystem::create_directory(designer / "levels/0.draft.partial");
  designer.Give(22);
  EXPECT_THAT(designer.editor.level.Trouble(), HasSubstr("0.draft"));
  EXPECT_FALSE(designer.Does(LevelActs::Save));
  EXPECT_THAT(designer.asked.back(), HasSubstr("0.json"));
  EXPECT_EQ(designer.Read("0.json"), file);
  EXPECT_EQ(designer.Read("0.draft"), draft);
  EXPECT_EQ(designer.editor.level.Level().touchLimit, 22);
}

TEST(LevelActs, AskBeforeAnothersFileIsReplaced) {
  Designer designer;
  designer.Give(21);
  // The file now differs from the one that was opened. A no keeps it; a yes puts its text into
  // 0.other before it is replaced.
  const std::string theirs = "// Theirs.\n" + designer.Read("0.json");
  designer.Write("levels/0.json", theirs);
  EXPECT_FALSE(designer.Does(LevelActs::Save, false));
  EXPECT_EQ(designer.Read("0.json"), theirs);
  EXPECT_TRUE(designer.Does(LevelActs::Save));
  EXPECT_THAT(designer.asked.back(), HasSubstr("0.other"));
  EXPECT_EQ(designer.Read("0.other"), theirs);

  designer.Write("levels/0.json", theirs);  // while nothing was changed here
  // With no change of one's own, Save succeeds and leaves the foreign file as it is.
  EXPECT_TRUE(designer.Does(LevelActs::Save));
  EXPECT_EQ(designer.Read("0.json"), theirs);
}

TEST(LevelActs, InsertDeleteAndSwapLevels) {
  Designer designer;
  OpenLevel& level = designer.editor.level;
  for (int stage = 0; stage < 3; ++stage) {
    level.Open(stage);
    // 11, 12 and 13 moves tell the three levels apart wherever they go.
    designer.Give(11 + stage);
    ASSERT_TRUE(designer.Does(LevelActs::Save));
  }
  // Leaves the last level open, and the commands below count on that: ChangeWith(0) swaps stage 3
  // with stage 0, Delete removes stage 3, and ChangeWith(2) then meets the open stage 2 itself.
  const auto moves = [&] {
    std::vector<int> all;
    for (int stage = 0; stage < level.Count(); ++stage) {
      level.Open(stage);
      all.push_back(level.Level().touchLimit);
    }
    return all;
  };
  level.Open(1);
  // The new level takes stage 1 with 100 moves, and the former stages 1 and 2 move on by one.
  EXPECT_TRUE(designer.Does(LevelActs::Add));
  EXPECT_EQ(level.Stage(), 1);
  EXPECT_EQ(level.Level().width, 4) << "as large as the one before";
  EXPECT_THAT(moves(), ElementsAre(11, 100, 12, 13));
  EXPECT_TRUE(designer.Does([] { return LevelActs::ChangeWith(0); }));
  EXPECT_THAT(moves(), ElementsAre(13, 100, 12, 11));
  EXPECT_FALSE(designer.Does(LevelActs::Delete, false));
  EXPECT_TRUE(designer.Does(LevelActs::Delete));
  EXPECT_THAT(moves(), ElementsAre(13, 100, 12));
  EXPECT_FALSE(designer.Does([] { return LevelActs::ChangeWith(2); })) << "with itself";
}

TEST(LevelActs, CheckAllWithoutTouchingTheOpenOne) {
  Designer designer;
  designer.Give(21);
  const Data::LevelGameData open = designer.editor.level.Level();
  // Stage 1 can't be read, and stage 2 wants 9 bricks where 2 are. The alert counts from 1 and
  // calls them 2 and 3, while the file name keeps its own number.
  designer.Write("levels/1.json", "{");
  std::string wrong = wall;
  designer.Write("levels/2.json", wrong.replace(wrong.find("\"all\""), 5, "9"));
  EXPECT_FALSE(designer.Does(LevelActs::CheckAll));
  EXPECT_THAT(designer.asked, ElementsAre(testing::AllOf(HasSubstr("2, 3"), HasSubstr("1.json"))));
  EXPECT_EQ(designer.editor.level.Level(), open);
}

TEST(LevelActs, OpenTheGameWhereItIsBuilt) {
  Designer designer;
  // As long as startProgram is not set, the command fails and its alert points to ./run; once set,
  // it is handed the name game.
  EXPECT_FALSE(designer.Does(LevelActs::OpenGame));
  EXPECT_THAT(designer.asked, ElementsAre(HasSubstr("./run")));
  std::string started;
  engine::Device::Current().startProgram = [&](const std::string& name) {
    started = name;
    return true;
  };
  EXPECT_TRUE(designer.Does(LevelActs::OpenGame));
  EXPECT_EQ(started, "game");
}
