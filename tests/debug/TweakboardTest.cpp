#include <gmock/gmock.h>

#include "debug/CheatManager.h"
#include "debug/DebugRoom.h"
#include "debug/HotKeyView.h"
#include "debug/TweakboardElements.h"
#include "debug/TweakboardManager.h"
#include "engine/controls/Toggle.h"
#include "platform/Profile.h"
#include "tests/LobbyTest.h"
#include "ui/screens/SelectableBlocker.h"

using engine::Input;
using engine::Key;
using testing::ElementsAre;

namespace {

class TweakboardTest : public LobbyTest {
 protected:
  TweakboardTest() {
    static const bool isReady = (RegisterDebug(), true);
    (void)isReady;
    Profile::SetEnableCheat(true);
    StartDebug();
    Profile::SetUserLv(Profile::DEFAULT_USER_LV);
  }
  ~TweakboardTest() override { SceneUIManager::OnUITransactionEvent.Clear(); }

  void Hold(int fingers, double seconds) {
    for (int finger = 0; finger < fingers; ++finger) Input::Current().TouchDown({5.0f * finger, 5}, finger);
    Run(seconds);
    for (int finger = 0; finger < fingers; ++finger) Input::Current().TouchUp({5.0f * finger, 5}, finger);
    Run(0.1);
  }
  bool IsOpen() { return TweakboardManager::Instance().IsActive(); }
  std::vector<std::string> TextsBelow(const std::string& name) {
    std::vector<std::string> texts;
    for (const Ref<engine::Text>& text : world.Find("TweakboardObject/Panel/Safe/Paper/" + name)->GetBelow<engine::Text>())
      texts.push_back(text->GetText());
    return texts;
  }
  void Choose(const std::string& tab) {
    for (const Ref<engine::Toggle>& toggle : world.FindAll<engine::Toggle>())
      if (toggle->Object().GetBelow<engine::Text>().at(0)->GetText() == tab) toggle->TakeClick();
  }
};

}  // namespace

TEST_F(TweakboardTest, OpensForThreeFingersOrTheRightButtonHeldLongEnough) {
  Hold(2, 2);
  EXPECT_FALSE(IsOpen());
  Hold(3, 0.3);
  EXPECT_FALSE(IsOpen());
  world.clock.timeScale = 0;
  Hold(3, 0.7);
  EXPECT_TRUE(IsOpen());
  EXPECT_THAT(TextsBelow("Tabs"), ElementsAre("503 Maintenance", "Cheat"));

  TweakboardManager::Instance().CloseTweakboard();
  Input::Current().KeyDown(Key::MouseRight);
  Run(0.7);
  EXPECT_TRUE(IsOpen());
  TweakboardManager::Instance().CloseTweakboard();
  Run(2);
  EXPECT_FALSE(IsOpen()) << "it opened twice for one press";

  Profile::SetEnableCheat(false);
  TweakboardManager::Instance().OpenTweakboard();
  EXPECT_FALSE(IsOpen());
}
