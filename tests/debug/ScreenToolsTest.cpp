/*
 * Opens popups and the settings over a lobby with cheats on, presses the developers' buttons there
 * and compares the labels with what the managers and the preferences hold. The fixture registers
 * the debug classes, builds the town, starts the debug room and clears the popups, in that order.
 * A test then asks a question, lets time pass and reads the world.
 */
#include "debug/ScreenTools.h"

#include <gmock/gmock.h>

#include "album/CollectionManager.h"
#include "album/screens/AlbumQuestions.h"
#include "debug/DebugRoom.h"
#include "engine/controls/TextInput.h"
#include "events/treasure/TreasureHuntQuestion.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "platform/Profile.h"
#include "play/PlayScene.h"
#include "session/SettingsQuestion.h"
#include "tests/TownLobby.h"
#include "tests/debug/PressTool.h"

using engine::Preferences;
using testing::StartsWith;

namespace {

// Developers make the rooms known before the first screen opens.
struct Tools {
  // As the first base of the fixture this runs before TownLobby's constructor; the static lets
  // RegisterDebug run once in a process, however many tests there are.
  Tools() {
    static const bool isReady = (RegisterDebug(), true);
    (void)isReady;
  }
};

class ScreenToolsTest : public Tools, public TownLobby {
 protected:
  ScreenToolsTest() : TownLobby(60) {
    Profile::SetEnableCheat(true);
    StartDebug();
    ChangeLobbyScene({}).Forget();
    Pass(2);
    Stack().PopAllUI();
  }
};

}  // namespace

TEST_F(ScreenToolsTest, PopupsShowWhatTheyOffer) {
  const auto pieces = [] { return CollectionManager::Instance().At(0).currentPieceCount; };
  Ask(FriendPiecesQuestion{});
  Pass(1);
  const int before = pieces();
  Press("One more piece");
  EXPECT_EQ(pieces(), before + 1);
  // The popup must redraw at the press, with no time passing: after 3 pieces the text has to begin
  // with 4/.
  EXPECT_THAT(TextIn("CollectionPiecePopup", "Text")->GetText(), StartsWith(std::to_string(before + 1) + "/"));
  Stack().RequestPopTopUI();
  Pass(1);

  const auto found = [] { return TreasureHuntManager::Instance().GetCurrentPieceCount(); };
  Ask(TreasureHuntQuestion{});
  Pass(1);
  const int foundBefore = found();
  Press("Find a piece");
  Pass(1);
  EXPECT_EQ(found(), foundBefore + 1);
}

TEST_F(ScreenToolsTest, TheLobbyAndTheSettingsTellFacts) {
  Pass(1);
  EXPECT_EQ(TextIn("LobbyTools", "Facts")->GetText(), "MASTER\nNON_PU");
  // A second opening must not leave a second set of tools behind.
  for (int opening = 0; opening < 2; ++opening) {
    Ask(SettingsQuestion{});
    Pass(1);
    EXPECT_EQ(world.FindAll<SettingTools>().size(), 1u);
    EXPECT_EQ(TextIn("SettingTools", "Time")->GetText(), "Invalid\nserver time");
    Stack().RequestPopTopUI();
    Pass(1);
  }
}

TEST_F(ScreenToolsTest, TheSettingsKeepADatabaseOfTheTests) {
  const auto write = [&](const std::string& path) {
    engine::TextInput& field = *world.FindFirst<SettingTools>()->Object().GetBelow<engine::TextInput>().at(0);
    field.BeginEditing();
    field.SetText(path);
    field.EndEditing();
    return Preferences::GetText("TeamDB_RootRefPath", "none");
  };
  Ask(SettingsQuestion{});
  Pass(1);
  EXPECT_EQ(write("lab"), "lab");
  // A refused name leaves the earlier path in place, while a blank one removes it, so that the
  // fallback none comes back.
  EXPECT_EQ(write("FACEBOOK"), "lab") << "that name is taken";
  EXPECT_EQ(write(" "), "none");
}
