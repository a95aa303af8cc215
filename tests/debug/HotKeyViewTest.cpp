/*
 * Checks which cheats the keyboard calls and when, and how the sheet of keys lists them. The
 * fixture offers bindings for a component type and adds one such component; the tests press and
 * release keys, each time followed by one frame, and read the names the handlers logged. Bindings
 * count only while cheats are enabled and their component is registered and alive.
 */
#include "debug/HotKeyView.h"

#include <gmock/gmock.h>

#include "debug/DebugRoom.h"
#include "platform/Profile.h"
#include "tests/SceneTest.h"

using engine::Input;
using engine::Key;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Caller : public Component {};

class HotKeyViewTest : public SceneTest {
 protected:
  HotKeyViewTest() : SceneTest("OutgameV2") {
    static const bool isReady = (RegisterDebug(), true);
    (void)isReady;
    Profile::SetEnableCheat(true);
    HotKeyView::Initialize();
    const auto log = [this](const char* name) { return [this, name](Caller&) { calls.push_back(name); }; };
    // Besides a plain key and one with a modifier there is one that repeats while held, and one
    // without a key, which the keyboard must never call.
    CheatManager::Instance().Offer<Caller>({{"K", log("K"), {Key::K}},
                                            {"Alt+K", log("Alt+K"), {Key::K, {Key::LeftAlt}}},
                                            {"C", log("C"), {Key::C, {}, true}},
                                            {"button only", log("never")}});
    CheatManager::Instance().AddCheatButtons(caller);
    // Added twice on purpose: each press must still call its binding once.
    CheatManager::Instance().AddCheatButtons(caller);
  }
  // In one frame.
  void Down(std::initializer_list<Key> keys) {
    // All keys change before the single step, so the view sees them in the same frame.
    for (const Key key : keys) Input::Current().KeyDown(key);
    world.Step(0.02);
  }
  void Up(std::initializer_list<Key> keys) {
    for (const Key key : keys) Input::Current().KeyUp(key);
    world.Step(0.02);
  }
  // Empties the log as it reads it, so each check sees only the calls since the last.
  std::vector<std::string> Calls() { return std::exchange(calls, {}); }

  Caller& caller = world.Make("caller").Add<Caller>();
  std::vector<std::string> calls;
};

}  // namespace

TEST_F(HotKeyViewTest, OfAllThatFitThoseWithTheMostKeysAreCalled) {
  Down({Key::K});
  EXPECT_THAT(Calls(), ElementsAre("K"));
  Up({Key::K});
  Down({Key::LeftAlt});
  // K alone fits as well now, but the binding with more keys wins.
  Down({Key::K});
  EXPECT_THAT(Calls(), ElementsAre("Alt+K"));
  Up({Key::K, Key::LeftAlt});
  EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(HotKeyViewTest, ChangesTheGamesSpeed) {
  // A reference, so it shows each change of the clock without being read again.
  const float& speed = world.clock.timeScale;
  std::vector<float> speeds;
  // Without Alt the bracket does nothing.
  Down({Key::RightBracket});
  Up({Key::RightBracket});
  EXPECT_EQ(speed, 1);
  Down({Key::LeftAlt});
  // The speed moves between 0.1, 1 and 10 and stays at the ends: from 1 up to 10, 10 again, down
  // to 1, 0.1, 0.1 again, and up to 1.
  for (const Key key : {Key::RightBracket, Key::RightBracket, Key::LeftBracket, Key::LeftBracket, Key::LeftBracket,
                        Key::RightBracket}) {
    Down({key});
    speeds.push_back(speed);
    Up({key});
  }
  EXPECT_THAT(speeds, ElementsAre(10, 10, 1, 0.1f, 0.1f, 1));
  Up({Key::LeftAlt});
  // When both keys go down in one frame the call is held back until one of them is released.
  Down({Key::LeftAlt, Key::RightBracket});
  EXPECT_EQ(speed, 1) << "another binding might follow";
  Up({Key::RightBracket});
  EXPECT_EQ(speed, 10);
  Profile::SetEnableCheat(false);
  Up({Key::LeftAlt});
  Down({Key::LeftAlt});
  Down({Key::LeftBracket});
  EXPECT_EQ(speed, 10) << "a player changed it";
}

TEST_F(HotKeyViewTest, CallsInEveryFrameUntilTheKeyOrItsObjectGoes) {
  Down({Key::C});
  EXPECT_THAT(Calls(), IsEmpty());
  // The frame of the press calls nothing; from then on there is one call per frame.
  world.Step(0.02);
  world.Step(0.02);
  EXPECT_THAT(Calls(), ElementsAre("C", "C"));
  // C is still down here, so only the removal can have ended the calls.
  CheatManager::Instance().RemoveCheatButtons(caller);
  world.Step(0.02);
  EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(HotKeyViewTest, NobodyIsCalledOnceGone) {
  Down({Key::LeftAlt, Key::K});
  // The press is still waiting for a release, and the removal must cancel it.
  CheatManager::Instance().RemoveCheatButtons(caller);
  Up({Key::K});
  EXPECT_THAT(Calls(), IsEmpty());
  Up({Key::LeftAlt});

  CheatManager::Instance().AddCheatButtons(caller);
  Down({Key::LeftAlt, Key::K});
  // The fixture's caller refers to a destroyed component from here on and must not be used again.
  world.DestroyNow(caller.Object());
  Up({Key::K});
  EXPECT_THAT(Calls(), IsEmpty());
}

TEST_F(HotKeyViewTest, TheSheetListsWhatCountsJustNow) {
  Down({Key::F1});
  Run(0.3);
  const Ref<SceneObject> curtain = world.Find("HotKeyView/Curtain");
  const auto local = [&] { return curtain->Find("Safe/Sheet/Local/Keys")->Get<engine::Text>()->GetText(); };
  EXPECT_EQ(curtain->alpha, 1);
  // The bindings stand in the order they were offered, with the modifier before its key; the one
  // without a key is left out.
  EXPECT_EQ(local(),
            "<color=#FAD656>K</color>: K\n<color=#FAD656>LeftAlt + K</color>: Alt+K\n"
            "<color=#FAD656>C</color>: C\n");
  // Back closes the sheet, and the time after it lets the curtain fade before it is switched off.
  Input::Current().PressKey(Key::Back);
  Run(0.3);
  EXPECT_FALSE(curtain->IsActive());
}
