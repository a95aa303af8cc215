/*
 * Checks the calls that reach the device: alerts, device facts, links to the store and the names
 * of stores. The tests replace the device's side with their own facts and functions, so no real
 * alert or link opens. A new World comes first in the tests that touch the device.
 */
#include "platform/NativeInterface.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "platform/ApplicationUtil.h"

namespace {

TEST(NativeInterfaceTest, AlertsAnswerLater) {
  engine::World world;
  std::string answers;
  const auto note = [&](bool isPositive) { answers += isPositive ? "+" : "-"; };
  // Stands in for the player: yes where the alert has a single button, no where it has a second.
  // Only the "Yes" and "No" alert therefore gives "-".
  engine::Alerts::Current().answerer = [](const engine::Alert& alert) { return alert.no.empty(); };
  NativeInterface::ShowAlert("Title", "Text", "OK", note);
  NativeInterface::ShowAlert("Title", "Text", "Yes", "No", note);
  NativeInterface::SystemAlert("", "Text", "OK", "", note);  // reported, and shown all the same
  NativeInterface::ShowAlertWithLinks("Title", "Read the terms", "OK", {"terms"}, {"https://a.example"}, note);
  // No callback may run inside the call that shows the alert; the answers come with later frames,
  // in the order of the calls.
  EXPECT_EQ(answers, "");
  for (int i = 0; i < 6; ++i) world.Step(0.1);
  EXPECT_EQ(answers, "+-++");
}

TEST(NativeInterfaceTest, TellsOfTheDevice) {
  engine::World world;
  engine::DeviceFacts& facts = engine::Device::Current().facts;
  facts.deviceId = "abc";
  EXPECT_EQ(NativeInterface::VendorIdentifier(), "900150983cd24fb0d6963f7d28e17f72");  // which hides the device's own
  EXPECT_GT(NativeInterface::GetTotalMemoryByMegabytes(), NativeInterface::GetUsedMemoryByMegabytes());

  facts.displaySize = {1536, 2048}, facts.density = 320;
  EXPECT_FALSE(NativeInterface::IsTablet() || ApplicationUtil::IsRuntimeGoogleStore());
  // The display is the same as before, so it is the Android level that makes it count as a tablet.
  facts.androidLevel = 33;
  EXPECT_TRUE(NativeInterface::IsTablet() && ApplicationUtil::IsRuntimeGoogleStore());
  facts.displaySize = {1080, 1920}, facts.density = 440;
  EXPECT_FALSE(NativeInterface::IsTablet());
}

TEST(NativeInterfaceTest, OpensTheStore) {
  engine::World world;
  std::string opened;
  engine::Device::Current().openLink = [&](const std::string& address) { return opened = address, true; };
  // A bare "&" would begin a new parameter in the address, so it has to be escaped.
  NativeInterface::OpenStore("com.example.a&b");
  EXPECT_EQ(opened, "market://details?id=com.example.a%26b");
}

TEST(StoreTypeTest, KnowsTheStoresByBothNames) {
  EXPECT_EQ(StoreTypeExtensions::ToLabel(StoreType::AmazonStore), "amazon");
  EXPECT_EQ(StoreTypeExtensions::ToAbbr(StoreType::AmazonStore), "am");
  // Letter case does not matter, and an unknown name gives None.
  EXPECT_EQ(StoreTypeExtensions::FromLabel("ANDROID"), StoreType::GoogleStore);
  EXPECT_EQ(StoreTypeExtensions::FromAbbr("linux"), StoreType::LinuxStandAlone);
  EXPECT_EQ(StoreTypeExtensions::FromLabel("apple"), StoreType::None);
}

}  // namespace
