/*
 * Plays two runs, each in a world of its own, over one set of preferences, and compares the names
 * of the events they log.
 */
#include "spare/logs/Skan.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "platform/Profile.h"
#include "tests/analytics/EventLog.h"

// What a run of so many minutes tells, on the day of the installation.
static std::vector<std::string> Told(int minutes) {
  World world;
  engine::Device::Current().facts.country = "US";
  world.clock.SetUtc(engine::Date(2026, 1, 7, 12).ticks);
  Profile::InstallTime();
  EventLog log(ANALYTICS_TYPE::APPSFLYER);
  analytics::Skan::Begin();
  for (const double seconds : {1.0, minutes * 60.0, 1.0}) world.Step(seconds);
  std::vector<std::string> names;
  for (const std::string& line : log.Take()) names.push_back(line.substr(0, line.find(' ')));
  return names;
}

TEST(SkanTest, CountsFromNothingAndGoesOnInTheNextRun) {
  engine::Preferences::Open();
  EXPECT_EQ(Told(2), (std::vector<std::string>{"AEO_SKAN_0", "AEO_SKAN_1", "AEO_SKAN_2"}));
  // The minutes add up across the runs, 2 + 3 = 5, and names told in the first run are not told
  // again.
  EXPECT_EQ(Told(3), (std::vector<std::string>{"AEO_SKAN_3"})) << "nobody kept the time of the run before";
}
