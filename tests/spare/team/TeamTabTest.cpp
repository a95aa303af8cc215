#include "spare/team/TeamTab.h"

#include <gtest/gtest.h>

#include "spare/team/PopupUtility.h"
#include "spare/team/SpareTeamClasses.h"
#include "team/TeamDBController.h"
#include "tests/TownLobby.h"

namespace {

class TeamTabTest : public TownLobby {
 protected:
  TeamTabTest() : TownLobby(30) {
    static const bool isKnown = (RegisterSpareTeam(), true);
    (void)isKnown;
    tab = engine::Templates::Make("TeamTab", SceneUIManager::Instance()->MainNode());
    Pass(2);
  }
  bool Shows(const char* part) { return tab->Find(part)->IsActive(); }

  Ref<SceneObject> tab;
};

TEST_F(TeamTabTest, LeadsFromALockToTheTalk) {
  EXPECT_TRUE(Shows("Solo/Views/Join"));
  tab->Get<TeamTab>()->OnClickTab(TeamTab::Create);
  EXPECT_TRUE(Shows("Solo/Views/Create") && !Shows("Solo/Views/Join"));
  TeamDBController::Instance().ChangeNameAsync("Ann").Forget();
  Pass(1);
  TeamDBController::Instance().JoinTeamAsync("team01").Forget();
  Pass(3);
  EXPECT_TRUE(Shows("Group") && !Shows("Solo"));
}

TEST_F(TeamTabTest, APopupIsGoneWhenItHasClosed) {
  std::optional<bool> answer;
  SceneObject& popup = world.Make("Question", nullptr, false);
  popup.Add<BasePopupHandler>();
  PopupManager::Instance().Add("Question", popup.Get<PopupHandler>());
  PopupUtility::Show("Question", {}, [&](const UIParameter& value) { answer = std::any_cast<bool>(value); });
  Pass(1);
  EXPECT_FALSE(PopupUtility::IsAllPopupClosed());
  popup.Get<BasePopupHandler>()->OnClickCloseReturnBool(true);
  Pass(1);
  EXPECT_EQ(answer, true);
  EXPECT_TRUE(PopupUtility::IsAllPopupClosedWithin(0.5f));
  EXPECT_FALSE(PopupUtility::IsAllPopupClosedWithin(5));
}

}  // namespace
