/*
 * Checks the server clock and the countdown timers in a simulated world whose device date is three
 * days ahead of the server's. The fixture sets that date before a test begins, Hear feeds the
 * clock one answer from a small local server, and Run moves the world on in tenths of a second.
 * The timer tests add a store in memory, which they also write to directly to set up countdowns
 * that the manager has not made itself.
 */
#include <gmock/gmock.h>

#include <array>
#include <thread>

#include "config/Configuration.h"
#include "engine/net/Http.h"
#include "tests/HearTime.h"
#include "tests/engine/net/Server.h"
#include "time/ServerTime.h"
#include "time/TimerManager.h"

using engine::Date;

namespace {

class TimeTest : public testing::Test {
 protected:
  TimeTest() {
    engine::SetReachability(engine::Reachability::Local);
    world.clock.SetUtc(deviceNow.ticks);
  }
  ~TimeTest() override { engine::SetReachability({}); }

  // In binary, ten times 0.1 falls just short of 1, so Run(1) makes eleven steps and 1.1 seconds
  // pass. Run(0.1) makes exactly one. Limits in the tests have to leave room for such an extra
  // step.
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) world.Step(0.1);
  }
  // A clock that hears this answer. Seconds have passed then.
  ServerTime& Hear(const std::string& answer) {
    const Server server({"HTTP/1.1 200 OK\r\n\r\n" + answer});
    ServerTime::Instance().SwitchToCustomAPI(server.url);
    // The server is a local and ends with this function, so the request has to be over before the
    // return.
    Run(2);
    return ServerTime::Instance();
  }

  const Date deviceNow{2026, 8, 18, 9}, serverNow{2026, 8, 15, 9};
  World world;
};

TEST_F(TimeTest, GoesByTheServerAndNotByTheDevice) {
  ServerTime& clock = ServerTime::Instance();
  std::vector<ServerTimeState> states;
  clock.onServerTimeStateChangedHandler.Add([&](ServerTimeState state) { states.push_back(state); });
  EXPECT_FALSE(clock.IsValidServerTime());
  // As long as no answer is in, the device's date is used.
  EXPECT_EQ(clock.GetServerTime(), deviceNow);
  Hear(R"({"now": )" + std::to_string(serverNow.UnixMilliseconds()) + R"(, "diff": 3600000})");
  EXPECT_EQ(states.back(), ServerTimeState::Valid);

  const Date before = clock.GetServerTime();
  EXPECT_LT((before - serverNow).TotalSeconds(), 3);
  // Once an answer is in, neither a jump of the device's date nor a stopped time scale may touch
  // the clock. Run(10) makes 101 steps, or 10.1 seconds, which the tolerance of 0.11 just admits.
  world.clock.SetUtc(0);
  world.clock.timeScale = 0;
  Run(10);
  EXPECT_NEAR((clock.GetServerTime() - before).TotalSeconds(), 10, 0.11);
  clock.IsCheater = true;
  // The answer's diff of 3600000 milliseconds is one hour. With IsCheater set, the plain reading
  // is ahead of the one asked with true by just that.
  EXPECT_EQ(clock.GetServerTime() - clock.GetServerTime(true), engine::TimeSpan::OfHours(1));
}

TEST_F(TimeTest, GivesUpAfterFourTriesUntilTheNetworkReturns) {
  ServerTime& clock = ServerTime::Instance();
  int fetches = 0;
  // The comparison yields 0 or 1, so a change to Receiving counts as one fetch and other changes
  // add nothing.
  clock.onServerTimeStateChangedHandler.Add(
      [&](ServerTimeState state) { fetches += state == ServerTimeState::Receiving; });
  Run(60);
  EXPECT_EQ(fetches, 4);
  EXPECT_EQ(clock.State(), ServerTimeState::Invalid);
  // The world has to step without the network before it returns; the return then allows a fifth
  // try.
  engine::SetReachability(engine::Reachability::None);
  Run(1);
  engine::SetReachability(engine::Reachability::Mobile);
  Run(1);
  EXPECT_EQ(fetches, 5);
}

