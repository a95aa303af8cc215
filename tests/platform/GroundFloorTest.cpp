#include "platform/GroundFloor.h"

#include <gtest/gtest.h>

#include "foundation/TSNLogger.h"
#include "utilities/ObjectPoolManager.h"

TEST(GroundFloorTest, StandsBeforeTheFirstSceneAndStays) {
  World world;
  GroundFloor::StartServices();
  const Ref<ObjectPoolManager> pools = ObjectPoolManager::Instance();
  EXPECT_EQ(pools->Object().name, "ObjectPoolManager");
  world.LoadScene("first");
  for (int i = 0; i < 3; ++i) world.Step(0.1);
  EXPECT_EQ(ObjectPoolManager::Instance(), pools);
}

TEST(GroundFloorTest, NoLineLeavesWithoutConsent) {
  int sent = 0;
  const int number = TSNLogger::OnSendAllowedLog.Add([&](LogLevel, const std::string&) { ++sent; });
  GroundFloor::StartLogs();
  TSNLogger::LogWarning("unasked");
  GroundFloor::mayLogsLeave = [] { return false; };
  TSNLogger::LogWarning("refused");
  GroundFloor::mayLogsLeave = [] { return true; };
  TSNLogger::LogWarning("allowed");
  EXPECT_EQ(sent, 1);
  TSNLogger::OnSendAllowedLog.Remove(number);
  GroundFloor::mayLogsLeave = {};
}
