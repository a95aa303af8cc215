/*
 * Checks the folder that holds a game's level files, mostly for what happens when work on it
 * breaks off. Drawn fills a temporary folder with files whose words tell where they came from, so
 * a test can see where each one went after a new order. Later tests judge a range of levels, split
 * a bulk file into single ones and make the game's binary files for each data set.
 */
#include "puzzle/level/LevelFolder.h"

#include <gmock/gmock.h>

#include "tests/engine/data/TemporaryFolder.h"

namespace {

constexpr int levels = 6;

// Each file is known by its words.
struct Drawn : TemporaryFolder {
  // The draft, the table of moves and the end of the path all refer to a stage by number. A new
  // order must therefore carry them along with the level files.
  Drawn() {
    for (int stage = 0; stage < levels; ++stage)
      Write(std::to_string(stage) + ".json", "level " + std::to_string(stage));
    Write("4.draft", "draft 4");
    Write("moves.json", "// Moves.\n{ \"1\": 35, \"4\": 30 }\n");
    Write("path.json", "{ \"end\": 5 }\n");
  }
  // A file that is missing reads as an empty text, so comparing the words also checks that the
  // file is there.
  std::string Whole(const std::string& name) const {
    std::ifstream file(*this / name);
    return {std::istreambuf_iterator<char>(file), {}};
  }
  std::vector<std::string> InOrder(const LevelFolder& folder) const {
    std::vector<std::string> texts;
    for (int stage = 0; stage < folder.Count(); ++stage) {
      const std::string text = folder.Read(stage);
      texts.push_back(text.starts_with("level") ? text : "new");
    }
    return texts;
  }
};

}  // namespace

TEST(LevelFolder, TakesAnotherOrderThoughItIsKilledAfterAnyFile) {
  struct Case {
    std::vector<int> order;
    std::vector<std::string> texts;
    const char* draft;
    const char *moves, *path;
  };
  // Each place in the order holds the old number of the level that goes there, and -1 asks for a
  // new one. In the first case old level 4 lands at place 5, so its draft and its moves become
  // number 5 and the path ends at 6. In the second, level 1 is left out, its moves go with it and
  // 4 becomes 3. The third swaps 0 and 4.
  for (const auto& [order, texts, draft, moves, path] : {
           Case{{0, 1, -1, 2, 3, 4, 5},
                {"level 0", "level 1", "new", "level 2", "level 3", "level 4", "level 5"},
                "5.draft",
                "// Moves.\n{ \"1\": 35, \"5\": 30 }\n",
                "{ \"end\": 6 }\n"},
           {{0, 2, 3, 4, 5},
            {"level 0", "level 2", "level 3", "level 4", "level 5"},
            "3.draft",
            "// Moves.\n{ \"3\": 30 }\n",
            "{ \"end\": 4 }\n"},
           {{4, 1, 2, 3, 0, 5},
            {"level 4", "level 1", "level 2", "level 3", "level 0", "level 5"},
            "0.draft",
            "// Moves.\n{ \"0\": 30, \"1\": 35 }\n",
            "{ \"end\": 5 }\n"},
       }) {
    bool isDone = false;
    // Round 0 stops right after the plan, and each later round lets GoOn take one step more on
    // fresh files. The loop ends with the round in which nothing was left to do, so a stop after
    // each step has been tried.
    for (int steps = 0; !isDone; ++steps) {
      const Drawn files;
      const LevelFolder killed(files.Path());
      killed.Plan(order);
      if (steps > 0) isDone = !killed.GoOn(steps);
      // Opening the folder again is what finishes the broken-off work, so it has to come before
      // the files are looked at.
      const LevelFolder next(files.Path());
      EXPECT_EQ(files.InOrder(next), texts) << steps;
      EXPECT_EQ(files.Whole(draft), "draft 4");
      EXPECT_EQ(files.Whole("moves.json"), moves);
      EXPECT_EQ(files.Whole("path.json"), path);
    }
  }
}

TEST(LevelFolder, SetsAsideTheDraftOfALevelThatOthersTookOut) {
  const Drawn files;
  files.Write("5.draft", "draft 5");
  files.Write("6.draft", "draft 6");
  // A new level in front moves old level 5 to place 6, where a draft without a level already lies.
  // That one is renamed and kept, not overwritten.
  LevelFolder(files.Path()).Arrange({-1, 0, 1, 2, 3, 4, 5});
  EXPECT_EQ(files.Whole("6.draft"), "draft 5");
  EXPECT_EQ(files.Whole("6.damaged.draft"), "draft 6");
}

