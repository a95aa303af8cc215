/*
 * Plays through several days in one running game and checks what greets the player after a night
 * or at the turn of the week. The world and the town, which answers for the servers, have clocks
 * of their own, so a test that moves one has to move the other by as much, unless it wants them
 * apart. SleepUntil passes the time with the game paused, whereas Pass and stayUntil let it run,
 * so that nothing is woken by a return. BeGreeted clears the screens that open by themselves and
 * reports their names in order.
 */
#include <gmock/gmock.h>

#include "calendar/DailyCalendar.h"
#include "engine/device/LifeCycle.h"
#include "events/shop/EventShopLedger.h"
#include "events/shop/service/EventShopManager.h"
#include "events/weekday/service/DailyMission.h"
#include "outgame/EventSign.h"
#include "store/purchase/ProductEffects.h"
#include "tests/TownLobby.h"
#include "time/ServerTime.h"
#include "ui/screens/BadgeManager.h"

namespace {

// A player who knows all events and never closes the game. It is Saturday noon.
class EveningsTest : public TownLobby {
 protected:
  EveningsTest() : TownLobby(52) {
    Data::UserRecord& user = Root::Data().userdata.record();
    // Marks the introductions as done, since they would otherwise come up among the greetings.
    user.isStarRewardTutorialComplete = user.isCollectionTutorialComplete = user.isFirstPiggyBankEvent = true;
    user.isEventShopTutorialComplete = user.isTreasureHuntTutorialComplete = true;
    ServerTime::Instance().SwitchToZandor();
    BeGreeted();
  }

