#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace platform {

// What the game asks of the machine that it runs on. It never throws: a request answers whether it was made, and its
// outcome comes through the callback, in a later frame.
class NativeInterface {
 public:
  // Whether another program plays music.
  static bool IsMusicPlaying() { return false; }
  static std::string GetCurrentLocaleID();  // the country: "NO"
  static std::string GetBundleVersion();
  static int GetBundleVersionCode();
  static std::string GetBundleIdentifier();
  // 0 on anything but an Android phone.
  static int GetAndroidAPILevel() { return 0; }
  // The device's own id, the same after every restart, in 32 digits.
  static std::string VendorIdentifier();

  using Answer = std::function<void(bool isPositive)>;
  static int ShowAlert(std::string_view title, std::string_view message, std::string_view positiveButton,
                       Answer callback);
  static int ShowAlert(std::string_view title, std::string_view message, std::string_view positiveButton,
                       std::string_view negativeButton, Answer callback);
  // Without a text for the negative button there is only one.
  static int SystemAlert(std::string_view title, std::string_view message, std::string_view positiveButton,
                         std::string_view negativeButton, Answer callback);
};

}  // namespace platform

using platform::NativeInterface;
