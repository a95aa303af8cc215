/*
 * Opens the scene between levels for tests and lets them touch it, set what the player owns and
 * read its texts. Tap and TextIn look for objects of the open scene, so OpenAfter has to run
 * first.
 */
#pragma once

#include "engine/controls/Input.h"
#include "engine/draw/Canvas.h"
#include "outgame/OutgameMain.h"
#include "tests/SceneTest.h"
#include "wallet/Wallet.h"

// The screen between levels, with so many levels won.
class LobbyTest : public SceneTest {
 protected:
  explicit LobbyTest(const std::string& player = {}) : SceneTest("OutgameV2", player) {}

  void OpenAfter(int levelsWon, const OutgameEnterParams& params = {}) {
    // Stages count from 0: three levels won are the records 0, 1 and 2.
    for (int stage = 0; stage < levelsWon; ++stage) Record(stage).isClear = true;
    Ask(params);
    Run(0.1);
    ASSERT_EQ(Top(), "OutgameMain");
  }
  // With a finger, which may meet something else there.
  void Tap(const std::string& name) {
    for (const Ref<engine::Button>& button : world.FindAll<engine::Button>()) {
      if (button->Object().name != name) continue;
      const Vec2 place = engine::Canvas::ToScreen(button->Object(), {});
      engine::Input::Current().TouchDown(place);
      world.Step(0.02);
      engine::Input::Current().TouchUp(place);
      world.Step(0.02);
      return;
    }
    FAIL() << "there is no button " << name;
  }
  OutgameMain& Shell() { return *OutgameMain::Current(); }
  void Own(const std::string& id, int count) {
    const int has = Wallet::GetItemCount(id);
    // From 2 to 5 is Gain with 3, from 5 to 2 is Use with 3. The cast makes both arms void.
    count > has ? Wallet::Gain(id, count - has) : void(Wallet::Use(id, has - count));
  }
  Ref<engine::Text> TextIn(const std::string& object, const std::string& name) {
    for (const Ref<engine::Text>& text : world.FindAll<engine::Text>())
      for (const SceneObject* outer = &text->Object(); outer; outer = outer->Parent() ? &*outer->Parent() : nullptr)
        if (outer->name == object && text->Object().name == name) return text;
    return {};
  }
  // What a counter of the top menu says.
  std::string Counter(const std::string& name) { return TextIn(name, "Count")->GetText(); }
};