  void SleepUntil(engine::Date time) {
    engine::LifeCycle::Current().SetPaused(true);
    // Worked out before the clock moves, because afterwards the difference would be gone and the
    // town would stand still.
    const double seconds = (time - engine::Date::UtcNow()).TotalSeconds();
    world.clock.Pass(seconds);
    town.Step(seconds);
    engine::LifeCycle::Current().SetPaused(false);
  }
  // Takes the day's present and closes what else greets him. Gives the screens' names.
  std::vector<std::string> BeGreeted() {
    std::vector<std::string> seen;
    // Goes through all eight rounds, 5.6 seconds in total, instead of stopping at the first look
    // at the lobby, because a further greeting may open a moment later. The pass in the loop's
    // head also runs after the continue.
    for (int i = 0; i < 8; ++i, Pass(0.7)) {
      if (Top() == "OutgameMain") continue;
      seen.push_back(Top());
      if (Top() == "LumisCalendarPopup") Pay(DailyCalendar::Today());
      Stack().RequestPopTopUI();
    }
    return seen;
  }
  bool HasSign(const std::string& name) {
    return std::ranges::any_of(world.FindAll<EventSign>(),
                               [&](const auto& sign) { return sign->Object().name == name; });
  }
};

TEST_F(EveningsTest, EachBeginsWithItsPresentAndAMissionFromNothing) {
  // Eight days from Saturday lead over a Monday, so the signs have to survive the change of the
  // week as well.
  for (int day = 1; day <= 8; ++day) {
    SleepUntil(noon.Midnight().AddDays(day).AddHours(19));
    // Asked right after waking, before a greeting is answered. The mission added at the end of the
    // previous round must be gone by now.
    EXPECT_EQ(DailyMission::GetCurrentMissionCount(), 0);
    EXPECT_THAT(BeGreeted(), testing::Contains("LumisCalendarPopup")) << day;
    for (const char* sign : {"Btn_CollectionBanner", "Btn_EventShopBanner", "Btn_TreasureHuntBanner"})
      EXPECT_TRUE(HasSign(sign)) << sign << " " << day;
    DailyMission::Instance().AddMissionCount(1);
  }
}

TEST_F(EveningsTest, ANightWithAGreetingOpenTakesNoPresent) {
  SleepUntil(noon.Midnight().AddDays(7).AddHours(19));
  Pay(DailyCalendar::Today());
  Stack().RequestPopTopUI();
  Pass(1);
  ASSERT_EQ(Top(), "EventShopPopup") << "the calendar has had its turn";
  SleepUntil(noon.Midnight().AddDays(8).AddHours(19));
  // The shop's popup was left open overnight and is closed first; the calendar of the new day
  // still gets its turn after it.
  EXPECT_THAT(BeGreeted(), testing::ElementsAre("EventShopPopup", "LumisCalendarPopup"));
}

// The events' servers are half a minute late, and go on telling of the old ones.
TEST_F(EveningsTest, WhoStaysInTheLobbyHearsOfTheNewWeek) {
  const engine::Date monday = noon.Midnight().AddDays(2);
  SleepUntil(monday.AddMinutes(-2));
  BeGreeted();
  // Set after the sleep and the greetings, which move both clocks. From here both go on by equal
  // steps, so the town stays 30 seconds behind.
  town.SetTime(engine::Date::UtcNow().AddSeconds(-30));
  const auto stayUntil = [&](engine::Date time) {
    while (engine::Date::UtcNow() < time) town.Step(1), world.Step(1);
  };
  const auto questions = [&] {
    // A line without the word gives npos, the largest value there is, so the comparison also
    // leaves out lines that do not have it.
    return std::ranges::count_if(town.Lines(), [](const std::string& line) { return line.find("HuntState") < 100; });
  };
  const auto before = questions();
  // At 20 seconds past midnight the town's clock shows 23:59:50 and it still tells of the old
  // week. One question may go out, but the old hunt must not get its sign back.
  stayUntil(monday.AddSeconds(20));
  EXPECT_FALSE(HasSign("Btn_TreasureHuntBanner"));
  EXPECT_EQ(questions(), before + 1) << "nobody asks in a loop";
  stayUntil(monday.AddMinutes(6));
  EXPECT_TRUE(HasSign("Btn_TreasureHuntBanner") && HasSign("Btn_EventShopBanner"));
  EXPECT_THAT(BeGreeted(), testing::Contains("LumisCalendarPopup"));
}

// Where the rows of all that ends with the week go in the same second. The shop's server is silent.
TEST_F(EveningsTest, WhoStaysOnTheEventsPageHearsOfItToo) {
  const auto hasDot = [] { return BadgeManager::Instance().HasBadge(BadgeType::RedDot, "eventShop/buyable"); };
  town.Tell("shop", "bears", "155");
  // Ten seconds are left before the week ends. The rounds of BeGreeted use 5.6 of them, so the dot
  // is checked while the old shop is still open.
  SleepUntil(noon.Midnight().AddDays(2).AddSeconds(-10));
  EventShopManager::Instance().RequestGetEventShopState().Forget();
  BeGreeted();
  Shell().GoTo(OutgamePageType::Events, false);
  EXPECT_TRUE(hasDot());
  town.MakeTrouble("shop", town::Trouble("silence"));
  // Leads over midnight. The hunt's server answers and its sign is there; the shop's does not, so
  // its sign and its dot must go without an answer.
  Pass(12);
  EXPECT_TRUE(HasSign("Btn_TreasureHuntBanner"));
  EXPECT_FALSE(HasSign("Btn_EventShopBanner") || hasDot());
}

// Who has bought everything for money reads his bank's message before he looks on.
TEST_F(EveningsTest, TheEventShopKeepsItsChestForWhoHasItOpen) {
  EventShopLedger::Start();
  // A reference and not a copy, so the checks below see what the manager changes later.
  const EventShopInfo& info = EventShopManager::Instance().info;
  EventShopManager::Instance().RequestGetEventShopState().Forget();
  Pass(1);
  LiveEvent::OfSign("Btn_EventShopBanner")->Open(LiveEvent::From::Sign).Forget();
  Pass(1);
  ASSERT_EQ(Top(), "EventShopPopup");
  ProductEffects::Current().Run("reziduderuv");
  // Paused for 40 seconds, as when another app is in front. The chest must not be given while the
  // popup is still open, but once it has been closed.
  SleepUntil(engine::Date::UtcNow().AddSeconds(40));
  Pass(3);
  EXPECT_FALSE(info.isRewarded);
  Stack().RequestPopTopUI();
  Pass(5);
  EXPECT_TRUE(info.isRewarded) << "he did not wait for it";
}

}  // namespace