// The service has a port of its own, which not every machine gives away.
TEST_F(TimeTest, ReadsTheNetworksOwnTime) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(123);
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  const int file = socket(AF_INET, SOCK_DGRAM, 0);
  if (bind(file, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0) {
    close(file);
    GTEST_SKIP() << "port 123 is taken or forbidden";
  }
  // recvfrom blocks, so it waits in a thread of its own while this one steps the world. It also
  // overwrites address with the sender's, and the answer goes back there.
  std::thread server([&] {
    std::array<std::uint32_t, 12> packet{};
    socklen_t size = sizeof address;
    const ssize_t asked = recvfrom(file, packet.data(), sizeof packet, 0, reinterpret_cast<sockaddr*>(&address), &size);
    EXPECT_EQ(asked, 48);
    // Words 10 and 11 of the 48 bytes of an NTP packet hold the time of sending: whole seconds
    // since 1900, then a fraction in units of 1/2^32, so 0x80000000 is 0.5.
    packet[10] = htonl(static_cast<std::uint32_t>((serverNow - Date(1900, 1, 1)).TotalSeconds()));
    packet[11] = htonl(0x80000000);  // and half a second
    sendto(file, packet.data(), sizeof packet, 0, reinterpret_cast<const sockaddr*>(&address), size);
  });
  Configuration::Set<std::string>("NetworkTimeHost", "127.0.0.1");
  ServerTime& clock = ServerTime::Instance();
  clock.SwitchToGoogle();
  // Stops at the first frame with a valid time. A further step would move the clock on, and the
  // exact comparison below would fail.
  for (int frame = 0; frame < 50 && !clock.IsValidServerTime(); ++frame) Run(0.1);
  EXPECT_EQ(clock.GetServerTime(), serverNow.AddSeconds(0.5));
  // The thread uses the socket and locals of this function by reference, so it is joined before
  // they go.
  server.join();
  close(file);
}

// ---- timers ----

const TimerType lives(0, "InfiniteHeart");

// Timers lie under the number of their type, so timers[0] belongs to lives. An unknown key gives
// nullopt; reading the map with [] alone would add an empty timer.
struct Store : ITimerDataSource {
  std::optional<Timer> GetTimer(int key) override {
    return timers.contains(key) ? std::optional(timers[key]) : std::nullopt;
  }
  void SaveTimer(int key, Timer timer) override { timers[key] = timer; }
  void ClearTimer(int key) override { timers.erase(key); }
  std::map<int, Timer> timers;
};

class TimerTest : public TimeTest {
 protected:
  TimerTest() { timers.Initialize(store); }
  TimerManager& timers = TimerManager::Instance();
  const std::shared_ptr<Store> store = std::make_shared<Store>();
};

TEST_F(TimerTest, TellsOfEachStep) {
  std::string heard;
  const auto listen = [&](TimerEventType type, const char* letter) {
    return timers.AddListener(lives, type, [&heard, letter](Date, Date) { heard += letter; });
  };
  // A listener that throws must not keep the others from hearing.
  timers.AddListener(lives, TimerEventType::TimerRunning, [](Date, Date) { throw std::runtime_error("deaf"); });
  listen(TimerEventType::TimerAdded, "a");
  const int running = listen(TimerEventType::TimerRunning, "r");
  listen(TimerEventType::TimerEnd, "e");
  // No timer runs yet and nothing may be heard: the expression below has to match the whole text,
  // which begins with a.
  Run(1);
  timers.AddTimerSecond(lives, 2);
  Run(1);
  // The two-second timer still runs here, after 1.1 seconds. From now on no r may come, so the
  // second timer gives just a and e.
  timers.RemoveListener(lives, running);
  Run(9);
  EXPECT_THAT(heard, testing::MatchesRegex("ar+e"));
  timers.AddTimerSecond(lives, 1);
  Run(9);
  EXPECT_THAT(heard, testing::MatchesRegex("ar+eae"));
}

