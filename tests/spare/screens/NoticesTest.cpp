/*
 * Opens two notices from the lobby and checks when they can be closed and what they say.
 */
#include "engine/data/Preferences.h"
#include "spare/screens/MigrationAlertPopup.h"
#include "spare/screens/SpareClasses.h"
#include "spare/screens/UpdateLeadPopup.h"
#include "tests/LobbyTest.h"

namespace {

class NoticesTest : public LobbyTest {
 protected:
  NoticesTest() { RegisterSpare(); }
};

TEST_F(NoticesTest, AnUpdateThatMustBeCannotBePutOff) {
  OpenAfter(12);
  // The popup that can be closed comes first, because the other stays open and FindFirst could
  // find it in a later round.
  for (const bool mayClose : {true, false}) {
    Ask(UpdateLeadQuestion{.mayClose = mayClose});
    Run(0.5);
    const auto popup = world.FindFirst<UpdateLeadPopup>();
    ASSERT_TRUE(popup);
    popup->OnClickLater();
    Run(0.5);
    EXPECT_EQ(bool(Stack().GetUIBase("UpdateLeadPopup")), !mayClose);
  }
}

TEST_F(NoticesTest, RestingServersAreExplainedTheSecondTime) {
  OpenAfter(12);
  // Without this entry the next notice counts as the first, which announces the work; the second,
  // asked for after closing it, explains the limits.
  engine::Preferences::Delete("Noti");
  for (const char* words : {"work on our servers soon", "limited for the next week"}) {
    Ask(MigrationAlertQuestion{});
    Run(0.5);
    EXPECT_NE(Words("Message").find(words), std::string::npos) << Words("Message");
    Stack().RequestPopTopUI();
    Run(0.5);
  }
}

}  // namespace
