/*
 * Checks the services that stand before any scene, and the rule that decides whether log lines may
 * be sent. That rule joins the device's country with the stored consent, and StartLogs is called
 * again after each change of country.
 */
#include "platform/GroundFloor.h"

#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"
#include "utilities/ObjectPoolManager.h"

TEST(GroundFloorTest, StandsBeforeTheFirstSceneAndStays) {
  World world;
  GroundFloor::StartServices();
  const Ref<ObjectPoolManager> pools = ObjectPoolManager::Instance();
  EXPECT_EQ(pools->Object().name, "ObjectPoolManager");
  world.LoadScene("first");
  for (int i = 0; i < 3; ++i) world.Step(0.1);
  // Loading a scene must neither destroy the pools nor make a second set.
  EXPECT_EQ(ObjectPoolManager::Instance(), pools);
}

TEST(GroundFloorTest, WhereTheLawAsksNoLineLeavesWithoutConsent) {
  World world;
  engine::Preferences::Open();
  int sent = 0;
  const int number = TSNLogger::OnSendAllowedLog.Add([&](LogLevel, const std::string&) { ++sent; });
  engine::Device::Current().facts.country = "NO";
  GroundFloor::StartLogs();
  TSNLogger::LogWarning("unasked");
  EXPECT_EQ(sent, 1);

  engine::Device::Current().facts.country = "FR";
  GroundFloor::StartLogs();
  // No answer has been given yet, which counts the same as a refusal.
  TSNLogger::LogWarning("unasked");
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, false);
  TSNLogger::LogWarning("refused");
  EXPECT_EQ(sent, 1);
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
  TSNLogger::LogWarning("allowed");
  EXPECT_EQ(sent, 2);
  // The handler holds the local sent by reference, so it must not outlive this test.
  TSNLogger::OnSendAllowedLog.Remove(number);
}
