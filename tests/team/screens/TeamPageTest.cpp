/*
 * Works the team page as a player would, by clicks and keys, against a town that is stepped by
 * Pass. The tests look at the texts on the screen and at the controller behind them, above all
 * when answers or the network are missing.
 */
#include <gtest/gtest.h>

#include "engine/controls/TextInput.h"
#include "team/TeamDBController.h"
#include "tests/TownLobby.h"
#include "wallet/Items.h"

namespace {

class TeamPageTest : public TownLobby {
 protected:
  TeamPageTest() : TownLobby(30) {
    team.ChangeNameAsync("Ann").Forget();
    Shell().GoTo(OutgamePageType::Team, true);
    Pass(3);
  }
  Ref<engine::TextInput> Field(const std::string& name) {
    for (const Ref<engine::TextInput>& field : world.FindAll<engine::TextInput>())
      if (field->Object().name == name) return field;
    // An empty Ref tells that the page has no such field; Join uses this to check that the talk is
    // open.
    return {};
  }
  // What stands anywhere on the screen.
  bool IsSaid(const std::string& words) {
    // Compares only the beginning, and skips texts that are not active.
    for (const Ref<engine::Text>& text : world.FindAll<engine::Text>())
      if (text->GetText().starts_with(words) && text->IsActive()) return true;
    return false;
  }
  void Join(const std::string& id = "team01") {
    team.JoinTeamAsync(id).Forget();
    Pass(3);
    ASSERT_TRUE(Field("Words"));
  }

  TeamDBController& team = TeamDBController::Instance();
};

TEST_F(TeamPageTest, ATeamIsPaidOnceItIsThere) {
  Own(Item::Coins, 200);
  town.MakeTrouble("teams/create", town::Trouble("half"));
  Click("Create");
  Pass(1);
  Field("Field")->SetText("Moths");
  Click("Create");
  Pass(20);
  EXPECT_EQ(team.TeamData().Name, "Moths");
  EXPECT_TRUE(IsSaid("Ann joined the team!"));
  EXPECT_FALSE(IsSaid("Network is unstable.\nPlease try after a while."));
  // Founded once and paid once although the answer was lost: 200 - 150 + 70 = 120.
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), 200 - 150 + 70);
}

TEST_F(TeamPageTest, WhatWasNotSentReturnsIntoTheField) {
  Join();
  const Ref<engine::TextInput> field = Field("Words");
  field->BeginEditing();
  engine::Input::Current().Type("see you soon");
  Pass(0.2);
  engine::SetReachability(engine::Reachability::None);
  engine::Input::Current().PressKey(engine::Key::Return);
  // Long enough for the sending to be given up. The words must then be back in the field, ready
  // for another Return.
  Pass(20);
  engine::SetReachability(engine::Reachability::Local);
  Pass(5);
  EXPECT_EQ(field->GetText(), "see you soon");
  field->BeginEditing();
  engine::Input::Current().PressKey(engine::Key::Return);
  Pass(3);
  EXPECT_EQ(field->GetText(), "");
  EXPECT_TRUE(field->IsEditing());
  EXPECT_TRUE(IsSaid("see you soon"));
}

TEST_F(TeamPageTest, ANetworkThatIsGoneForAMomentInterruptsNobody) {
  Join();
  Field("Words")->BeginEditing();
  engine::SetReachability(engine::Reachability::None);
  Pass(4);
  EXPECT_TRUE(Field("Words")->IsEditing());
  // Six seconds without a network by now: only then is the player told, while four left the typing
  // alone.
  Pass(2);
  EXPECT_TRUE(IsSaid("Lumi cannot reach the others."));
}

TEST_F(TeamPageTest, WhoeverIsRemovedWritesNoLonger) {
  Join();
  Field("Words")->BeginEditing();
  engine::Input::Current().Type("I am");
  Pass(0.2);
  team.LeaveTeamAsync().Forget();
  Pass(3);
  EXPECT_FALSE(engine::TextInput::InUse());
  EXPECT_TRUE(IsSaid("Create Team"));
  Join("team02");
  EXPECT_EQ(Field("Words")->GetText(), "");
}

}  // namespace
