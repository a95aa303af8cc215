/*
 * Checks what the profile keeps of a player across starts, days and levels of rights. The fixture
 * opens the preferences once and then builds a world; Start replaces that world but leaves the
 * preferences as they are, so whatever a test still finds after Start has come through them. The
 * time is carried over in the fixture, because a new world brings a new clock. Tests therefore
 * move time with Play when a later Start or comparison depends on it.
 */
#include "platform/Profile.h"

#include <gtest/gtest.h>

#include <memory>

#include "config/Configuration.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "tests/engine/net/Server.h"

using engine::Date;
using engine::Preferences;

namespace {

struct ProfileTest : testing::Test {
  ProfileTest() {
    Preferences::Open();
    Start("1.2.0");
  }
  // The program is started again, as this version.
  void Start(const std::string& version) {
    // The old world goes before the new one is built. A plain assignment would build the second
    // while the first still stands.
    world.reset();
    world = std::make_unique<World>();
    engine::Device::Current().facts.version = version;
    world->clock.SetUtc(now.ticks);
  }
  void Play(double seconds) {
    world->Step(seconds);
    // Start sets the new clock from this, so a restart continues at the moment where play stopped.
    now = Date::UtcNow();
  }

  // Ten minutes before midnight, so a test reaches the next day with a few minutes of play.
  Date now{2026, 3, 5, 23, 50};
  std::unique_ptr<World> world;
};

TEST_F(ProfileTest, TakesOnlyHarmlessLevels) {
  struct Case {
    int asked, kept;
  };
  // When nothing permitted is left the level falls back to 1024, and a negative number is refused
  // as a whole. From 0x7FFF'FFFF the four bits of 0x0F00'0000 are taken away, which gives
  // 0x70FF'FFFF.
  for (const auto [asked, kept] : {Case{0, 1024},
                                   {-5, 1024},
                                   {Profile::DUMMY_IAP | Profile::ENABLE_CHEAT, 1024},
                                   {0x7FFF'FFFF, 0x70FF'FFFF},
                                   {Profile::IAP_WHALE, Profile::IAP_WHALE}}) {
    Profile::SetUserLv(asked);
    EXPECT_EQ(Profile::UserLv(), kept) << asked;
  }
  Profile::SetUserLv(0x7FFF'FFFF);
  EXPECT_TRUE(Profile::IsSuperUser() && Profile::IsEchoInput() && Profile::IsIapWhale());
  EXPECT_FALSE(Profile::IsDummyIAP() || Profile::IsAdTest() || Profile::IsEnableCheat());
  EXPECT_TRUE(TSNLogger::EnableLocalLog());
  Profile::SetUserLv(1024);
  EXPECT_EQ(Profile::ToString(),
            "SU(False) LL(False) LR(False) EC(False) AT(False) DI(False) DA(False) EI(False) IW(False) FQ(1)");
}

TEST_F(ProfileTest, TellsAnUpdateOnce) {
  // No frame runs between Init and the checks, so Init must have done this part of its work when
  // it returns.
  Profile::Init().Forget();
  Profile::SetPrefix(".A");
  EXPECT_EQ(Profile::InstallPrefix(), ".A");
  EXPECT_FALSE(Profile::IsVersionChanged());
  const std::string uuid = Profile::UUID();

  Start("1.3.0");
  std::string change;
  // The listener has to be in place before Init, which does the telling. Both versions are joined
  // without a gap: "1.2.0" and "1.3.0" give "1.2.01.3.0".
  Profile::OnAppVersionChanged().Add([&](const std::string& from, const std::string& to) { change = from + to; });
  Profile::Init().Forget();
  EXPECT_EQ(change, "1.2.01.3.0");
  EXPECT_TRUE(Profile::IsVersionChanged());
  EXPECT_EQ(Profile::InstallVersion(), "1.2.0");
  // The first prefix belongs to the installation, so a later one does not replace it.
  Profile::SetPrefix(".B");
  EXPECT_EQ(Profile::InstallPrefix(), ".A");
  EXPECT_EQ(Profile::UUID(), uuid);

  Start("1.3.0");
  EXPECT_FALSE(Profile::IsVersionChanged());
}

TEST_F(ProfileTest, AsksForTheCountry) {
  engine::SetReachability(engine::Reachability::Local);
  const auto ask = [&](const std::string& reply) {
    // A new server with one prepared reply stands behind each question. The loop gives up after
    // 1000 frames of 0.01 s, so a lost reply fails the check instead of hanging the test.
    const Server server({"HTTP/1.1 200 OK\r\n\r\n" + reply});
    Configuration::Set("CountryServiceUrl", server.url);
    Task<> question = Profile::GetUserCountry();
    Profile::GetUserCountry().Forget();  // while one is under way, the server hears no other
    for (int frame = 0; frame < 1000 && !question.IsDone(); ++frame) world->Step(0.01);
    return Profile::UserCountry();
  };
  EXPECT_EQ(ask("{}"), "ZZ");
  EXPECT_EQ(ask(R"({"country": "DE"})"), "DE");
  // The order matters here: an unreadable reply keeps the "DE" of the question before, while a
  // readable one without a country resets it to "ZZ".
  EXPECT_EQ(ask("<html>"), "DE");
  EXPECT_EQ(ask(R"({"country": ""})"), "ZZ");
  engine::SetReachability({});
}

TEST_F(ProfileTest, KeepsTheTimeOfTheInstallation) {
  EXPECT_EQ(Profile::InstallTimeStr(), "2026-03-05+23%3a50%3a00+GMT");
  Play(20 * 60);
  EXPECT_EQ(Profile::InstallTimeStr(), "2026-03-05+23%3a50%3a00+GMT");
  // Twenty minutes after 23:50 it is 00:10, and the date has changed once. Days are counted by
  // date, not by 24 hours.
  EXPECT_EQ(Profile::DaysAfterInstall(), 1);
  // A stored text that is no date is replaced by the present time, here 00:10.
  Preferences::SetText("InstallTime", "yesterday");
  EXPECT_EQ(Profile::InstallTime().ToUtc(), now);
}

TEST_F(ProfileTest, CountsSessions) {
  Profile::UpdateSessionStartTime();
  Play(10);
  EXPECT_FLOAT_EQ(Profile::DailySessionTime(), 10);
  Play(5);
  EXPECT_FLOAT_EQ(Profile::DailySessionTime(), 15);
  Profile::SetDailySessionCount(Profile::DailySessionCount() + 1);
  // Stores the 15 seconds played so far. The 900 that follow are not stored this way, so after the
  // restart the sum is 15 + 5 = 20.
  Profile::SetAccumSessionTime(Profile::AccumSessionTime());
  Play(15 * 60);  // past midnight
  EXPECT_FLOAT_EQ(Profile::DailySessionTime(), 915);
  // Midnight resets the count of sessions, but the running session keeps its full 915 seconds.
  EXPECT_EQ(Profile::DailySessionCount(), 0);

  Start("1.2.0");
  Profile::UpdateSessionStartTime();
  Play(5);
  EXPECT_FLOAT_EQ(Profile::DailySessionTime(), 920);
  EXPECT_FLOAT_EQ(Profile::AccumSessionTime(), 20);
}

TEST_F(ProfileTest, ForgetsOldFrameRates) {
  EXPECT_EQ(Profile::FPS(), 1e9f);
  // A mean of all 200 values would be (80 + 7200) / 200 = 36.4. To get 60, the first 80 must no
  // longer weigh.
  for (int i = 0; i < 200; ++i) Profile::UpdateFPSHistory(i < 80 ? 1 : 60);
  EXPECT_EQ(Profile::FPS(), 60);
}

}  // namespace
