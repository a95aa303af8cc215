#pragma once

#include <gtest/gtest.h>

#include "engine/controls/Button.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/device/Device.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"
#include "platform/GroundFloor.h"
#include "player/Root.h"
#include "startup/Classes.h"
#include "startup/DirectorStart.h"
#include "tests/Assets.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/Screens.h"

// One of the game's real scenes, seen by nobody, with a new player who has agreed to the terms. Buttons are clicked by
// name.
class SceneTest : public testing::Test {
 protected:
  // `player` is the file of one who may have been here before. `prepare` runs before the scene.
  explicit SceneTest(const std::string& scene, const std::string& player = {},
                     const std::function<void()>& prepare = {}) {
    static const bool isReady = (OpenDrawings(), RegisterClasses(), true);
    (void)isReady;
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open(player);
    engine::Device::Current().facts.deviceId = "a tester's";  // with which the wallet is locked
    engine::Preferences::SetText("TOS_Agreed", "yes");
    Root::SetPostfix("MASTER");
    Root::SetStaticInstance(Root::LoadBinary());
    engine::Layout::Begin();
    engine::Templates::AddScenes();
    GroundFloor::StartServices();
    if (prepare) prepare();
    world.LoadScene(scene);
    Run(0.1);
    if (scene == "Start") return;  // the first screen does the rest by itself
    StartScreens();
    StartDirector();
  }

  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }
  SceneUIManager& Stack() { return *SceneUIManager::Instance(); }
  std::string Top() { return Stack().GetAllLoadedUIKeys().back(); }
  void Click(const std::string& name) {
    for (const Ref<engine::Button>& button : Stack().GetUIBase(Top())->Object().GetBelow<engine::Button>())
      if (button->Object().name == name) {
        EXPECT_TRUE(button->interactable) << Top() << " shows " << name << ", but it takes no press";
        return button->TakeClick();
      }
    FAIL() << Top() << " shows no button " << name;
  }
  // What the topmost screen says there.
  std::string Words(const std::string& name) { return Find(name)->GetText(); }
  Ref<engine::Text> Find(const std::string& name) {
    for (const Ref<engine::Text>& text : Stack().GetUIBase(Top())->Object().GetBelow<engine::Text>())
      if (text->Object().name == name) return text;
    return {};
  }
  Data::LevelRecord& Record(int stage) { return Root::Data().levelData.at(static_cast<std::size_t>(stage)).record(); }

  const TemporaryFolder folder;
  World world;
};