// The clock stands still here, so dates can be compared exactly. Minutes are added to the end of a
// running timer, 1 + 1 = 2, while a date replaces the end, even by an earlier one. A timer that
// ended an hour ago gets its 60 seconds from now and not from its old end. Without a timer, the
// end is now.
TEST_F(TimerTest, ARunningTimerGetsLongerAndAnyOtherBeginsNow) {
  timers.AddTimer(lives, 1);
  timers.AddTimer(lives, 1);
  EXPECT_EQ(timers.GetEndTime(lives), deviceNow.AddMinutes(2));
  timers.AddTimer(lives, deviceNow.AddMinutes(1));
  EXPECT_EQ(timers.GetEndTime(lives), deviceNow.AddMinutes(1));
  store->timers[0] = {deviceNow.AddHours(-2), deviceNow.AddHours(-1)};
  timers.AddTimerSecond(lives, 60);
  EXPECT_EQ(timers.GetEndTime(lives), deviceNow.AddMinutes(1));
  timers.RemoveTimer(lives);
  EXPECT_EQ(timers.GetEndTime(lives), deviceNow);
}

// The device is three days ahead.
TEST_F(TimerTest, WhatWasBoughtOutlastsAWrongDate) {
  store->timers[0] = {serverNow.AddHours(-1), serverNow.AddMinutes(25)};
  // By the device's date this countdown ended almost three days ago. It may not be cleared from
  // the store yet, because by the server's date 25 minutes are left.
  EXPECT_FALSE(timers.IsRunning(lives));
  Hear(R"({"now": )" + std::to_string(serverNow.UnixMilliseconds()) + "}");
  EXPECT_TRUE(timers.IsRunning(lives));
  Run(25 * 60 + 1);
  EXPECT_FALSE(timers.IsRunning(lives));
  EXPECT_TRUE(store->timers.empty());
}

// By how many seconds the device's date is behind, and what was left of an earlier countdown.
class WrongDateTest : public TimerTest, public testing::WithParamInterface<std::pair<double, int>> {};

TEST_P(WrongDateTest, ShortensNothingThatWasGained) {
  const auto [behind, minutesLeft] = GetParam();
  // This is the true date, which the game learns in HearTime. With -259200 and 25 the device is
  // three days ahead, so the old countdown looks finished when the 60 minutes are added; still 85
  // minutes, or 5100 seconds, have to be left.
  const Date now = deviceNow.AddSeconds(behind);
  if (minutesLeft > 0) store->timers[0] = {now.AddHours(-1), now.AddMinutes(minutesLeft)};
  timers.AddTimer(lives, 30);
  timers.AddTimer(lives, 30);
  EXPECT_TRUE(timers.IsRunning(lives));
  HearTime(world, now.ToLocal());
  EXPECT_TRUE(timers.IsRunning(lives));
  EXPECT_NEAR(timers.TimeLeft(lives).TotalSeconds(), (60 + minutesLeft) * 60, 5);
}
INSTANTIATE_TEST_SUITE_P(, WrongDateTest,
                         testing::Values(std::pair(-259200.0, 0), std::pair(-259200.0, 25), std::pair(-2.0, 0),
                                         std::pair(600.0, 25), std::pair(259200.0, 0), std::pair(259200.0, 25)));

// Each answer of the server may be a second or two behind the last one.
TEST_F(TimerTest, AClockThatIsSetBackForgetsNothing) {
  Hear(R"({"now": )" + std::to_string(serverNow.UnixMilliseconds()) + "}");
  const TimerType event{1, "event"};
  timers.AddTimer(lives, 60);
  // Added minutes are owed in full, whereas a date given as the end stays put when the clock goes
  // back by nine seconds.
  timers.AddTimer(event, serverNow.AddHours(1));
  Hear(R"({"now": )" + std::to_string(serverNow.AddSeconds(-9).UnixMilliseconds()) + "}");
  EXPECT_TRUE(timers.IsRunning(lives));
  EXPECT_NEAR(timers.TimeLeft(lives).TotalSeconds(), 3600, 10);
  EXPECT_EQ(timers.GetEndTime(event), serverNow.AddHours(1)) << "it ends for everybody at once";
  // A start 300 days ahead counts as begun at the first question. The 30 minutes then run out
  // within the 31 that follow.
  store->timers[0] = {serverNow.AddDays(300), serverNow.AddDays(300).AddMinutes(30)};
  EXPECT_TRUE(timers.IsRunning(lives));
  Run(31 * 60);
  EXPECT_FALSE(timers.IsRunning(lives)) << "it began then, and not anew with each question";
}

}  // namespace
