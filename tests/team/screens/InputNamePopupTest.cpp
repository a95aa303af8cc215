/*
 * Checks without a network that the name popup takes only names long enough, and neither stores a
 * name nor closes when the server cannot be asked.
 */
#include "team/screens/InputNamePopup.h"

#include <gtest/gtest.h>

#include "engine/controls/TextInput.h"
#include "engine/net/Http.h"
#include "tests/SceneTest.h"

namespace {

class InputNamePopupTest : public SceneTest {
 protected:
  InputNamePopupTest() : SceneTest("OutgameV2") { engine::SetReachability(engine::Reachability::None); }
  // Reachability outlives the test, so it is put back for the next one.
  ~InputNamePopupTest() override { engine::SetReachability({}); }
};

TEST_F(InputNamePopupTest, KeepsNoNameThatTheServerDoesNotKnow) {
  Ask(InputNameQuestion{.mode = "Change"});
  Run(1);
  const Ref<engine::TextInput> field = engine::TextInput::InUse();
  EXPECT_EQ(Words("Question"), "Enter new name:");
  const auto canContinue = [&](const char* name) {
    field->SetText(name);
    return Stack().GetUIBase(Top())->Object().Find("Panel/Body/Answer/Continue")->IsActive();
  };
  EXPECT_FALSE(canContinue("   "));
  // Four characters, but only two without the spaces; "Ann" has three and passes.
  EXPECT_FALSE(canContinue(" ab "));
  EXPECT_TRUE(canContinue("Ann"));
  Click("Continue");
  Run(2);
  EXPECT_EQ(Top(), "InputNamePopup");
  EXPECT_EQ(engine::Preferences::GetText("userName"), "");
  Stack().OnEventBackKey();
  Run(1);
  // The back key does not close this popup; the cross does.
  EXPECT_EQ(Top(), "InputNamePopup");
  Click("Cross");
  Run(1);
  EXPECT_EQ(Stack().CurrentUICount(), 0);
}

}  // namespace
