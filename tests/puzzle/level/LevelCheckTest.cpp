/*
 * Checks the judge of levels from two sides: the game's own level files must give no fault, and
 * small boards written as text must give exactly the expected one. Faults reduces a judgement to
 * its texts, which the tables compare by their beginning. The last test turns to the proposals for
 * an unfinished level: goals, star scores and the places of gates.
 */
#include "puzzle/level/LevelCheck.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

#include "puzzle/level/LevelText.h"

using testing::ElementsAre;

static Data::LevelGameData Read(int stage) {
  std::ifstream file("assets/levels/" + std::to_string(stage) + ".json", std::ios::binary);
  return ReadLevelText(std::string(std::istreambuf_iterator<char>(file), {}));
}

static std::vector<std::string> Faults(const Data::LevelGameData& level) {
  std::vector<std::string> texts;
  for (const LevelFault& fault : JudgeLevel(level)) texts.push_back(fault.text);
  return texts;
}

TEST(LevelCheck, TheLevelsOfTheGameAreSound) {
  // Stages are numbered without gaps, so the first number that has no file ends the loop; levels
  // behind a gap would go unchecked.
  for (int stage = 0; std::filesystem::exists("assets/levels/" + std::to_string(stage) + ".json"); ++stage)
    EXPECT_THAT(Faults(Read(stage)), ElementsAre()) << stage;
}

TEST(LevelCheck, SaysWhatIsWrongAndWhere) {
  Data::LevelGameData level = Read(80);
  const auto isBrooch = [](const BlockInfo& block) { return block.Is(BlockBlocker::BROOCH); };
  // Turning the first brooch into a brick leaves the goal of 2 with a single brooch on the board.
  // The second search therefore finds the one that remains, and the fault must point at its cell.
  std::ranges::find_if(level.blockInfo, isBrooch)->detailType = +BlockBlocker::BRICK;
  const auto left = std::ranges::find_if(level.blockInfo, isBrooch) - level.blockInfo.begin();
  const auto faults = JudgeLevel(level);
  ASSERT_EQ(faults.size(), 1u);
  EXPECT_EQ(faults[0].text, "Mission Error: 2 of BROOCH wanted, 1 there");
  EXPECT_THAT(faults[0].cells, ElementsAre(left));

  struct Case {
    const char *text, *fault;
  };
  // An empty fault means that the level must pass. Neighbouring cases differ in one detail to mark
  // the border of a rule: ten cells in a row are too wide, also with the scroll UP, but pass with
  // the scroll LEFT or when the last two are blank.
  for (const auto& [text, fault] : {
           Case{R"("goals": { "CAGE": 2 }, "legend": { "c": { "layer": "CAGE" } }, "board": ["c..."])",
                "Mission Error"},
           {R"("goals": { "BIGSINKER": 1 }, "legend": { "s": { "kind": "BIGSINKER" } }, "board": ["ss", "ss"])",
            "SinkerHole Error"},
           {R"("goals": { "SMALLSINKER": 1 }, "legend": { "g": { "under": "SINKERHOLE" } }, "board": ["g."])",
            "Mission Error: 1 of SMALLSINKER wanted, 0 there"},
           {R"("board": [".."], "flow": ["D "])", "Direction Error"},
           {R"("board": [".."], "flow": ["vv"])", "StartDirection Error"},
           {R"("board": ["w."], "legend": { "w": { "kind": "WATER" } })", "Direction Error: water"},
           {R"("board": [".O"])", "Color Not Vaild"},
           {R"("board": [".."], "starCondition": [0, 1, 2])", "Star Not Vaild"},
           {R"("board": [".."], "touchLimit": 100)", "Move Error: 99"},
           {R"("board": [".."], "touchLimit": 0)", "Move Error: nobody"},
           {R"("board": [".."], "goals": { "BRICK": 0 })", "Mission Error: there is nothing to do"},
           {R"("board": [".........."])", "Map Error"},
           {R"("board": [".........."], "scroll": "UP")", "Map Error"},
           {R"("board": [".........."], "scroll": "LEFT")", ""},
           {R"("board": ["........  "])", ""},
           {R"("board": [".."], "goals": { "ORANGE": 20 })", "Mission Error: 20 of ORANGE wanted, 0 there"},
           {R"("board": [".."], "goals": { "ORANGE": 20 }, "spawns": [{ "kind": "ORANGE", "max": 99 }])",
            "Mission Error: 20"},
           {R"("board": [".."], "goals": { "ORANGE": 20, "RED": 90 }, "spawns": [{ "kind": "ORANGE", "max": 99 }])",
            ""},
           {R"("board": [".."], "goals": { "BRICK": 2 }, "spawns": [{ "kind": "BRICK" }])", ""},
           {R"("board": [".."], "goals": { "BRICK": 2 }, "spawns": [{ "kind": "BRICK", "max": 0 }])", "Mission Error"},
       }) {
    // What the case does not say is sound.
    std::string sound;
    // A default is added only if its name does not occur in the case, so no member is given twice.
    // The search minds upper and lower case, so "rate" is not found inside "easyRate". A case that
    // sets only touchLimit to 0 still gets goals and both rates, and its one fault comes from the
    // moves.
    for (const auto& [member, value] : {std::pair{"touchLimit", "20"},
                                        {"goals", R"({ "RED": 9 })"},
                                        {"rate", "[1, 1, 1, 1, 1, 0]"},
                                        {"easyRate", "[1, 1, 1, 1, 1, 0]"}})
      if (std::string_view(text).find(member) == std::string_view::npos)
        sound += fmt::format("\"{}\": {}, ", member, value);
    const auto found = Faults(ReadLevelText("{" + sound + text + "}"));
    // The exact number matters: a case that sets off a second rule fails even if the expected
    // fault is among them.
    EXPECT_EQ(found.size(), *fault ? 1u : 0u) << text;
    for (const std::string& one : found) EXPECT_THAT(one, testing::StartsWith(fault)) << text;
  }
}

