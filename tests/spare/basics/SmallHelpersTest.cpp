/*
 * Checks small helpers one by one: number ranges, a guard that runs an action at the end of its
 * scope, a group number drawn from the device id, and the scene's main camera.
 */
#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "spare/basics/CameraManager.h"
#include "spare/basics/DisposeGuard.h"
#include "spare/basics/Numbers.h"
#include "spare/basics/UserUniqueIndex.h"

using namespace utility;

namespace {

TEST(NumbersTest, Ranges) {
  EXPECT_EQ(Clamp(9, 0, 6), 6);
  // With reversed bounds the first is compared first: 3 is below 5 and gives 5, while 7 is not,
  // but is above 1 and gives 1.
  EXPECT_EQ(Clamp(3, 5, 1), 5);
  EXPECT_EQ(Clamp(7, 5, 1), 1);
  EXPECT_TRUE(IsIn(6, 0, 6));
  EXPECT_TRUE(Approximately(1, 1.0000001f));
  EXPECT_FALSE(Approximately(1, 1.00001f));
  EXPECT_TRUE(Approximately(0, 0));
}

TEST(DisposeGuard, EndsHoweverItsScopeIsLeft) {
  std::string steps;
  try {
    const DisposeGuard guard([&] { steps += "start "; }, [&] { steps += "end"; });
    throw std::runtime_error("out");
  } catch (const std::runtime_error&) {
  }
  EXPECT_EQ(steps, "start end");
  // The guard must swallow this, because an exception leaving a destructor normally ends the
  // program.
  EXPECT_NO_THROW(DisposeGuard([] { throw std::runtime_error("at the end"); }));
}

TEST(UserUniqueIndexTest, ADeviceStaysInItsGroup) {
  World world;
  engine::Device::Current().facts.deviceId = "abc";
  const int first = UserUniqueIndex::GetUniqueIndex(100);
  EXPECT_TRUE(IsIn(first, 0, 99));
  // With 0 groups the number comes back undivided, so its remainder by 100 is the group found
  // above.
  EXPECT_EQ(UserUniqueIndex::GetUniqueIndex(0) % 100, first);
  EXPECT_EQ(UserUniqueIndex::HashedVid().size(), 16u);
}

TEST(CameraManagerTest, KnowsTheScenesOwn) {
  World world;
  EXPECT_FALSE(CameraManager::MainCamera());
  const auto& camera = world.Make("camera").Add<engine::Camera>();
  EXPECT_EQ(&*CameraManager::MainCamera(), &camera);
}

}  // namespace
