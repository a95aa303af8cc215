/*
 * Fits quality level, resolution scale and frame rate to the device, and logs shortages of memory
 * at intervals. QualitySettingHandler::Initialize gets its verdict from IsLowRamMemory, which asks
 * for the model before the memory, and writes the result into the current device's settings.
 * LowMemoryHandler::Initialize only hooks OnLowMemory to the device's signal; the time between
 * lines is kept with the current world.
 */
#include "utilities/QualitySettingHandler.h"

#include <fmt/format.h>

#include <algorithm>
#include <initializer_list>
#include <optional>
#include <string_view>

#include "engine/core/World.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "utilities/Define.h"

using engine::Device;
using engine::World;

namespace {

constexpr int LowRamMemorySize = 3072;  // megabytes
constexpr float lowResolutionScale = 0.75f;
constexpr int usualFrameRate = 60, lowFrameRate = 45;
constexpr double secondsBetweenLowMemoryLines = 60;

// A model is meant when all the words of a row occur in its name.
const std::initializer_list<std::initializer_list<std::string_view>> CheckDeviceModels = {
    {"moto", "pure"}, {"vivo", "1906"},    {"y11", "2019"},      {"xiaomi", "m2006c3lc"},
    {"redmi", "9a"},  {"joy", "tab", "2"}, {"alcatel", "9032w"}, {"alcatel", "apollo"}};

// When the last signal counted. It belongs to the world whose clock it was read from.
struct LastLowMemory {
  // Empty until the first signal, which is how OnLowMemory tells that one from the later ones.
  std::optional<double> time;
};

}  // namespace

bool QualitySettingHandler::CheckIsMyDeviceLow() try {
  // The words of the table are in lower case, so the model must be too: "Redmi 9A" is found as
  // "redmi 9a". They may stand anywhere in it and in any order.
  const std::string model = engine::LowerCase(Device::Current().facts.model);
  const auto occurs = [&](std::string_view word) { return model.find(word) != std::string::npos; };
  const bool isLow =
      std::ranges::any_of(CheckDeviceModels, [&](const auto& words) { return std::ranges::all_of(words, occurs); });
  if (isLow) TSNLogger::Log("OnANRSuspendedDeviceFound:" + model);
  return isLow;
}
FAILS_WITH(false)

bool QualitySettingHandler::IsLowRamMemory() {
  // A listed model counts as weak whatever its memory. For others the limit itself still counts:
  // 3072 is low, 3073 is not.
  return Define::IsAndroid && (CheckIsMyDeviceLow() || Device::Current().facts.memoryMegabytes <= LowRamMemorySize);
}

void QualitySettingHandler::Initialize() try {
  const bool isLow = IsLowRamMemory();
  // Other devices keep the quality and scale that their settings already hold; only the frame rate
  // is set for both kinds.
  if (isLow) SetSettingAndDPIFactor(QualitySettingOption::Low, lowResolutionScale);
  Device::Current().settings.frameRate = isLow ? lowFrameRate : usualFrameRate;
}
FAILS_WITH()

void QualitySettingHandler::SetSettingAndDPIFactor(QualitySettingOption option, float targetResolutionScale) try {
  Device& device = Device::Current();
  device.settings.qualityLevel = static_cast<int>(option);
  // A density of 400 with a scale of 0.75 gives 400 * 0.75 / 1000 = 0.3.
  device.settings.resolutionScale = device.facts.density * targetResolutionScale / 1000;
}
FAILS_WITH()

void LowMemoryHandler::Initialize() try {
  Device::Current().lowMemory.Add([] { OnLowMemory(); });
}
FAILS_WITH()

// The first signal only opens the first minute.
void LowMemoryHandler::OnLowMemory() try {
  World& world = World::Current();
  std::optional<double>& last = world.Own<LastLowMemory>().time;
  const double now = world.clock.Real();
  const bool isFirst = !last;
  // Signals that come too early leave `last` alone, so a steady stream cannot put off the next
  // line. Of signals at 0, 30 and 61 seconds only the one at 61 is logged.
  if (!isFirst && now - *last < secondsBetweenLowMemoryLines) return;
  last = now;
  if (!isFirst) TSNLogger::Log(fmt::format("LowMemoryHandler: {}", Device::Current().Memory().used));
}
FAILS_WITH()
