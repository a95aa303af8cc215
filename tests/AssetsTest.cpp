/*
 * Loads all templates and makes a screen from each row of the table of screens, so that a template
 * with a fault or without its UIBase fails here. The fixture registers the classes of the game and
 * its tools and opens the drawings before either test looks at a template.
 */
#include <gtest/gtest.h>

#include "autoplay/sheets/SheetsRoom.h"
#include "config/LocalizationHelper.h"
#include "debug/DebugRoom.h"
#include "editor/Editor.h"
#include "editor/pages/EditPages.h"
#include "engine/core/World.h"
#include "engine/data/Resources.h"
#include "engine/ui/Templates.h"
#include "spare/screens/SpareClasses.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "ui/screens/SceneUIData.h"
#include "ui/screens/UIBase.h"

// All programs' classes. One that is missing here was not added to its room's list.
class Assets : public testing::Test {
 protected:
  Assets() {
    RegisterClasses();
    RegisterSpare();
    RegisterDebug();
    RegisterEditor();
    RegisterEditPages();
    RegisterSheets();
    OpenDrawings();
  }
  engine::World world;
};

TEST_F(Assets, EveryTemplateLoads) {
  LocalizationHelper::Initialize();
  // The faults of all templates are gathered, so one run names them all.
  std::string faults;
  for (const std::string& name : engine::Templates::Names())
    for (const std::string& fault : engine::Templates::Check(name)) faults += fault + "\n";
  EXPECT_EQ(faults, "");
}

TEST_F(Assets, EveryRowOfTheTableOfScreensMakesAScreen) {
  SceneUITable table;
  table.Read(engine::Resources::Load<engine::TextAsset>("GameDatas/sceneUIDatas")->text, {});
  for (const auto& [name, row] : table.uis) {
    const engine::Ref<engine::SceneObject> made = engine::Templates::Make(row.assetName, {}, false);
    EXPECT_TRUE(made && made->Get<UIBase>()) << name;
  }
  // A scene names its default screens by key, and each key needs a row among the screens.
  for (const auto& [name, scene] : table.scenes)
    for (const std::string& screen : scene.defaultUINames) EXPECT_TRUE(table.FindUI(screen)) << name << ": " << screen;
}
