/*
 * Operates the editor's two side pages as a designer would, by finding lines through their labels,
 * filling in fields and pressing buttons, and checks the open level, the files and the alerts. The
 * fixture builds a temporary data set of three equal levels, starts the screens and opens the
 * pages over the desk. Most effects need a few frames, so the helpers step the world after each
 * action. Pages, sounds and the open level are reached through shared instances, which is why the
 * setup order in the constructor matters.
 */
#include <gmock/gmock.h>

#include "config/LocalizationHelper.h"
#include "editor/EditDesk.h"
#include "editor/EditLevelConditions.h"
#include "editor/Editor.h"
#include "editor/OpenLevel.h"
#include "editor/SoundSelector.h"
#include "editor/pages/EditPages.h"
#include "editor/pages/FoldSection.h"
#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/draw/Letters.h"
#include "engine/ui/Classes.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "player/DataSetDistribution.h"
#include "puzzle/level/LevelText.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/Choice.h"
#include "ui/widgets/Form.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char* plain = R"({
  "touchLimit": 20, "goals": { "BRICK": 2 }, "rate": [1, 1, 0, 0, 0, 0], "easyRate": [1, 1, 0, 0, 0, 0],
  "legend": { "#": { "kind": "BRICK" } },
  "board": ["....", ".##."]
}
)";

// Both pages over a data set of three levels.
class Pages : public testing::Test {
 protected:
  Pages() {
    for (int stage = 0; stage < 3; ++stage) folder.Write("levels/" + std::to_string(stage) + ".json", plain);
    // Serialization is copied because tests save into it; the sounds are only read, so a link will
    // do.
    std::filesystem::copy("assets/Serialization", folder / "Serialization");
    std::filesystem::create_directory_symlink(std::filesystem::absolute("assets/sounds"), folder / "sounds");
    // The classes are registered once per process. The static variable runs the comma expression
    // for the first test only.
    static const bool isKnown = (OpenDrawings(), RegisterClasses(), RegisterEditor(), RegisterEditPages(), true);
    (void)isKnown;
    engine::Templates::Open("assets");
    engine::Device::Current().facts.language = "ko";
    LocalizationHelper::Initialize();
    engine::Letters::LineHeight();  // the folder has no list of fonts
    // From here on files come from the temporary folder. What it lacks, such as texts and fonts,
    // has to be loaded before this line.
    engine::Resources::Open(folder.Path());
    engine::Preferences::Open();
    engine::Device::Current().facts.screenSize = {1280, 720};
    engine::Layout::Begin();
    // Says yes to each alert and notes its message, so a test can also prove that none came.
    engine::Alerts::Current().answerer = [this](const engine::Alert& alert) {
      told.push_back(alert.message);
      return true;
    };
    StartScreens();
    level.OpenLast();
    engine::Templates::Make("EditDesk");
    OpenEditPages();
    Frames(2);
  }
  ~Pages() override { engine::Resources::Open("assets"); }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) world.Step(0.02);
  }
  static Ref<SceneObject> Page(const char* name) { return EditDesk::Instance()->pages->Find(name); }
  // A label that is not found fails the test and gives an empty reference.
  static Ref<SceneObject> Line(const char* page, const std::string& label) {
    for (const Ref<FormLine>& line : Page(page)->GetBelow<FormLine>())
      if (line->Object().Find("Label")->Get<engine::Text>()->GetText() == label) return &line->Object();
    ADD_FAILURE() << "there is no line " << label;
    return {};
  }
  void Write(const char* page, const std::string& label, const std::string& text) {
    const Ref<engine::TextInput> field = Line(page, label)->Find("Field")->Get<engine::TextInput>();
    // A value is taken over when editing ends, so setting the text alone would not be enough.
    field->BeginEditing();
    field->SetText(text);
    field->EndEditing();
    Frames(2);
  }
  void Choose(const char* page, const std::string& label, const std::string& name) {
    const Ref<Choice> choice = Line(page, label)->Find("Names")->Get<Choice>();
    // Calls the handler with the position of the name among the options, as a pick in the list
    // would. A name that is missing gives the position after the last one.
    choice->changed(static_cast<int>(std::ranges::find(choice->Options(), name) - choice->Options().begin()));
    Frames(2);
  }
  void Press(const char* page, const char* method) {
    // Send returns how many components took the call; exactly one must have this method.
    EXPECT_EQ(engine::Send(*Page(page), method), 1);
    Frames(4);
  }
  void Unfold(const std::string& name) {
    for (const Ref<FoldSection>& section : Page("EnvironmentPage")->GetBelow<FoldSection>())
      if (section->Object().name == name) section->OnFold();
    Frames(2);
  }
  std::string Read(const std::string& name) const { return engine::Files::Read(folder / name).value_or(""); }

  TemporaryFolder folder;
  World world;
  OpenLevel& level = OpenLevel::Current();
  std::vector<std::string> told;
};

TEST_F(Pages, SlideOverTheBoardInANarrowWindow) {
  const auto isOpen = [](const char* page) { return Page(page)->Find("Panel")->IsActive(); };
  const auto resize = [](Vec2 size) {
    engine::Device::Current().facts.screenSize = size;
    engine::Device::Current().screenChanged();
  };
  // Twenty frames of 0.02 seconds give a page 0.4 seconds to slide.
  Frames(20);
  EXPECT_TRUE(isOpen("LevelPage"));
  EXPECT_FALSE(isOpen("EnvironmentPage")) << "it would take the room of half the brushes";
  resize({600, 1000});
  Frames(20);
  EXPECT_FALSE(isOpen("LevelPage") || isOpen("EnvironmentPage"));
  engine::Input::Current().KeyDown(engine::Key::RightAlt);
  // After 0.1 seconds of holding the key the page is still shut; 0.4 seconds later it is open. A
  // short press is therefore not enough.
  Frames(5);
  EXPECT_FALSE(isOpen("LevelPage"));
  Frames(20);
  EXPECT_TRUE(isOpen("LevelPage"));
  EXPECT_FALSE(isOpen("EnvironmentPage"));
  engine::Input::Current().KeyUp(engine::Key::RightAlt);
  Press("LevelPage", "OnShowLog");
  Frames(20);
  EXPECT_FALSE(isOpen("LevelPage"));  // it would cover the log
  resize({1280, 720});
  Frames(20);
  EXPECT_TRUE(isOpen("LevelPage"));
}

