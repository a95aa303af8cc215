/*
 * Drives the team tab and its popups by touch, in a lobby with a played town behind it. The
 * fixture builds the tab from its template and offers helpers that find parts of the current popup
 * by name and touch them. Requests to the team controller are started and left to run, so the
 * tests let time pass before looking at results. The later tests cover timers, member rows and
 * toasts without going through the popups.
 */
#include "spare/team/TeamTab.h"

#include <gtest/gtest.h>

#include "engine/controls/TextInput.h"
#include "engine/draw/Image.h"
#include "spare/popups/PopupLibrary.h"
#include "spare/team/MessageBoxAnim.h"
#include "spare/team/NamedTimers.h"
#include "spare/team/PopupUtility.h"
#include "spare/team/SpareTeamClasses.h"
#include "spare/team/TeamInfoPopup.h"
#include "spare/team/TeamMemberListItem.h"
#include "spare/team/TwoButtonPopup.h"
#include "team/TeamDBController.h"
#include "tests/TownLobby.h"
#include "time/TimerTypeImpl.h"
#include "ui/widgets/TableView.h"

namespace {

class TeamTabTest : public TownLobby {
 protected:
  TeamTabTest() : TownLobby(30) {
    // A static is initialized once per process, so the templates are registered a single time
    // although this constructor runs for each test.
    static const bool isKnown = (RegisterPopupLibrary(), RegisterSpareTeam(), true);
    (void)isKnown;
    tab = engine::Templates::Make("TeamTab", SceneUIManager::Instance()->MainNode());
    Pass(2);
  }
  bool Shows(const char* part) { return tab->Find(part)->IsActive(); }

  void Touch(Vec2 place) {
    // Down and up fall into separate steps, so the input sees a press and then a release.
    engine::Input::Current().TouchDown(place);
    world.Step(0.02);
    engine::Input::Current().TouchUp(place);
    world.Step(0.02);
  }
  // Means whichever popup is on top now, so its meaning changes as popups open and close. One has
  // to be open.
  SceneObject& Popup() { return PopupManager::Instance().CurrentPopup()->Object(); }
  SceneObject& Part(const std::string& name) {
    // Hidden parts are searched too: the tests ask for Error, OK and Menu while these may be
    // inactive.
    for (const Ref<Component>& part : Popup().GetBelow<Component>(true))
      if (part->Object().name == name) return part->Object();
    throw std::out_of_range(name);
  }
  void TouchInPopup(const std::string& part) {
    // The part is looked up anew for each touch, because an earlier touch may have brought up
    // another popup.
    Touch(engine::Canvas::ToScreen(Part(part), {}));
    Pass(2);
  }

