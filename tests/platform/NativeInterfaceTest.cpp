#include "platform/NativeInterface.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "foundation/Guard.h"

namespace {

TEST(NativeInterfaceTest, AlertsAnswerLater) {
  engine::World world;
  std::string answers;
  const auto note = [&](bool isPositive) { answers += isPositive ? "+" : "-"; };
  engine::Alerts::Current().answerer = [](const engine::Alert& alert) { return alert.no.empty(); };
  EXPECT_EQ(NativeInterface::ShowAlert("Title", "Text", "OK", note), Success);
  EXPECT_EQ(NativeInterface::ShowAlert("Title", "Text", "Yes", "No", note), Success);
  EXPECT_EQ(NativeInterface::SystemAlert("", "Text", "OK", "", note), Success);  // reported, and shown all the same
  EXPECT_EQ(answers, "");
  for (int i = 0; i < 5; ++i) world.Step(0.1);
  EXPECT_EQ(answers, "+-+");
}

TEST(NativeInterfaceTest, TheVendorIdentifierHidesTheDevicesOwn) {
  engine::World world;
  engine::Device::Current().facts.deviceId = "abc";
  EXPECT_EQ(NativeInterface::VendorIdentifier(), "900150983cd24fb0d6963f7d28e17f72");
}

}  // namespace
