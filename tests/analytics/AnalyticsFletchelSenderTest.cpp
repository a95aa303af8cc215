/*
 * Lets the sender write to a small local server and reads the HTTP requests that arrive there.
 * Events wait until the server time is known and then leave a few at a time, dated by the
 * corrected clock. The end of a session is the exception and leaves at once. Steps of the world
 * move the game's time, while the servers answer in real time, so the tests wait in loops with a
 * limit.
 */
#include "analytics/AnalyticsFletchelSender.h"

#include <gmock/gmock.h>

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "engine/net/Http.h"
#include "platform/PlatformContext.h"
#include "tests/engine/net/Server.h"
#include "time/ServerTime.h"

using engine::Date;
using testing::EndsWith;
using testing::HasSubstr;
using testing::SizeIs;
using testing::StartsWith;

namespace {

const std::string ok = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";

// A device whose clock is 90 seconds late, and a log that takes a few events.
struct AnalyticsFletchelSenderTest : testing::Test {
  // The device facts and the clock are set before the context starts, since the install date and
  // version in the requests are taken from them.
  AnalyticsFletchelSenderTest() {
    engine::Preferences::Open();
    engine::SetReachability(engine::Reachability::Local);
    engine::DeviceFacts& device = engine::Device::Current().facts;
    device.country = "US";
    device.model = "A B";
    device.version = "1.2";
    device.programId = "com.zandor.garden";
    world.clock.SetUtc(Date(2025, 3, 1, 8, 15, 42).ticks);
    context.Initialize();
    AnalyticsHelper::BindEvents();
    AnalyticsHelper::AddSender(std::make_unique<analytics::AnalyticsFletchelSender>(log.url));
  }
  // Reachability is set for the whole program, so the next test must find it as it was.
  ~AnalyticsFletchelSenderTest() override { engine::SetReachability({}); }

  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) world.Step(0.1);
  }
  // Asks a server that lives only for this call. Frames of a millisecond give its answer time to
  // arrive while the game's clock moves by half a second at most.
  void LearnTheTime() {
    const Date now = Date(world.clock.Utc()).AddSeconds(90.5);
    const Server clock({"HTTP/1.1 200 OK\r\n\r\n{\"now\": " + std::to_string(now.UnixMilliseconds()) + "}"});
    ServerTime::Instance().SwitchToCustomAPI(clock.url);
    for (int frame = 0; frame < 500 && !ServerTime::Instance().IsValidServerTime(); ++frame) world.Step(0.001);
  }

  World world;
  PlatformContext context;
  Server log{std::vector(4, ok)};
};

TEST_F(AnalyticsFletchelSenderTest, WritesEventsDownOnceTheTimeIsKnown) {
  AnalyticsHelper::SetUserProperty("VantorId", "u&7");
  AnalyticsHelper::LogEvent("play", ANALYTICS_TYPE::FLETCHEL, {{"level", 12}, {"mode", "a b"}});
  // The sender writes platform itself, so an event that brings its own is dropped: just one
  // request arrives below.
  AnalyticsHelper::LogEvent("forged", ANALYTICS_TYPE::FLETCHEL, {{"platform", "IOS"}});
  Run(5);
  EXPECT_THAT(log.asked, SizeIs(0));
  LearnTheTime();
  Run(2);
  ASSERT_THAT(log.asked, SizeIs(1));
  const std::string asked = log.asked[0].substr(0, log.asked[0].find("\r\n"));
  // Logged at 08:15:42 and dated 90 seconds later, 08:17:12. The correction reaches back to the
  // moment of logging, not of sending.
  EXPECT_THAT(asked, StartsWith("GET /?event=play&logdate=2025-03-01%2008%3A17%3A12%20GMT&a=garden&b=com.zandor.garden&"
                                "vid="));
  // Two ways of escaping stand side by side: it has plus signs and small hex digits, the other
  // values %20 and capital ones. The text is compared in pieces because the values of vid and
  // log_guid aren't fixed here.
  EXPECT_THAT(asked, HasSubstr("&v=1.2&dv=1.2&o=Linux&d=A%20B&it=2025-03-01+08%3a15%3a42+GMT&iv=1.2&vantor_id=u%267&"
                               "tpc=0&tpa=0&ltv=0&iaa_revenue=0&iaa_reward_revenue=0&iaa_reward_imp=0&af_id=&c=&"
                               "af_siteid=&media_source=&af_keywords=&agreed_ad_targeting=False&agreed_tos=False&"
                               "log_guid="));
  EXPECT_THAT(asked, EndsWith("&platform=LINUX&level=12&mode=a%20b HTTP/1.1"));
}

TEST_F(AnalyticsFletchelSenderTest, TheEndOfASessionLeavesBeforeTheProgramStops) {
  engine::LifeCycle::Current().SetPaused(true);
  // Sleeps instead of stepping, so the request must leave within the pause itself. The server time
  // was never learned, and the event doesn't wait for it.
  for (int wait = 0; wait < 100 && log.asked.empty(); ++wait) usleep(1000);
  ASSERT_THAT(log.asked, SizeIs(1)) << "without another frame";
  EXPECT_THAT(log.asked[0], StartsWith("GET /?event=session&"));
}

TEST_F(AnalyticsFletchelSenderTest, TakesAFewAtATime) {
  LearnTheTime();
  AnalyticsHelper::SetLogCountAtOnce(2);
  for (int i = 0; i < 3; ++i) AnalyticsHelper::LogEvent("many", i);
  // Steps until that many requests have arrived and gives the game time reached. The third must
  // come more than half a second after the second, as only two may leave at once.
  const auto arrivalOf = [this](std::size_t count) {
    for (int frame = 0; frame < 1000 && log.asked.size() < count; ++frame) world.Step(0.01);
    return world.clock.GameSeconds();
  };
  const double second = arrivalOf(2);
  EXPECT_GT(arrivalOf(3), second + 0.5);
}

}  // namespace
