#include "platform/NativeInterface.h"

#include <fmt/format.h>

#include "engine/data/Codecs.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "foundation/Assertion.h"
#include "foundation/Guard.h"

using engine::Alerts;
using engine::Device;

namespace platform {

std::string NativeInterface::GetCurrentLocaleID() { return Device::Current().facts.country; }
std::string NativeInterface::GetBundleVersion() { return Device::Current().facts.version; }
int NativeInterface::GetBundleVersionCode() { return Device::Current().facts.versionCode; }
std::string NativeInterface::GetBundleIdentifier() { return Device::Current().facts.programId; }

std::string NativeInterface::VendorIdentifier() try { return engine::HexText(engine::Md5(Device::Current().Id())); }
FAILS_WITH({})

// An alert with a gap in it is reported and shown all the same.
static void Require(std::string_view operation, std::string_view name, std::string_view text) {
  Assertion::Check(!text.empty(), fmt::format("NativeInterface.{} {} instance is null or empty", operation, name));
}

static void Show(std::string_view title, std::string_view message, std::string_view yes, std::string_view no,
                 NativeInterface::Answer callback) {
  Alerts::Current().Show(
      {.title = std::string(title), .message = std::string(message), .yes = std::string(yes), .no = std::string(no)},
      std::move(callback));
}

int NativeInterface::ShowAlert(std::string_view title, std::string_view message, std::string_view positiveButton,
                               Answer callback) {
  return ShowAlert(title, message, positiveButton, {}, std::move(callback));
}

int NativeInterface::ShowAlert(std::string_view title, std::string_view message, std::string_view positiveButton,
                               std::string_view negativeButton, Answer callback) try {
  Require("ShowAlert", "title", title);
  Require("ShowAlert", "message", message);
  Show(title, message, positiveButton, negativeButton, std::move(callback));
  return Success;
}
FAILS_WITH(Fail)

int NativeInterface::SystemAlert(std::string_view title, std::string_view message, std::string_view positiveButton,
                                 std::string_view negativeButton, Answer callback) try {
  Require("SystemAlert", "title", title);
  Require("SystemAlert", "positiveButton", positiveButton);
  Show(title, message, positiveButton, negativeButton, std::move(callback));
  return Success;
}
FAILS_WITH(Fail)

}  // namespace platform
