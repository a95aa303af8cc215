#include "reminders/SameAlarm.h"

#include <gmock/gmock.h>

#include "engine/device/LifeCycle.h"
#include "engine/services/Services.h"
#include "engine/services/StandIns.h"
#include "session/RewardSources.h"
#include "tests/rewards/PlayerTest.h"
#include "wallet/Items.h"

namespace {

using engine::Date;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

using SameAlarmTest = PlayerTest;

TEST_F(SameAlarmTest, NoticesCallThePlayerBack) {
  const auto& planned = static_cast<engine::ReminderStandIn&>(*engine::Services::Current().reminders).planned;
  // An empty message takes every reminder. The text starts with the day, so sorting it also sorts
  // by time within the month.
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
  // Two of five lives are missing and the next one has been growing for 18 minutes. At 30 minutes
  // a life that leaves 60 - 18 = 42, so from 21:10 they are full at 21:52.
  User().newSaveHeartTime = ServerTime::Now().AddMinutes(-18).UnixMilliseconds();
  SameAlarm::Start();
  engine::LifeCycle& life = engine::LifeCycle::Current();
  life.SetPaused(true);
  life.SetPaused(false);
  EXPECT_THAT(planned, IsEmpty()) << "nothing rings while somebody plays";
  life.SetPaused(true);
  // It is past 20:00 on the 15th, so the evening notices begin on the 16th.
  EXPECT_THAT(times(""),
              ElementsAre("15 21:52", "16 20:00", "17 20:00", "18 20:00", "19 20:00", "22 20:00", "29 20:00"));
  EXPECT_THAT(times(livesFull), ElementsAre("15 21:52"));
  EXPECT_THAT(times("Play every day to get more rewards!"), SizeIs(2));

  // With all lives there is nothing to wait for, and planning anew must drop the old notice.
  Own(Item::Lives, 5);
  const Date start = Date(2026, 8, 20);
  RewardSources::Current().league = [&] { return RewardSources::League{.start = start}; };
  SameAlarm::RegisterAlarm();
  EXPECT_THAT(times(livesFull), IsEmpty());
  EXPECT_THAT(times("Collect trophies and become the best player in the world!"),
              ElementsAre(start.AddHours(18).ToLocal().Text("dd HH:mm")));
  Root::Data().options.record().notice = false;
  SameAlarm::RegisterAlarm();
  EXPECT_THAT(planned, IsEmpty()) << "notices are off";
}

}  // namespace
