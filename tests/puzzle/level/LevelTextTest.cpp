/*
 * Checks that levels can be read from text and written back without disturbing what a person
 * typed. WriteLevelText gets the old text along with the changed level, and Added counts the lines
 * that differ, as a measure of how much was rewritten. The shipped levels go through this first,
 * then a small drawn board with one change at a time, then the plain arrays of the records and
 * texts with a slip in them.
 */
#include "puzzle/level/LevelText.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/data/Json.h"
#include "puzzle/level/BoardEnums.h"

namespace {

// Gives an empty text for a stage without a file, which is how the loop over all levels finds its
// end.
std::string Read(int stage) {
  std::ifstream file("assets/levels/" + std::to_string(stage) + ".json", std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

std::vector<std::string> Lines(const std::string& text) {
  std::vector<std::string> lines;
  std::istringstream stream(text);
  for (std::string line; std::getline(stream, line);) lines.push_back(line);
  return lines;
}

// Those that git would show as added.
std::vector<std::string> Added(const std::string& before, const std::string& after) {
  std::vector<std::string> old = Lines(before), added;
  for (const std::string& line : Lines(after)) {
    // Each old line can be matched once only, so a line that now stands there twice counts as
    // added. Lines that merely moved do not count.
    const auto same = std::ranges::find(old, line);
    if (same == old.end())
      added.push_back(line);
    else
      old.erase(same);
  }
  return added;
}

// Of a cell that is plain.
std::size_t PlainCell(const Data::LevelGameData& level) {
  // Without a plain cell the result is the number of blocks, one past the last, so the caller has
  // to test for it before using it as an index.
  const auto plain = std::ranges::find(level.blockInfo, BlockInfo(+BlockType::NORMAL, 0, 0, 0));
  return static_cast<std::size_t>(plain - level.blockInfo.begin());
}

// The comments, the word "all" and the two members that share a line are what a writer could
// easily lose. Cells count up each column from the bottom, so with three rows the bricks are cells
// 1 and 4.
constexpr const char* drawn = R"(// A wall.
{
  "touchLimit": 20,  // not many
  "goals": { "BRICK": "all", "RED": 9 },
  "rate": [1, 1, 0, 0, 0, 0], "easyRate": [1, 1, 0, 0, 0, 0],
  "legend": {
    "#": { "kind": "BRICK" }
  },
  "board": [
    "....",
    "##..",
    "...."
  ]
}
)";

}  // namespace

TEST(LevelText, OfAllLevelsStaysAsItWasWritten) {
  int stage = 0;
  for (std::string text; !(text = Read(stage)).empty(); ++stage) {
    Data::LevelGameData level = ReadLevelText(text);
    ASSERT_EQ(WriteLevelText(level, text), text) << stage;
    ASSERT_NO_THROW(WriteLevelText(level)) << stage << " as a new one";

    // One stroke costs its row, and a word where the kind is new.
    const std::size_t cell = PlainCell(level);
    if (cell == level.blockInfo.size()) continue;
    level.blockInfo[cell] = BlockInfo(+BlockType::BLOCKER, +BlockBlocker::CRYSTAL, 0, 0);
    const std::string painted = WriteLevelText(level, text);
    // A new kind needs its row and one line in the legend, so 2. Where there was no legend, its
    // opening and closing lines come on top, so 4.
    ASSERT_LE(Added(text, painted).size(), text.find("\"legend\"") == std::string::npos ? 4u : 2u) << stage;
    ASSERT_EQ(ReadLevelText(painted).blockInfo, level.blockInfo) << stage;
  }
  // A wrong working directory would end the loop at once with nothing checked, and this makes that
  // a failure.
  EXPECT_GE(stage, 200);
}

TEST(LevelText, ChangesOnlyWhatChanged) {
  struct Case {
    const char* what;
    std::function<void(Data::LevelGameData&)> change;
    std::vector<std::string> added;
  };
  // Cell 7 is 2 * 3 + 1, the middle of the third column, so painting it turns "##.." into "###.".
  // The goal rises to 3 along with it, still equals the bricks on the board and stays "all". A
  // goal of 1 no longer does and is written as a number.
  const std::vector<Case> cases{
      {"moves", [](auto& level) { level.touchLimit = 25; }, {R"(  "touchLimit": 25,  // not many)"}},
      {"a known kind that all are wanted of",
       [](auto& level) { level.blockInfo[7] = level.blockInfo[1], level.missionInfo[0].missionCount = 3; },
       {R"(    "###.",)"}},
      {"a new kind",
       [](auto& level) { level.blockInfo[0] = BlockInfo(+BlockType::BLOCKER, +BlockBlocker::JAM, 1, 2); },
       {R"(    "j": { "kind": "JAM", "color": "RED", "life": 1 },)", R"(    "j...")"}},
      {"a gate under nothing",
       [](auto& level) { level.blockInfo[0] = {}, level.layerInfo[0].layerType2 = +LayerType2::SINKERHOLE; },
       {R"(    "n": { "kind": "NONE", "under": "SINKERHOLE" },)", R"(    "n...")"}},
      {"a typed number",
       [](auto& level) { level.missionInfo[1].missionCount = 12; },
       {R"(  "goals": { "BRICK": "all", "RED": 12 },)"}},
      {"a number in place of all",
       [](auto& level) { level.missionInfo[0].missionCount = 1; },
       {R"(  "goals": { "BRICK": 1, "RED": 9 },)"}},
      {"a goal without a word",
       [](auto& level) { level.missionInfo[0].blockLife = 3; },
       {R"(  "goals": { "RED": 9 },)",
        R"(  "missionInfo": [{ "missionType": 1, "type": 4, "detailType": 1, "missionCount": 2, "blockLife": 3 }],)"}},
      {"scrolling", [](auto& level) { level.mapMove = +MapMove::UP; }, {R"(  "scroll": "UP",)"}},
  };
  for (const auto& [what, change, added] : cases) {
    Data::LevelGameData level = ReadLevelText(drawn);
    change(level);
    const std::string text = WriteLevelText(level, drawn);
    EXPECT_THAT(Added(drawn, text), testing::UnorderedElementsAreArray(added)) << what;
    // Few changed lines are not enough; the text must also read back as the very level that was
    // written.
    EXPECT_EQ(ReadLevelText(text), level) << what;
  }
}

TEST(LevelText, TakesTheRecordsArraysToo) {
  const Data::LevelGameData level = ReadLevelText(drawn);
  const std::string plain = engine::ToJsonText(level);
  EXPECT_EQ(ReadLevelText(plain), level);
  // Arrays stay arrays as long as nothing changed. The first change to a block turns them into a
  // drawn board, and the array has to go so that the two cannot contradict each other.
  EXPECT_EQ(WriteLevelText(level, plain), plain);
  Data::LevelGameData painted = level;
  painted.blockInfo[0] = painted.blockInfo[1];
  const std::string text = WriteLevelText(painted, plain);
  EXPECT_EQ(ReadLevelText(text), painted);
  EXPECT_EQ(text.find("blockInfo"), std::string::npos) << "one way to say it";

  // Damages a copy, so each check below starts from the good level and has one cause to fail.
  const auto damaged = [&level](const std::function<void(Data::LevelGameData&)>& damage) {
    Data::LevelGameData copy = level;
    damage(copy);
    return engine::ToJsonText(copy);
  };
  EXPECT_ANY_THROW(ReadLevelText(damaged([](auto& copy) { copy.blockInfo.pop_back(); })));
  EXPECT_ANY_THROW(ReadLevelText(damaged([](auto& copy) { copy.width = 0; })));
  EXPECT_ANY_THROW(ReadLevelText(damaged([](auto& copy) { copy.missionInfo = {{.missionType = 1, .type = 9}}; })));
  EXPECT_ANY_THROW(
      ReadLevelText(damaged([](auto& copy) { copy.directionInfo.assign(copy.blockInfo.size(), {9, 0}); })));
}

TEST(LevelText, NamesTheLineOfASlip) {
  for (const auto& [word, line] : {std::pair{"goals", "line 4"}, {"kind", "line 7"}}) {
    std::string text = drawn;
    text.replace(text.find(word), 1, "x");
    EXPECT_THAT([&] { ReadLevelText(text); }, testing::ThrowsMessage<std::exception>(testing::HasSubstr(line)));
  }
}
