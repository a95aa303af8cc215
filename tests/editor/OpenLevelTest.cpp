/*
 * Drives the level editor over temporary asset folders and checks what ends up on disk as well as
 * in memory. A finished stroke goes into a .draft file beside the level, Save moves it into the
 * .json file, and a new Editor picks up from these files, which is how the tests imitate a program
 * that was killed. Other tests write, move, remove or damage files behind the editor's back and
 * check that neither side's work is lost. The resource folder is shared by the whole process, so
 * each test sets up its own before it makes an Editor.
 */
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>
#include <unistd.h>

#include "tests/editor/DrawnLevels.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(OpenLevel, KeepsEachStrokeInADraftUntilItIsSaved) {
  const Assets assets;
  {
    Editor editor;
    editor.level.Open(1);
    editor.Paint(brick, {{0, 0}, {1, 0}});
    EXPECT_EQ(editor.level.Level().missionInfo[0].missionCount, 4) << "all are wanted";
    // Stroke changes the level in memory only. As the editor goes away before the stroke ends, the
    // next one finds the painted bricks in the draft but a touchLimit of 20, not 5.
    editor.level.Stroke([](Data::LevelGameData& now) { now.touchLimit = 5; });  // killed before it ends
  }
  EXPECT_EQ(assets.Read("1.json"), wall);

  Editor editor;
  EXPECT_EQ(editor.level.Stage(), 1);
  EXPECT_TRUE(editor.level.IsChanged());
  EXPECT_EQ(editor.level.Level().touchLimit, 20);
  // Cells are stored column by column from the top. With a height of 3, cell {1, 0} has the index
  // 1 * 3 + 0 = 3.
  EXPECT_EQ(editor.level.Level().blockInfo[3], brick.block);
  const std::string draft = assets.Read("1.draft");
  editor.level.Save();
  EXPECT_FALSE(editor.level.IsChanged());
  EXPECT_EQ(assets.Read("1.draft"), "");
  // Imitates a stop between writing 1.json and deleting 1.draft. A draft that equals the saved
  // level does not count as a change.
  assets.Write("levels/1.draft", draft);  // killed before it was gone
  editor.level.Open(1);
  EXPECT_FALSE(editor.level.IsChanged());
  std::string painted = wall;
  painted.replace(painted.find("..aa"), 2, "##");
  EXPECT_EQ(assets.Read("1.json"), painted);

  const Brush plain{.kind = Brush::Kind::Block, .block{+BlockType::NORMAL, 0, 0, 0}};
  editor.Paint(plain, {{0, 0}});
  EXPECT_NE(assets.Read("1.draft"), "");
  // The saved level has a brick here, so painting it back leaves no difference, and the draft is
  // deleted.
  editor.Paint(brick, {{0, 0}});
  EXPECT_EQ(assets.Read("1.draft"), "") << "undone by hand";
}

TEST(OpenLevel, LosesNeitherVersionWhenSomebodyElseWritesTheFile) {
  const Assets assets;
  Editor editor;
  editor.Paint(brick, {{0, 0}});
  EXPECT_FALSE(editor.level.HasOtherFile());
  // The added comment line makes the text differ while the level in it stays the same.
  const std::string theirs = "// Theirs.\n" + std::string(wall);
  assets.Write("levels/0.json", theirs);
  EXPECT_TRUE(editor.level.HasOtherFile());
  editor.level.Save();
  // Save writes the painted level to 0.json, but first keeps the foreign text as 0.other.
  EXPECT_EQ(assets.Read("0.other"), theirs);
  EXPECT_THAT(assets.Read("0.json"), HasSubstr("#.aa"));
}

TEST(OpenLevel, SaysWhatCouldNotBeWrittenAndStaysThere) {
  const Assets assets;
  Editor editor;
  const auto give = [&](const std::vector<int>& rate) {
    editor.level.Change([&](Data::LevelGameData& now) { now.rate = rate; });
  };
  // While the level cannot be put into text, Open and Save both throw. Leaving would lose the
  // change, so the editor stays on the level and the file keeps its old content.
  give({});  // no text can say it
  EXPECT_THAT(editor.level.Trouble(), HasSubstr("rate"));
  EXPECT_ANY_THROW(editor.level.Open(1));
  EXPECT_ANY_THROW(editor.level.Save());
  EXPECT_EQ(assets.Read("0.json"), wall);
  give({1, 1});
  EXPECT_THAT(editor.level.Trouble(), IsEmpty());
  // A spawn entry that has only its block type is unfinished but can be written, so it neither
  // counts as trouble nor keeps Open from leaving.
  editor.level.Change([](Data::LevelGameData& now) { now.spawnInfo = {{.blockType = +BlockType::ITEM}}; });
  EXPECT_THAT(editor.level.Trouble(), IsEmpty()) << "on the way to a bomb";
  editor.level.Open(1);

  std::string strange = wall;
  // The first text breaks off and cannot be parsed; the second is the whole wall with one odd
  // missionInfo entry before its goals. Either way Open throws before it gives up the level that
  // was open.
  strange.insert(strange.find("\"goals"), "\"missionInfo\": [{ \"missionType\": 1, \"type\": 9 }], ");
  for (const std::string& text : {std::string("{"), strange}) {
    assets.Write("levels/2.json", text);
    EXPECT_ANY_THROW(editor.level.Open(2));
    EXPECT_EQ(editor.level.Stage(), 1);
  }
}

