/*
 * Operates the solver tab and the play record tab through their fields and buttons, and checks the
 * status text and the files that a pretend sheet server writes. No level is really played: the
 * handler accepts levels up to 200, and the tests report finished plays themselves. A test first
 * puts its view into tab, because Part, Write, Press and Status all search there.
 */
#include <gmock/gmock.h>

#include "autoplay/CustomSolverResult.h"
#include "autoplay/SolverManager.h"
#include "autoplay/sheets/PlayRecordManager.h"
#include "autoplay/sheets/SheetNameHandler.h"
#include "autoplay/sheets/SheetsRoom.h"
#include "debug/DebugRoom.h"
#include "engine/controls/Button.h"
#include "engine/controls/TextInput.h"
#include "engine/data/Files.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "tests/town/TownGame.h"

namespace {

struct Player final : ISolverHandler {
  int GetLastLevelIndex() override { return 200; }
  bool StartLevel(int level) override { return level <= 200; }
  void StartSolver() override {}
  void StopSolver() override { World::Current().clock.timeScale = 1; }
  std::string GetGoogleSheetId() override { return "document"; }
};

class PanelTabsTest : public TownGame {
 protected:
  PanelTabsTest() {
    // Registration happens once for the whole process, however many tests make this fixture.
    static const bool isReady = (OpenDrawings(), RegisterClasses(), RegisterDebug(), RegisterSheets(), true);
    (void)isReady;
    town.Tell("sheets", "folder", folder.Path());
    StartSheets();
    SolverManager::Instance().SetSolverHandler(std::make_shared<Player>());
  }

  template <class T>
  T& Part(const std::string& name) {
    // A part also matches by its parent's name, so a field can be found when its component sits
    // one object below the named one.
    for (const Ref<T>& part : tab->GetBelow<T>(true))
      if (part->Object().name == name || part->Object().Parent()->name == name) return *part;
    throw std::invalid_argument("there is no " + name);
  }
  void Write(const std::string& field, const std::string& text) {
    engine::TextInput& input = Part<engine::TextInput>(field);
    // The text is set between beginning and ending an edit, as by a player, so whatever listens
    // for the end of editing gets its turn.
    input.BeginEditing();
    input.SetText(text);
    input.EndEditing();
  }
  void Press(const std::string& button) {
    Part<engine::Button>(button).TakeClick();
    Run(0.1);
  }
  std::string Status() { return Part<engine::Text>("Status").GetText(); }
  // A file not yet written reads as "none", which WaitFor can go on comparing.
  std::string Rows(const std::string& name) { return engine::Files::Read(folder / (name + ".csv")).value_or("none"); }
  static std::shared_ptr<CustomSolverResult> Play(int level) {
    const auto play = std::make_shared<CustomSolverResult>();
    play->levelIndex = level;
    return play;
  }

  const TemporaryFolder folder;
  Ref<SceneObject> tab;
};

TEST_F(PanelTabsTest, ARunLocksTheTabUntilItsEnd) {
  tab = engine::Templates::Make("SolverView");
  EXPECT_EQ(Part<engine::TextInput>("Levels").GetText(), "1-200");
  Write("CustomLabel", "smoke");
  // Not a number, so the run falls back to one play for each level, as the status shows.
  Write("PlayCountText", "many");
  Write("Levels", "5-2");
  Press("SolveButton");
  // The refused run leaves the fields open, so the next lines can correct them.
  EXPECT_EQ(Status(), "No level can be played of: 5-2");
  Write("JobNumber", "7");
  Write("Levels", "2,900,5");
  Press("SolveButton");
  EXPECT_EQ(Status(), "Level 2, play 1 of 1, 0 of 3 levels\n");
  EXPECT_FALSE(Part<engine::TextInput>("Levels").IsInteractable());
  // Level 900 is refused and never reported. It still counts among the levels done, so after level
  // 2 the status says 2 of 3.
  for (const int level : {2, 5}) {
    SolverManager::Instance().OnLevelFinished(true, Play(level));
    Run(0.2);
    if (level == 2) EXPECT_EQ(Status(), "Level 5, play 1 of 1, 2 of 3 levels\n");
  }
  EXPECT_TRUE(Part<engine::TextInput>("Levels").IsInteractable());
  EXPECT_EQ(Status(), "");
  // The finished run used number 7, which is in the name of its file, and leaves 8 for the next.
  EXPECT_EQ(SheetNameHandler::JobNumber(), 8);
  // The first row is empty here and the plays follow from row 2. Writing goes through the server,
  // so the file may come some frames after the run's end.
  WaitFor([&] { return Rows("20260815#7&smoke@") == "\n2,False,0,-1,0,0,0\n5,False,0,-1,0,0,0\n"; });
}

TEST_F(PanelTabsTest, ARunWhoseRowsAreRefusedSaysSo) {
  tab = engine::Templates::Make("SolverView");
  Write("CustomLabel", "../../x");
  Press("SolveButton");
  // The server refuses the name only once the run has begun, so the reason appears in the status
  // later.
  WaitFor([&] { return Status().find("../../x") != std::string::npos; });
}

TEST_F(PanelTabsTest, ARecordGivesEachPlayItsRow) {
  tab = engine::Templates::Make("PlayRecordView");
  PlayRecordManager& record = PlayRecordManager::Instance();
  // Comes before the start, so it must not be recorded, just as the play after the stop is not.
  // That leaves levels 2 and 3.
  record.SendLog(Play(1));
  Write("SheetName", "kim");
  Press("StartButton");
  for (const int level : {2, 3}) record.SendLog(Play(level));
  EXPECT_EQ(Status(), "Plays recorded: 2\n");
  Press("StopButton");
  record.SendLog(Play(4));
  EXPECT_EQ(record.Count(), 2);
  // Unlike the solver's table above, a record begins with the names of its columns.
  const std::string rows =
      "Level,IsClear,LevelQuality,MoveCount,AllowedMoveCount,RemainMissionCount,RequiredMissionCount\n"
      "2,False,0,-1,0,0,0\n3,False,0,-1,0,0,0\n";
  WaitFor([&] { return Rows("kim") == rows; });
}

}  // namespace
