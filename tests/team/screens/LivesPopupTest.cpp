/*
 * Checks that taking a life from the mail changes the wallet at the tap, while the figure on the
 * screen may follow later.
 */
#include "team/screens/LivesPopup.h"

#include <gtest/gtest.h>

#include "lives/PostSystem.h"
#include "team/CustomCorlet.h"
#include "tests/LobbyTest.h"
#include "ui/widgets/TableView.h"
#include "wallet/Items.h"

namespace {

class LivesPopupTest : public LobbyTest {};

TEST_F(LivesPopupTest, ALifeIsThePlayersAtTheTap) {
  OpenAfter(CustomCorlet::UnlockLevel);
  // One below the limit: the first life makes 5, and the second stays in the mail until one is
  // used.
  Own(Item::Lives, 4);
  for (const char* friendName : {"Ann", "Bo"}) PostSystem::AddPost(Item::Lives, 1, friendName);
  Tap("MailBtn");
  Run(1);
  ASSERT_EQ(Top(), "LivesPopup");
  EXPECT_EQ(Words("From"), "Ann");
  Click("Take");
  EXPECT_EQ(Wallet::GetItemCount(Item::Lives), 5);
  EXPECT_EQ(PostSystem::Posts().size(), 1u);
  Click("Take");  // there is no room for it
  EXPECT_EQ(PostSystem::Posts().size(), 1u);
  Run(1.5);
  EXPECT_EQ(TextIn("Heart", "HeartCount")->GetText(), "5");
  Wallet::Use(Item::Lives, 1);
  Click("Take");
  Run(1);
  // With the last life taken, no list is left.
  EXPECT_TRUE(Stack().GetUIBase(Top())->Object().GetBelow<TableView>().empty()) << "an invitation instead";
  Click("Btn_JoinButton");
  Run(2);
  EXPECT_EQ(Top(), "OutgameMain");
}

}  // namespace
