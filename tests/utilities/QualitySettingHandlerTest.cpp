/*
 * Checks how the game spares weak devices and how it notes low memory. The first test sets the
 * device's facts, runs the handler and reads the settings it chose. The second raises the device's
 * low memory signal by hand and counts the lines that reach the log.
 */
#include "utilities/QualitySettingHandler.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"

using engine::Device;

namespace {

TEST(QualitySettingHandlerTest, WeakDevicesAreSpared) {
  struct Case {
    const char* model;
    int megabytes;
    bool isLow;
  };
  // A listed model is low whatever its memory. For others memory decides, and the limit belongs to
  // the low side: 3072 is low, 3073 is not.
  for (const Case& one : {Case{"Motorola MOTO G Pure", 8192, true},
                          {"Xiaomi Redmi 9AT", 8192, true},
                          {"Vivo 2019", 8192, false},
                          {"Unlisted", 4096, false},
                          {"Unlisted", 3073, false},
                          {"Unlisted", 3072, true}}) {
    World world;
    Device& device = Device::Current();
    device.facts.model = one.model;
    device.facts.memoryMegabytes = one.megabytes;
    device.facts.density = 400;
    QualitySettingHandler::Initialize();
    EXPECT_EQ(device.settings.frameRate, one.isLow ? 45 : 60) << one.model;
    EXPECT_EQ(device.settings.qualityLevel, one.isLow ? 1 : 0) << one.model;
    EXPECT_FLOAT_EQ(device.settings.resolutionScale, one.isLow ? 0.3f : 1) << one.model;
  }
}

TEST(QualitySettingHandlerTest, LowMemoryIsNotedOnceAMinute) {
  World world;
  TSNLogger::SetEnableLocalLog(true);
  int lines = 0;
  const int listener = engine::Log::AddListener(
      [&](const engine::Log::Line& line) { lines += line.text.find("LowMemoryHandler: ") != std::string_view::npos; });
  LowMemoryHandler::Initialize();
  std::string noted;
  // Signals come at 0, 59, 60, 90 and 121 s. The first minute after Initialize passes without a
  // note; 60 is noted, 90 is too soon, and 121 is noted again.
  for (const double secondsLater : {0.0, 59.0, 1.0, 30.0, 31.0}) {
    world.Step(secondsLater);
    Device::Current().lowMemory();
    noted += std::to_string(lines) + " ";
  }
  // The listener writes to a local variable, so it must go before the test ends.
  engine::Log::RemoveListener(listener);
  EXPECT_EQ(noted, "0 0 1 1 2 ");
}

}  // namespace
