#pragma once

#include <functional>
#include <string>

#include "platform/NativeInterfaceBase.h"

namespace platform {

// What the game asks of the machine that it runs on. It never throws, and a gap in what it is given is reported and
// handed on all the same. Whatever takes the player out of the game is a way back that counts for no return to it (see
// Platform::SetRecoverPoint). Answers come through the callback, in a later frame.
class NativeInterface {
 public:
  // Who does all this on another machine than a desktop. Before the first scene.
  static void SetExtension(std::unique_ptr<NativeInterfaceBase> extension);

  // ---- the program and the device ----

  // Whether another program plays music.
  static bool IsMusicPlaying();
  static std::string GetCurrentLocaleID();  // the country: "NO"
  static std::string GetBundleVersion();
  static int GetBundleVersionCode();
  static std::string GetBundleIdentifier();
  // 0 on anything but an Android phone.
  static int GetAndroidAPILevel();
  // The device's own id, the same after every restart, in 32 digits.
  static std::string VendorIdentifier();

  static engine::Vec2 GetContentSize();  // pixels
  static engine::Vec2 GetDeviceSize();
  static void SetPreferredMinViewSize(float width, float height);
  static float GetScreenDPI();
  // A phone of six inches or more.
  static bool IsTablet();
  static bool HasCamera();
  static std::string GetWebViewVersion();

  static float GetUsedMemoryByMegabytes();
  static float GetRSSMemoryByMegabytes();
  static float GetTotalMemoryByMegabytes();
  static float GetAvailableMemoryByMegabytes();

  static int HasPermission(const std::string& permission);
  static void GrantPermission(const std::string& permission, std::function<void(int)> callback);
  static bool IsCloudAvailable();

  // ---- pages of other programs ----

  static bool CanOpenURL(const std::string& url);
  static void OpenURL(const std::string& url);
  static void OpenStore(const std::string& appid);
  static void OpenReviewPage(const std::string& appid);
  static void ShowWebPage(const std::string& url);

  // ---- questions to the player ----

  using Answer = std::function<void(bool isPositive)>;
  static void ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                        Answer callback);
  static void ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                        const std::string& negativeButton, Answer callback);
  // Without a text for the negative button there is only one.
  static void SystemAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                          const std::string& negativeButton, Answer callback);
  // Each text of `linkTexts` that the message holds opens the address of the same place.
  static void ShowAlertWithLinks(const std::string& title, const std::string& message,
                                 const std::string& positiveButton, const std::vector<std::string>& linkTexts,
                                 const std::vector<std::string>& urls, Answer callback);
  static void ShowAlertWithNumberInput(const std::string& title, const std::string& message,
                                       const std::string& positiveButton, std::function<void(int)> callback);
  static void ShowDateOfBirthPicker(const std::string& title, const std::string& message,
                                    const std::string& positiveButton,
                                    std::function<void(int year, int month, int day)> callback);

  using Picture = NativeInterfaceBase::Picture;
  static void ShowShare(const std::string& title, const std::string& message,
                        std::function<void(bool isCanceled)> callback = {}, const Picture& picture = {});
  static void ChoosePhotoAlbum(std::function<void(Picture)> callback);
  static void SelectAlbum(int width, int height, const std::string& fileName,
                          std::function<void(std::string path)> callback);
};

}  // namespace platform
using platform::NativeInterface;