TEST(LevelCheck, KnowsWhichHeroinesFindAGate) {
  struct Case {
    const char *goal, *board, *flow, *fault;
  };
  // In the first case the sinker falls down the left column while the gate lies in the right one.
  // A second sinker above the gate mends it, since the goal asks for one, and so does a bottom
  // left cell that flows right. The big piece reaches its gate only where the lower rows lead it
  // sideways.
  for (const auto& [goal, board, flow, fault] : {
           Case{"s", R"("s.", ".g")", R"("DD", "vv")", "SinkerHole Error: no gate on the way of these"},
           {"s", R"("ss", ".g")", R"("DD", "vv")", ""},
           {"s", R"("s.", ".g")", R"("DD", ">v")", ""},
           {"s", R"("g.", "s.", ".w")", R"("DD", "vv", "^^")", ""},  // the water may rise
           {"L", R"("LL..", "LL..", "....", "...g")", R"("DDDD", "vvvv", ">>>>", ">>>>")", ""},
           {"L", R"("LL..", "LL..", "...g", "....")", R"("DDDD", "vvvv", "vvvv", "vvvv")", "SinkerHole Error"},
       }) {
    const auto found = Faults(ReadLevelText(fmt::format(
        R"({{ "touchLimit": 9, "rate": [1], "easyRate": [1], "goals": {{ "{}SINKER": 1 }}, "board": [{}], "flow": [{}],
           "legend": {{ "s": {{ "kind": "SMALLSINKER" }}, "L": {{ "kind": "BIGSINKER" }}, "w": {{ "kind": "WATER" }},
                       "g": {{ "under": "SINKERHOLE" }} }} }})",
        *goal == 's' ? "SMALL" : "BIG", board, flow)));
    EXPECT_EQ(found.size(), *fault ? 1u : 0u) << board;
    for (const std::string& one : found) EXPECT_THAT(one, testing::StartsWith(fault)) << board;
  }
}

TEST(LevelCheck, ProposesGoalsStarsAndGates) {
  Data::LevelGameData level = ReadLevelText(R"({
    "touchLimit": 25, "rate": [1], "easyRate": [1],
    "legend": { "b": { "layer": "BUBBLE" }, "m": { "kind": "MUSHROOM", "life": 3 }, "s": { "kind": "SMALLSINKER" } },
    "board": ["bmm.", ".mms", "b..."]
  })");
  const auto goals = ProposeGoals(level);
  ASSERT_EQ(goals.size(), 3u);
  EXPECT_EQ(goals[0].missionType, +MissionType::LAYER);
  EXPECT_EQ(goals[0].missionCount, 2);
  EXPECT_EQ(goals[1].missionCount, 4) << "one for each hit";
  EXPECT_EQ(goals[2].missionCount, 1);
  EXPECT_THAT(ProposeStars(level, 1000), ElementsAre(1000, 6000, 11000));
  AddGates(level);
  // Cells are numbered column by column from the bottom up. With 3 rows, cell 9 is 3 * 3 + 0, the
  // bottom of the last column, which is where the small sinker of that column comes down. No other
  // cell may get a gate.
  for (std::size_t i = 0; i < level.layerInfo.size(); ++i)
    EXPECT_EQ(level.layerInfo[i].layerType2, i == 9 ? +LayerType2::SINKERHOLE : 0) << i;
}
