/*
 * Checks that the device id decides a player's group only once.
 */
#include "spare/basics/UXTestDataSet.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "platform/Profile.h"

TEST(UXTestDataSetTest, APlayerStaysInTheGroupThatHeWasDealtInto) {
  for (const auto& [half, group] : {std::pair("1", ".MASTER"), std::pair("2", ".UXA")}) {
    // The preferences are opened once for each group, so the first deal outlives the new worlds
    // and later ids cannot change it.
    engine::Preferences::Open();
    for (const char* id : {half, "1", "2"}) {
      engine::World world;
      engine::Device::Current().facts.deviceId = id;
      SetUXTestDataSet();
      EXPECT_EQ(Profile::Prefix(), group);
    }
  }
}
