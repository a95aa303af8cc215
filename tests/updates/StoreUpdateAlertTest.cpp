/*
 * Plays the start of a game whose server announces an update. The alert's answerer and the
 * device's link opener are replaced, so that questions go into one text and visits to the store
 * into a counter. Start passes the update through the town's server and the remote config before
 * it shows the alert.
 */
#include "updates/StoreUpdateAlert.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "remote/TSBSRemoteConfig.h"
#include "tests/town/TownGame.h"

namespace {

class StoreUpdateAlertTest : public TownGame {
 protected:
  StoreUpdateAlertTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    engine::Device::Current().facts.version = "2608.1.0";
    engine::Device::Current().openLink = [this](const std::string&) { return ++visits, true; };
    engine::Alerts::Current().answerer = [this](const engine::Alert& alert) {
      return asked += alert.title + "/" + alert.no + ";", answer;
    };
  }
  // The opener holds this fixture's address, so it must go with the fixture.
  ~StoreUpdateAlertTest() override { engine::Device::Current().openLink = nullptr; }
  // What the player is asked at a start. False while that goes on.
  bool Start(const std::string& update) {
    town.Tell("values", "StoreUpdate", update);
    // A day ahead, past the half day in which the config does not ask the server again.
    world.clock.SetUtc(engine::Date::UtcNow().AddDays(1).ticks);
    Finish(TSBSRemoteConfig::GetInstance().FetchAndActivateAsync());
    asked.clear();
    const Task<> alert = ShowStoreUpdateAlert();
    Run(5);
    return alert.IsDone();
  }

  std::string asked;
  bool answer = false;
  int visits = 0;
};

TEST_F(StoreUpdateAlertTest, AnUpdateThatWasPutOffIsNotOfferedAgain) {
  const std::string first = R"({"version":"2700.0.0","isOptionalUpdate":true})";
  EXPECT_TRUE(Start(first));
  EXPECT_EQ(asked, "Update Available!/Later;");
  // The no to the first offer was remembered with its version, so 2700.0.0 is silent now while
  // 2700.0.1 asks again.
  EXPECT_TRUE(Start(first));
  EXPECT_EQ(asked, "");
  EXPECT_EQ(visits, 0);
  answer = true;
  EXPECT_TRUE(Start(R"({"version":"2700.0.1","isOptionalUpdate":true,"title":"New levels"})"));
  EXPECT_EQ(asked, "New levels/Later;");
  EXPECT_EQ(visits, 1);
}

TEST_F(StoreUpdateAlertTest, AnUpdateThatMustBeComesBackASecondAfterEachVisit) {
  answer = true;
  // Without isOptionalUpdate the update is a must: the alert has no text for no, and yes does not
  // end it.
  EXPECT_FALSE(Start(R"({"version":"2700.0.0"})"));
  EXPECT_EQ(visits, 5);
  // These 19 characters are the first question alone; the rest repeats it.
  EXPECT_EQ(asked.substr(0, 19), "Update Available!/;");
}

}  // namespace