TEST(OpenLevel, LeavesTheLevelsToTheEditorThatHasThem) {
  const Assets assets;
  // A flock lock belongs to the open file description, not to the process. This second descriptor
  // therefore shuts the editor out just as another program would, and closing it frees the folder.
  const int other = open(assets.Path().c_str(), O_RDONLY);
  flock(other, LOCK_EX);  // as another program does
  EXPECT_ANY_THROW(Editor());
  close(other);
  EXPECT_NO_THROW(Editor());
}

TEST(OpenLevel, LetsProposedGoalsFollowTheBoard) {
  const Assets assets;
  // Replaces the first "all", five characters with its quotes, by the number 1, so that the goal
  // starts as a fixed count.
  assets.Write("levels/0.json", std::string(wall).replace(std::string(wall).find("\"all\""), 5, "1"));
  Editor editor;
  editor.level.ProposeGoals();
  editor.Paint(brick, {{0, 0}});
  // The wall has two bricks and one is painted, so the proposed goal has followed the board to 3.
  EXPECT_EQ(editor.level.Level().missionInfo[0].missionCount, 3);
  editor.level.Save();
  // A count that matches the whole board is written as "all", not as 3.
  EXPECT_THAT(assets.Read("0.json"), HasSubstr(R"("goals": { "BRICK": "all", "ACORN": "all" })"));

  editor.Paint({.kind = Brush::Kind::Block, .block{+BlockType::BLOCKER, +BlockBlocker::BALLOON, 0, 0}}, {{0, 2}});
  editor.level.ProposeGoals();
  EXPECT_EQ(editor.level.Trouble(), "") << "baskets have no end of balloons";
  // The quotes are escaped because the draft holds the level's text as a string inside its own
  // JSON.
  EXPECT_THAT(assets.Read("0.draft"), HasSubstr(R"(\"BALLOON\": 1)"));
}

TEST(OpenLevel, OpensThoughFilesAreDamaged) {
  const Assets assets;
  // Level 0, the draft of level 1 and path.json are all unreadable. The editor falls back to the
  // saved level 1 and puts the bad draft aside under another name, with its content kept.
  assets.Write("levels/0.json", "{");
  assets.Write("levels/1.draft", "{");
  assets.Write("levels/path.json", "{");
  Editor editor;
  EXPECT_EQ(editor.level.Stage(), 1) << "the next one that can be read";
  editor.level.OpenNext(-1);
  EXPECT_EQ(editor.level.Stage(), 1) << "there is none before it";
  EXPECT_FALSE(editor.level.IsChanged());
  EXPECT_EQ(assets.Read("1.damaged.draft"), "{");
  try {
    editor.level.Open(0);
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), HasSubstr("0.json"));
  }
}

TEST(OpenLevel, KeepsLevelsThatSomebodyElseAddsOrRemoves) {
  const Assets assets;
  Editor editor;
  editor.level.Open(2);
  editor.Paint(brick, {{0, 0}});
  assets.Write("levels/3.json", "// Theirs.\n" + std::string(wall));
  // Inserting at 1 moves the later levels up by one: their 3.json becomes 4.json, and the unsaved
  // level 2 becomes level 3 together with its draft.
  editor.level.Insert(1);
  EXPECT_THAT(assets.Read("4.json"), HasSubstr("Theirs"));
  EXPECT_EQ(editor.level.OthersChanged(), std::vector{3});

  editor.level.Open(3);
  std::filesystem::remove(assets / "levels/3.json");
  // A file that is gone is not another version, so there is nothing to keep aside, and Save writes
  // the level anew.
  EXPECT_FALSE(editor.level.HasOtherFile());
  editor.level.Save();
  EXPECT_THAT(assets.Read("3.json"), HasSubstr("#.aa"));
}