  Ref<SceneObject> tab;
};

TEST_F(TeamTabTest, LeadsFromALockToTheTalk) {
  EXPECT_TRUE(Shows("Solo/Views/Join"));
  tab->Get<TeamTab>()->OnClickTab(TeamTab::Create);
  EXPECT_TRUE(Shows("Solo/Views/Create") && !Shows("Solo/Views/Join"));
  // The player gets a name before joining, and each request has time to finish before the next one
  // relies on it.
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
  // The closing value travels as a UIParameter. The cast throws if the popup returns something
  // other than a bool.
  PopupUtility::Show("Question", {}, [&](const UIParameter& value) { answer = std::any_cast<bool>(value); });
  Pass(1);
  EXPECT_FALSE(PopupUtility::IsAllPopupClosed());
  popup.Get<BasePopupHandler>()->OnClickCloseReturnBool(true);
  Pass(1);
  EXPECT_EQ(answer, true);
  // The argument is how long the popups must have been closed. At most one second has gone by
  // since the close, so 0.5 holds and 5 does not.
  EXPECT_TRUE(PopupUtility::IsAllPopupClosedWithin(0.5f));
  EXPECT_FALSE(PopupUtility::IsAllPopupClosedWithin(5));
}

TEST_F(TeamTabTest, APopupDarkensAllBelowItAndTakesItsClicks) {
  // Counts the clicks beside the popup. Inside this test the name hides the fixture's Popup().
  struct Popup : BasePopupHandler {
    void OnClickOutside() override { ++clicks; }
    int clicks = 0;
  };
  const auto open = [&](const char* name) {
    SceneObject& object = world.Make(name, nullptr, false);
    object.Add<engine::Canvas>();
    Popup& popup = object.Add<Popup>();
    PopupManager::Instance().Add(name, &popup);
    PopupUtility::Show(name);
    Pass(1);
    return Ref<Popup>(&popup);
  };
  // Counts the canvases named UIBlocker, of which there is one for each open popup here.
  const auto darknesses = [&] {
    return std::ranges::count(world.FindAll<engine::Canvas>(), "UIBlocker",
                              [](const Ref<engine::Canvas>& canvas) { return canvas->Object().name; });
  };
  // Declarators are initialized from left to right, so Upper opens second and lies on top.
  const Ref<Popup> lower = open("Lower"), upper = open("Upper");
  // This place lies outside both popups. The click must stop at Upper; had it gone through, Lower
  // would count 2 further down.
  Touch({5, 5});
  EXPECT_EQ(upper->clicks, 1);
  EXPECT_EQ(darknesses(), 2);
  upper->OnEscape();
  Pass(0.1);
  Touch({5, 5});
  EXPECT_EQ(lower->clicks, 1);
  // Destroying the object skips the usual closing, and its blocker has to go all the same.
  world.Destroy(lower->Object());
  Pass(0.1);
  EXPECT_EQ(darknesses(), 0);
}

TEST_F(TeamTabTest, AQuestionTakesEitherAnswer) {
  for (const auto& [button, expected] : {std::pair("No", false), std::pair("Yes", true)}) {
    std::optional<bool> answer;
    // The parameter holds title, message and the two button labels, while the buttons are tapped
    // by their part names, No and Yes.
    PopupUtility::Show("TwoButtonPopup", TwoButtonPopup::Param{"Kick Member?", "Bob", "Cancel", "Kick!"},
                       [&](const UIParameter& value) { answer = std::any_cast<bool>(value); });
    Pass(1);
    EXPECT_EQ(TextIn("TwoButtonPopup", "Message")->GetText(), "Bob");
    Tap(button);
    Pass(1);
    EXPECT_EQ(answer, expected);
  }
}

TEST_F(TeamTabTest, WhoeverJoinsFromACardIsAskedForAName) {
  std::optional<JOIN_TYPE> result;
  PopupUtility::Show("TeamInfoPopup", TeamInfoPopup::Param{{.UId = "team01", .Name = "Lanterns"}},
                     [&](const UIParameter& value) { result = std::any_cast<JOIN_TYPE>(value); });
  Pass(1);
  TouchInPopup("Join");
  // Joining without a name puts the name popup on top, so the parts below are looked up in that
  // one.
  ASSERT_EQ(Popup().name, "NamePopup");
  const Ref<engine::TextInput> name = Part("Name").Get<engine::TextInput>();
  // Two letters are too few: the error shows and OK is hidden. Four letters are enough.
  name->SetText("Al");
  EXPECT_TRUE(Part("Error").IsActive() && !Part("OK").IsActive());
  name->SetText("Alma");
  TouchInPopup("OK");
  Pass(2);
  // The card's callback hears of the join only after the name has been given.
  EXPECT_EQ(result, JOIN_TYPE::JOIN);
  EXPECT_EQ(TeamDBController::Instance().MyData().Name, "Alma");
}

TEST_F(TeamTabTest, ACoLeaderChangesTheTeamInPopupsAndLeavesIt) {
  TeamDBController& teams = TeamDBController::Instance();
  town.Tell("teams", "rank", "Co-Leader");
  // The controller keeps its own copy of the player's data, so the rank told to the town has to be
  // fetched before it counts.
  teams.UpdateMyInfoAsync().Forget();
  Pass(3);
  ASSERT_EQ(teams.MyData().Rank, MemberRank::CoLeader);
  std::optional<JOIN_TYPE> result;
  PopupUtility::Show("TeamInfoPopup", TeamInfoPopup::Param{teams.TeamData()},
                     [&](const UIParameter& value) { result = std::any_cast<JOIN_TYPE>(value); });
  Pass(1);
  TouchInPopup("Edit");
  TouchInPopup("Top");
  ASSERT_EQ(Popup().name, "BadgePopup");
  // List items count from 0 and badges from 1: item 2 is badge 3, with the sprite ending in 03.
  Touch(engine::Canvas::ToScreen(*Part("Table").Get<TableView>()->GetListItem(2), {}));
  Pass(1);
  TouchInPopup("Save");
  EXPECT_EQ(teams.TeamData().BadgeIndex, 3);
  ASSERT_EQ(Popup().name, "TeamInfoPopup");
  EXPECT_EQ(Part("Badge").Get<engine::Image>()->SpriteName(), "img_teamBadge_03");

  // Taps one row after another until a menu opens, since not each row has to offer one. If the
  // rows run out, the assertion leaves the lambda with a failure.
  const auto tapMember = [&] {
    const Ref<TableView> list = Part("Table").Get<TableView>();
    for (int i = 0; !Part("Menu").IsActive(); ++i) {
      ASSERT_TRUE(list->GetListItem(i));
      Touch(engine::Canvas::ToScreen(*list->GetListItem(i), {}));
    }
  };
  const std::size_t members = teams.TeamData().Members.size();
  tapMember();
  // An untouched menu hides by itself within 2.5 seconds, so the second time Kick is touched after
  // just half a second.
  Pass(2.5);
  EXPECT_FALSE(Part("Menu").IsActive());
  tapMember();
  Pass(0.5);
  TouchInPopup("Kick");
  TouchInPopup("Yes");
  EXPECT_EQ(teams.TeamData().Members.size(), members - 1);

  TouchInPopup("Leave");
  TouchInPopup("Yes");
  // Leaving the team also ends the card, whose callback then hears NONE.
  EXPECT_EQ(result, JOIN_TYPE::NONE);
  EXPECT_FALSE(teams.HasTeam());
}

TEST_F(TeamTabTest, CountdownsMayLiveApartFromThePlayersRecords) {
  const TimerType& kind = TimerTypeImpl::TeamRequestHeartCooltime;
  TimerManager& timers = TimerManager::Instance();
  // With NamedTimers as the keeper, a new timer must leave no trace in the player's own record,
  // which is checked right after adding one.
  timers.Initialize(std::make_shared<NamedTimers>());
  timers.AddTimer(kind, 1);
  EXPECT_TRUE(Root::Data().userdata.record().timers.value_or(std::vector<Data::Timer>()).empty());
  // The timer is set for 1 minute: after 50 seconds it still runs, after 65 it is over.
  Pass(50);
  EXPECT_TRUE(timers.IsRunning(kind));
  Pass(15);
  EXPECT_FALSE(timers.IsRunning(kind));
  timers.AddTimer(kind, 1);
  timers.RemoveTimer(kind);
  EXPECT_FALSE(timers.IsRunning(kind));
}

TEST_F(TeamTabTest, ARowNamesItsLeaderAndTellsWhoIsTapped) {
  struct Listener : Component, ITeamMemberClickListener {
    void OnClickTeamMember(const TeamMember& member, Vec3) override { tapped += member.UserName; }
    std::string tapped;
  };
  // The rows are made below the object that carries the listener. That is their whole connection;
  // no row is handed a listener.
  SceneObject& list = world.Make("List", &*SceneUIManager::Instance()->MainNode());
  const Listener& listener = list.Add<Listener>();
  const TeamMember members[]{{.UserId = "a", .UserName = "Ann", .Rank = MemberRank::Leader},
                             {.UserId = "b", .UserName = "Bob", .Rank = MemberRank::CoLeader},
                             {.UserId = "c", .UserName = "Cid", .Rank = MemberRank::Member}};
  std::string ranks;
  for (int i = 0; i < 3; ++i) {
    const Ref<SceneObject> row = engine::Templates::Make("TeamMemberListItem", &list);
    row->Get<TeamMemberListItem>()->SetData(i, members[i]);
    // Plain members show no rank, so Cid adds nothing to the string.
    if (row->Find("Rank")->IsActive()) ranks += row->Find("Rank/Label")->Get<engine::Text>()->GetText() + " ";
    row->Find("Row")->Get<engine::Button>()->TakeClick();
  }
  EXPECT_EQ(ranks, "Leader CoLeader ");
  EXPECT_EQ(listener.tapped, "AnnBobCid");
}

TEST_F(TeamTabTest, ToastsStandBesideEachOtherForTheirTime) {
  const auto letters = [&] {
    std::string seen;
    for (const Ref<MessageBoxAnim>& toast : world.FindAll<MessageBoxAnim>())
      seen += toast->Object().Find("Letter")->IsActive() ? "letter " : "plain ";
    return seen;
  };
  MessageBoxAnim::Show("Good morning", 2500, 200, true);
  MessageBoxAnim::Show("Hello", 500, 0, false);
  // The lengths are in milliseconds. At 0.7 seconds both toasts are still there, at 1.2 the one of
  // 500 has gone, and at 3.2 the one of 2500 too.
  Pass(0.7);
  EXPECT_EQ(letters(), "letter plain ");
  Pass(0.5);
  EXPECT_EQ(letters(), "letter ");
  Pass(2);
  EXPECT_EQ(letters(), "");
}

}  // namespace