TEST(LevelFolder, MovesNothingWhenTheDiskIsFull) {
  const Drawn files;
  LevelFolder folder(files.Path());
  std::filesystem::create_directory(files / "order.partial");  // cannot be written
  EXPECT_ANY_THROW(folder.Arrange({0, -1, 1, 2, 3, 4, 5}));
  EXPECT_EQ(folder.Count(), levels);
  // The failure must come before any level file is prepared or moved. The same folder object can
  // then carry out the order once the obstacle is gone.
  EXPECT_FALSE(std::filesystem::exists(files / "1.json.new"));
  std::filesystem::remove(files / "order.partial");
  folder.Arrange({0, -1, 1, 2, 3, 4, 5}, "level between");
  EXPECT_EQ(folder.Read(1), "level between");
}

namespace {

constexpr const char* sound =
    R"({ "touchLimit": 9, "goals": { "BLUE": 9 }, "rate": [1], "easyRate": [1], "board": [".B"] })";
// Differs from the sound level only in its touchLimit of 0.
constexpr const char* wrong =
    R"({ "touchLimit": 0, "goals": { "BLUE": 9 }, "rate": [1], "easyRate": [1], "board": [".B"] })";

}  // namespace

TEST(LevelFolder, JudgesAllLevelsAtOnce) {
  const TemporaryFolder files;
  for (const auto& [name, text] : {std::pair{"0.json", sound}, {"1.json", wrong}, {"2.json", "{"}, {"3.json", wrong}})
    files.Write(name, text);
  const LevelFolder folder(files.Path());
  const auto levels = JudgeLevels(folder, 0, 9999);
  // Only levels with something to report are listed: 1 and 3 for their faults and 2 because it
  // cannot be read. Its message says "Level 3" since stages count from 0 and people from 1.
  ASSERT_EQ(levels.size(), 3u);
  EXPECT_EQ(levels[0].stage, 1);
  EXPECT_THAT(levels[1].unread, testing::AllOf(testing::HasSubstr("Level 3"), testing::HasSubstr("2.json")));
  // The range is cut to the levels that exist and leaves out its end: of -4 up to 2 only stages 0
  // and 1 are judged, and 1 is at fault.
  EXPECT_EQ(JudgeLevels(folder, -4, 2).size(), 1u);
}

TEST(LevelFolder, SplitsTheBulkFileOrLeavesAllLevels) {
  const TemporaryFolder files;
  const LevelFolder folder(files.Path());
  files.Write("0.json", std::string("// Mine.\n") + sound);
  files.Write("0.draft", "a draft");
  // The second entry is no readable level, so the split must fail before it touches level 0 or its
  // draft.
  files.Write("levelData.json", std::string("[") + wrong + ", {}]");
  EXPECT_ANY_THROW(folder.Split());
  EXPECT_TRUE(folder.Draft(0));
  files.Write("levelData.json", std::string("[") + wrong + "," + sound + "]");
  EXPECT_EQ(folder.Split(), 2);
  // The comment at the head of the old file stays above the new content. The level is taken
  // although it would be judged faulty, as splitting asks only that it can be read.
  EXPECT_EQ(folder.Read(0), std::string("// Mine.\n") + wrong);
  EXPECT_EQ(folder.Count(), 2);
  EXPECT_FALSE(folder.Draft(0));
}

TEST(LevelFolder, GivesADataSetOfItsOwnAnIndex) {
  const TemporaryFolder assets;
  assets.Write("levels/0.json", sound);
  assets.Write("levels/1.bin.bytes", "a level that was taken out");
  assets.Write("levels/SPRING/0.json", sound);
  LevelFolder::Of(assets.Path(), "SPRING").WriteUnlockLevels({.drill = 3});
  for (const std::string& set : LevelFolder::DataSets(assets.Path())) MakeGameFiles(assets.Path(), set);
  const auto exists = [&](const char* name) { return std::filesystem::exists(assets / name); };
  EXPECT_TRUE(exists("Data.Root.MASTER.bin.bytes") && exists("levels/0.bin.bytes"));
  // Making the game files also removes a binary level that has no text file any more.
  EXPECT_FALSE(exists("levels/1.bin.bytes"));
  EXPECT_TRUE(exists("Data.Root.SPRING.bin.bytes"));
  EXPECT_FALSE(exists("levels/SPRING/0.bin.bytes")) << "the game plays only the master's boards";
  EXPECT_EQ(LevelFolder::Of(assets.Path(), "SPRING").ReadUnlockLevels().drill, 3);
}