TEST(OpenLevel, FollowsItsFileWhereOthersMoveIt) {
  const Assets assets;
  const auto name = [&](int stage, const char* comment) {
    assets.Write("levels/" + std::to_string(stage) + ".json", comment + std::string(wall));
  };
  name(0, "// A\n"), name(1, "// B\n"), name(2, "// C\n");
  Editor editor;
  for (const int stage : {2, 1}) {
    // Level 2 gets a brick at {1, 0}, then level 1 gets one at {0, 0} and stays open. The
    // different cells show later which draft went where.
    editor.level.Open(stage);
    editor.Paint(brick, {{stage - 1, 0}});
  }
  name(0, "// Theirs\n"), name(1, "// A\n"), name(2, "// B\n"), name(3, "// C\n");  // a level before all
  // The comment lines tell the files apart. "// B" has moved from 1 to 2, so the open level
  // becomes 2, and the draft made for "// C" now belongs to level 3.
  editor.level.Follow();
  EXPECT_EQ(editor.level.Stage(), 2);
  EXPECT_FALSE(editor.level.HasOtherFile());
  EXPECT_THAT(editor.level.OthersChanged(), ElementsAre(3));
  editor.level.Save();
  EXPECT_THAT(assets.Read("2.json"), AllOf(HasSubstr("// B"), HasSubstr("#.aa")));
  editor.level.Open(3);
  EXPECT_EQ(editor.level.Level().blockInfo[3], brick.block);
}

TEST(OpenLevel, GrowsBackWhatWasCut) {
  const Assets assets;
  Editor editor;
  const Data::LevelGameData whole = editor.level.Level();
  for (const Direction edge : {Direction::Left, Direction::Right, Direction::Up, Direction::Down}) {
    // What is cut off is remembered per edge, so two cuts and two grows must give back the same
    // cells, and no change is left over.
    for (int i = 0; i < 2; ++i) editor.level.Cut(edge);
    for (int i = 0; i < 2; ++i) editor.level.Grow(edge);
    EXPECT_EQ(editor.level.Level(), whole) << static_cast<int>(edge);
  }
  EXPECT_FALSE(editor.level.IsChanged());

  editor.level.Cut(Direction::Right);
  // The tree fills columns 2 and 3. Cutting column 3 also clears its other half at {2, 0}, which
  // is index 2 * 3 + 0 = 6.
  EXPECT_EQ(editor.level.Level().blockInfo[6], BlockInfo()) << "a tree that is cut goes as a whole";
  // Nine cuts are more than the board has rows; the last row stays.
  for (int i = 0; i < 9; ++i) editor.level.Cut(Direction::Up);
  EXPECT_EQ(editor.level.Level().height, 1);
  editor.level.Grow(Direction::Left);
  // The loop above has already put back what was cut on the left, so this column is new and starts
  // with an EMPTY layer.
  EXPECT_EQ(editor.level.Level().layerInfo[0].layerType, +LayerType::EMPTY);
}

TEST(OpenLevel, OpensOtherDataSetsByPlainNamesOnly) {
  const Assets assets;
  Editor editor;
  // The name becomes part of a path, so separators and an empty name are refused, and the open
  // data set stays as it was.
  for (const char* name : {"../x", "", "a/b"}) EXPECT_ANY_THROW(editor.level.OpenDataSet(name)) << name;
  EXPECT_EQ(editor.level.DataSet(), "MASTER");
  editor.level.OpenDataSet("SPRING");
  EXPECT_EQ(editor.level.Count(), 1);
  EXPECT_THAT(LevelFolder::DataSets(assets.Path()), ElementsAre("MASTER", "SPRING"));
  EXPECT_EQ(editor.level.Level().blockInfo.front(), BlockInfo(+BlockType::NORMAL, 0, 0, 0)) << "nobody has painted yet";
}

TEST(OpenLevel, SavesAllLevelsOfTheGameAsTheyAre) {
  const TemporaryFolder assets;
  CopyLevels(assets / "levels");
  engine::Resources::Open(assets.Path());
  engine::Preferences::Open();
  Editor editor;
  const auto read = [&](int stage) { return editor.level.Folder().Read(stage); };
  for (int stage = 0; stage < editor.level.Count(); ++stage) {
    // Compares the text before and after, so even a change of spacing or comments in a level would
    // fail here.
    const std::string before = read(stage);
    editor.level.Open(stage);
    editor.level.Save();
    ASSERT_EQ(read(stage), before) << stage;
  }
  engine::Resources::Open("assets");
}