TEST_F(Pages, TheLevelsValuesAreEditedInPlace) {
  Write("LevelPage", "Move", "33");
  EXPECT_EQ(level.Level().touchLimit, 33);
  EXPECT_THAT(Read("levels/0.draft"), HasSubstr("33"));
  Write("LevelPage", "width", "6");
  // The board keeps its height of 2, so 6 columns make 12 cells.
  EXPECT_EQ(level.Level().blockInfo.size(), 12u);

  Choose("LevelPage", "Blocker", "BROOCH");
  Write("LevelPage", "BlockLife", "3");
  EXPECT_EQ(level.Level().missionInfo[0].blockLife, 3);
  // Changing the type drops what belonged to the old one: the 3 hits and the blocker go back to
  // their defaults, and the count alone is carried over.
  Choose("LevelPage", "BlockType", "NORMAL");
  EXPECT_EQ(level.Level().missionInfo[0],
            (MissionInfo{.missionType = 1, .type = 1, .missionCount = level.Level().missionInfo[0].missionCount}));

  // The page counts levels from one, so 3 stands for stage 2.
  Write("LevelPage", "Level", "3");
  EXPECT_EQ(level.Stage(), 2);
  // The field shows the 20 of the newly opened level, not the 33 typed for level 0.
  EXPECT_EQ(Line("LevelPage", "Move")->Find("Field")->Get<engine::TextInput>()->GetText(), "20");
  // A damaged unlock table must neither keep the data set from opening nor raise an alert.
  folder.Write("levels/SPRING/itemUnlockLevel.json", "{ damaged");
  Write("LevelPage", "Data set", "SPRING");
  EXPECT_EQ(level.DataSet(), "SPRING");
  EXPECT_EQ(level.Stage(), 0);
  EXPECT_THAT(told, IsEmpty());
}

TEST_F(Pages, WhatConcernsAllLevelsIsSaved) {
  // SPRING already has a level 0, which the transfer replaces with the one that has the tutorial.
  folder.Write("levels/SPRING/0.json", plain);
  level.Change([](Data::LevelGameData& now) { now.tutorial = {{.turn = 2, .message = "Pop!"}}; });
  level.Save();
  Write("EnvironmentPage", "Transfer to", "SPRING");
  Press("EnvironmentPage", "OnTransfer");
  const std::string spring = Read("levels/SPRING/0.json");
  EXPECT_EQ(ReadLevelText(spring).tutorial.at(0).message, "Pop!");
  // The transferred file still has the board drawn in rows, as in the level files.
  EXPECT_THAT(spring, HasSubstr("\"board\": [\"....\", \".##.\"]"));

  Press("EnvironmentPage", "OnSaveUnlockLevels");
  EXPECT_THAT(Read("levels/itemUnlockLevel.json"), HasSubstr("\"shuffle\":18"));
  for (const auto& [table, save] :
       {std::pair{"ZadiVarerConstant", "OnSaveConstants"}, {"SoundSelector", "OnSaveSounds"}}) {
    const std::string file = std::string("Serialization/") + table + ".asset", before = Read(file);
    Press("EnvironmentPage", save);
    EXPECT_EQ(Read(file), before);  // nothing was changed
  }
  Press("EnvironmentPage", "OnSetVersion");  // there is no project around this folder
  // Five buttons were pressed but three messages came, so two of them finish without a word. The
  // last message reports that the version could not be changed.
  EXPECT_THAT(told, ElementsAre("완료", "저장되었습니다.", "버전 변경 실패"));
}

TEST_F(Pages, DataSetsAreNamesWithoutAPath) {
  folder.Write("DataSetDistribution.json", "{\"probList\":[{\"dataSet\":\"MASTER\",\"prob\":100}]}\n");
  const std::string before = Read("DataSetDistribution.json");
  // The table may have been read before this file existed. Dropping the instance makes the page
  // read it anew.
  DataSetDistribution::ClearInstance();
  Unfold("DataSets");
  Write("EnvironmentPage", "DataSet Name", "../x");
  Press("EnvironmentPage", "OnSaveDataSets");
  // The bad name is reported and not taken over, so saving writes the former name and the file
  // stays the same to the last character.
  EXPECT_EQ(Read("DataSetDistribution.json"), before);
  EXPECT_THAT(told, ElementsAre(HasSubstr("'../x'"), "저장 완료"));
}

TEST_F(Pages, OneSoundOfAnAliasIsChecked) {
  Unfold("Sound");
  // The first two toggles on the page belong to the first alias; candidate 0 is selected at the
  // start.
  const auto checks = Page("EnvironmentPage")->GetBelow<engine::Toggle>();
  EXPECT_TRUE(checks[0]->IsOn() && !checks[1]->IsOn());
  for (int i = 0; i < 2; ++i) {  // the second tap, on the one that is on, leaves it on
    checks[1]->TakeClick();
    EXPECT_EQ(SoundSelector::Instance().soundPairList.at(0).selected, 1);
    EXPECT_TRUE(!checks[0]->IsOn() && checks[1]->IsOn());
  }
}

}  // namespace
