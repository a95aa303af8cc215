/*
 * Checks the rules of rewards that hang on time and on the player's record: mailbox letters, the
 * weekday mission, the daily calendar, the piggy bank, reminders and the wording of time spans.
 * The tests write into the record or set the clock, call the system in question and read back its
 * answer, its red dots or the planned reminders. Record and clock have to be in order before a
 * system is asked, because the answers are worked out from them.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "calendar/DailyCalendar.h"
#include "engine/data/Codecs.h"
#include "engine/device/LifeCycle.h"
#include "engine/services/Services.h"
#include "engine/services/StandIns.h"
#include "events/weekday/service/DailyMission.h"
#include "lives/PostSystem.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "reminders/SameAlarm.h"
#include "session/Director.h"
#include "session/RewardSources.h"
#include "tests/rewards/PlayerTest.h"
#include "time/LocalTimers.h"
#include "time/TimerTypeImpl.h"
#include "ui/screens/BadgeManager.h"
#include "wallet/Items.h"
#include "wallet/StoreCryptoUtility.h"

namespace {

using engine::Date;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class RewardRulesTest : public PlayerTest {
 protected:
  // Asks HasBadge() first and answers 0 where there is no badge at the path, so tests can compare
  // plain numbers in both cases.
  static int Dots(const std::string& path) {
    return BadgeManager::Instance().HasBadge(BadgeType::RedDot, path)
               ? BadgeManager::Instance().GetLastNodesCount(BadgeType::RedDot, path)
               : 0;
  }
};

// ---- mailbox ----

TEST_F(RewardRulesTest, ALetterIsTakenOnceAndTheLastOnesAreLost) {
  // One more than fits, and the surplus letter is dropped. The letters are alike in item, number
  // and sender, so the dots match only if every letter has its own id.
  for (int i = 0; i < PostSystem::Capacity + 1; ++i) PostSystem::AddPost(Item::Lives, 1, "Lumi");
  EXPECT_THAT(PostSystem::Posts(), SizeIs(PostSystem::Capacity));
  EXPECT_EQ(Dots("post/heart"), PostSystem::Capacity) << "letters of one friend are still different letters";
  // Copied, because taking the letter removes it from the list. The second call with the same id
  // gives nothing: 5 lives become 6, not 7.
  const std::string letter = *PostSystem::Posts().front().uId;
  PostSystem::GetPost(letter);
  PostSystem::GetPost(letter);
  EXPECT_EQ(Count(Item::Lives), 6);
  EXPECT_EQ(Dots("post/heart"), PostSystem::Capacity - 1);
}

TEST_F(RewardRulesTest, EveryFrameLeavesALetterOrItsLife) {
  engine::Preferences::Open(folder / "player/preferences.db");
  Own(Item::Lives, 2);
  PostSystem::AddPost(Item::Lives, 1, "Lumi");
  // Runs inside a later Step(), so the copies taken before each step show the saved files frame by
  // frame.
  world.Post([] { PostSystem::GetPost(*PostSystem::Posts().front().uId); });
  constexpr int frames = 3;
  const auto left = [&](int frame) { return folder / ("frame" + std::to_string(frame)); };
  for (int frame = 0; frame < frames; ++frame) {
    std::filesystem::copy(folder / "player", left(frame));
    world.Step(0.05);
  }
  for (int frame = 1; frame < frames; ++frame) {
    engine::Preferences::Open(left(frame) + "/preferences.db");
    Root::Data().gamedata.LoadContext();
    const std::string wallet =
        StoreCryptoUtility::Decrypt(engine::Checked(engine::Preferences::GetText("wallet_inventory")).value()).value();
    // Either the letter is still there beside 2 lives or it is gone and there are 3. A sum of 2
    // would mean a lost life, 4 a life given twice.
    const std::size_t lives = wallet.find("\"heart\",3") != std::string::npos ? 3 : 2;
    EXPECT_EQ(lives + PostSystem::Posts().size(), 3u) << frame;
  }
}

// ---- hours, days ----

TEST_F(RewardRulesTest, TheWeekdaysMissionFillsUpOnce) {
  DailyMission& mission = DailyMission::Instance();
  DailyMission::FinishTutorial();
  mission.AddMissionCount(5);
  EXPECT_EQ(mission.GetCurrentMissionCount(), 0) << "nobody knows which day it is";
  HearTime({2026, 8, 19, 12});
  DailyMission::ResetCollectEvent();
  // 9 + 8 reaches the goal of 17, so the second call adds nothing and countGap still reads 8.
  User().collectEventTodayMissionCount = 9;
  mission.AddMissionCount(8);
  mission.AddMissionCount(8);
  EXPECT_EQ(mission.GetCurrentMissionCount(), 17);
  EXPECT_EQ(mission.countGap, 8);
  EXPECT_EQ(Dots("dailymission"), 1);
  // On the same day a reset leaves the finished mission alone; one second past midnight it clears
  // the count and the dot.
  DailyMission::ResetCollectEvent();
  EXPECT_TRUE(DailyMission::IsMissionComplete());
  HearTime({2026, 8, 20, 0, 0, 1});
  DailyMission::ResetCollectEvent();
  EXPECT_EQ(mission.GetCurrentMissionCount(), 0);
  EXPECT_EQ(Dots("dailymission"), 0);
}

TEST_F(RewardRulesTest, TheCalendarKnowsTheNextDay) {
  struct Case {
    const char* what;
    std::string flags, last;
    bool isDue;
    int day;
    bool isBroken;
  };
  HearTime({2026, 8, 20, 23});
  // Seen from 23:00 on the 20th. Whether a reward is due goes by the date, so 23:59:59 on the day
  // before is enough. Whether the calendar is broken goes by hours: 47 are still fine, 48 are not.
  // The day is the one after the last flag set, so 1|0|1 gives 4; after seven it is 8 until the
  // date changes, then 1. A broken calendar still names day 2, because starting over takes a
  // separate call.
  for (const Case& now : {
           Case{"new", "0|0|0|0|0|0|0", "", true, 1, false},
           Case{"taken today", "1|1|1|0|0|0|0", "2026/08/20 00:00:01", false, 4, false},
           Case{"the next day", "1|1|1|0|0|0|0", "2026/08/19 23:59:59", true, 4, false},
           Case{"with a gap", "1|0|1|0|0|0|0", "2026/08/19 12:00:00", true, 4, false},
           Case{"47 hours later", "1|0|0|0|0|0|0", "2026/08/19 00:00:00", true, 2, false},
           Case{"48 hours later", "1|0|0|0|0|0|0", "2026/08/18 23:00:00", true, 2, true},
           Case{"all taken, the last today", "1|1|1|1|1|1|1", "2026/08/20 12:00:00", false, 8, false},
           Case{"all taken", "1|1|1|1|1|1|1", "2026/08/19 12:00:00", true, 1, false},
           Case{"from tomorrow", "1|0|0|0|0|0|0", "2026/08/21 12:00:00", false, 2, false},
       }) {
    User().dailyCalendarReward = now.flags;
    User().dailyCalendarDateTime = now.last;
    EXPECT_EQ(DailyCalendar::IsExpireReward(), now.isBroken) << now.what;
    EXPECT_EQ(DailyCalendar::IsRewardDay(), now.isDue) << now.what;
    EXPECT_EQ(DailyCalendar::GetRewardDay(), now.day) << now.what;
  }
}

// ---- piggy bank ----

TEST_F(RewardRulesTest, ThePiggyBankGrowsWithNewStars) {
  using Bank = PiggyBankEventSystem;
  Win(10);
  EXPECT_FALSE(Bank::IsOpenEvent());
  Win(11);
  EXPECT_TRUE(Bank::IsOpenEvent());
  // The figures fit totals of 10, 30 and 50 coins for one, two and three stars, less what the
  // earlier stars were worth: from 1 to 3 gives 50 - 10 = 40, from 3 to 2 gives 30 - 50 = -20. The
  // flag raises 50 to 70.
  EXPECT_EQ(Bank::GetRewardCoin(0, 1, false), 10);
  EXPECT_EQ(Bank::GetRewardCoin(1, 3, false), 40);
  EXPECT_EQ(Bank::GetRewardCoin(0, 3, true), 70);
  EXPECT_EQ(Bank::GetRewardCoin(3, 2, false), -20);

  // One coin short of the step at 650. Once a step is reached the popup is due until MarkSteps()
  // is called. What goes beyond FullCoin is cut off.
  Bank::GainPiggyBankCoin(649);
  EXPECT_FALSE(Bank::IsAutoShowPopup());
  for (const int more : {1, 2000}) {
    Bank::GainPiggyBankCoin(more);
    EXPECT_TRUE(Bank::IsAutoShowPopup()) << Bank::GetPiggyBankSprite();
    Bank::MarkSteps();
    EXPECT_FALSE(Bank::IsAutoShowPopup());
  }
  EXPECT_EQ(Bank::GetCurrentPiggyBankCoin(), Bank::FullCoin);

  RewardSources::Current().isGoodCustomer = [] { return true; };
  Director::Instance().TodaySessionCount = 2;
  // Asking has an effect here: the first yes uses up the day's showing, so a caller must not ask
  // twice for one decision.
  EXPECT_TRUE(Bank::IsAutoShowPopup()) << "full, and the day's second run";
  EXPECT_FALSE(Bank::IsAutoShowPopup()) << "once a day";
  Bank::ResetPiggyBankCoin();
  EXPECT_EQ(Bank::GetPiggyBankSprite(), "img_piggy_01");
}

// The first of August 2026 is a Saturday, the first of November a Sunday.
TEST_F(RewardRulesTest, ThePiggyBanksWeeksBeginOnSunday) {
  for (const auto& [month, day, week] :
       {std::array{8, 1, 1}, {8, 2, 2}, {8, 8, 2}, {8, 9, 3}, {11, 7, 1}, {11, 8, 2}}) {
    world.clock.SetUtc(Date(2026, month, day, 12).ToUtc().ticks);
    EXPECT_EQ(PiggyBankEventSystem::GetWeeksInfo(), fmt::format("2026/{}/weeks{}", month, week)) << day;
  }
}

// ---- notices ----

TEST_F(RewardRulesTest, NoticesCallThePlayerBack) {
  const auto& planned = static_cast<engine::ReminderStandIn&>(*engine::Services::Current().reminders).planned;
  const auto times = [&](const std::string& message) {
    std::vector<std::string> found;
    for (const auto& [id, reminder] : planned)
      if (message.empty() || reminder.message == message) found.push_back(Date(reminder.at).Text("dd HH:mm"));
    std::ranges::sort(found);
    return found;
  };
  const std::string livesFull = "Your lives are full! Come and play now!";
  world.clock.SetUtc(Date(2026, 8, 15, 21, 10).ToUtc().ticks);
  Own(Item::Lives, 3);
  // Two lives are missing at 30 minutes each, and 18 minutes have passed: 60 - 18 = 42 minutes
  // after 21:10 is 21:52.
  User().newSaveHeartTime = ServerTime::Now().AddMinutes(-18).UnixMilliseconds();
  SameAlarm::Start();
  engine::LifeCycle& life = engine::LifeCycle::Current();
  life.SetPaused(true);
  life.SetPaused(false);
  EXPECT_THAT(planned, IsEmpty()) << "nothing rings while somebody plays";
  // Pausing plans the notices and resuming clears them. Besides the one for lives they fall 1, 2,
  // 3, 4, 7 and 14 days ahead, at 20:00.
  life.SetPaused(true);
  EXPECT_THAT(times(""),
              ElementsAre("15 21:52", "16 20:00", "17 20:00", "18 20:00", "19 20:00", "22 20:00", "29 20:00"));
  EXPECT_THAT(times(livesFull), ElementsAre("15 21:52"));
  EXPECT_THAT(times("Play every day to get more rewards!"), SizeIs(2));

  Own(Item::Lives, 5);
  const Date start = Date(2026, 8, 20);
  RewardSources::Current().league = [&] { return RewardSources::League{.start = start}; };
  // Registering replaces the earlier plan, so the notice about lives goes once they are full. The
  // league's start counts as UTC, and its notice follows 18 hours later.
  SameAlarm::RegisterAlarm();
  EXPECT_THAT(times(livesFull), IsEmpty());
  EXPECT_THAT(times("Collect trophies and become the best player in the world!"),
              ElementsAre(start.AddHours(18).ToLocal().Text("dd HH:mm")));
  Root::Data().options.record().notice = false;
  SameAlarm::RegisterAlarm();
  EXPECT_THAT(planned, IsEmpty()) << "notices are off";
}

// ---- spans ----

TEST_F(RewardRulesTest, SpansAreToldNoFinerThanNeeded) {
  using Timers = Utility::TimerManager;
  const auto tell = [](auto pattern, int hours, int minutes) {
    const auto span = engine::TimeSpan::OfMinutes(60 * hours + minutes);
    return span.Text(pattern(span));
  };
  EXPECT_EQ(tell(Timers::GetDefaultTimeFormat, 29, 7), "1d 5h");
  EXPECT_EQ(tell(Timers::GetDefaultTimeFormat, 0, 7), "7m");
  EXPECT_EQ(tell(Timers::GetHeartTimeFormat, 0, 7), "07:00");
  EXPECT_EQ(tell(Timers::GetRewardTimeFormat, 48, 0), "2 Day");
  EXPECT_EQ(tell(Timers::GetRewardTimeFormat, 15, 7), "15h 07m");

  // A second call for the same name adds to the time left: 10 + 30 minutes.
  Timers::AddTimeToTimer("offer", 10, false);
  Timers::AddTimeToTimer("offer", 30, false);
  EXPECT_EQ(Timers::GetTimer("offer")->Span().Text("h'h 'm'm'"), "0h 40m");
  Timers::RemoveTimer("offer");
  EXPECT_FALSE(Timers::GetTimer("offer"));
}

}  // namespace
