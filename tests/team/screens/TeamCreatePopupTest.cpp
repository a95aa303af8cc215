/*
 * Checks that the form for a new team survives a visit to the store and being closed, and that
 * trying costs nothing.
 */
#include "team/screens/TeamCreatePopup.h"

#include <gtest/gtest.h>

#include "engine/controls/TextInput.h"
#include "tests/LobbyTest.h"
#include "wallet/Items.h"

namespace {

class TeamCreatePopupTest : public LobbyTest {};

TEST_F(TeamCreatePopupTest, KeepsWhatWasFilledIn) {
  OpenAfter(120);
  Ask(TeamCreateQuestion{});
  Run(1);
  const std::vector<Ref<engine::TextInput>> fields = Stack().GetUIBase(Top())->Object().GetBelow<engine::TextInput>();
  fields[0]->BeginEditing();
  engine::Input::Current().Type("Twin Stars");
  Run(0.5);
  EXPECT_EQ(Words("Length"), "10/15");
  for (int i = 0; i < 3; ++i) Click("MoreLevels");  // 50, 100, and what the player has not reached himself
  // One coin short of the price of 150, so Create leads to the store.
  Own(Item::Coins, 149);
  Click("Create");
  Run(1);
  EXPECT_EQ(Top(), "StorePopup");
  Stack().OnEventBackKey();
  Run(1);
  Own(Item::Coins, 150);
  Click("Cross");
  Run(1);
  Ask(TeamCreateQuestion{});
  Run(1);
  // The same field as before closing, so the popup must have been kept and not built anew.
  EXPECT_EQ(fields[0]->GetText(), "Twin Stars");
  EXPECT_EQ(TextIn("Level", "Value")->GetText(), "100");
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), 150);
}

}  // namespace
