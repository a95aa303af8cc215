#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {
struct Picture;
}

namespace platform {

// What one kind of device does for NativeInterface. As it stands here it answers for a device that can do nothing:
// questions get a harmless value, and what is asked of the player is never answered.
class NativeInterfaceBase {
 public:
  using Picture = std::shared_ptr<const engine::Picture>;
  using Texts = std::vector<std::string>;
  template <class... Values>
  using Callback = std::function<void(Values...)>;

  virtual ~NativeInterfaceBase() = default;

  // ---- the program and the device ----

  virtual bool IsMusicPlaying() { return false; }
  virtual std::string GetCurrentLocaleID() { return "KR"; }
  virtual std::string GetBundleVersion();
  virtual int GetBundleVersionCode() { return 0; }
  virtual int GetAndroidAPILevel() { return 0; }
  virtual std::string GetBundleIdentifier();
  virtual std::string VendorIdentifier() { return "empty"; }
  virtual std::string AdvertiserIdentifier() { return "empty"; }
  virtual engine::Vec2 GetContentSize() { return {}; }
  virtual engine::Vec2 GetDeviceSize() { return {}; }
  virtual float GetScreenDPI();
  virtual void SetPreferredMinViewSize(float /*width*/, float /*height*/) {}
  virtual bool HasCamera() { return true; }
  virtual std::string GetWebViewVersion() { return "Unknown"; }

  static constexpr float unknownMemory = 1e9f;
  virtual float GetUsedMemoryByMegabytes() { return unknownMemory; }
  virtual float GetRSSMemoryByMegabytes() { return unknownMemory; }
  virtual float GetTotalMemoryByMegabytes() { return unknownMemory; }
  virtual float GetAvailableMemoryByMegabytes() { return unknownMemory; }

  virtual int HasPermission(const std::string& /*permission*/) { return 0; }
  virtual void GrantPermission(const std::string& /*permission*/, Callback<int> /*callback*/) {}

  virtual bool IsCloudAvailable() { return false; }
  virtual bool SaveUserDataToCloud() { return false; }
  virtual bool LoadUserDataFromCloud() { return false; }

  // ---- pages of other programs ----

  virtual bool CanOpenURL(const std::string& /*url*/) { return true; }
  virtual void OpenURL(const std::string& /*url*/) {}
  virtual void OpenStore(const std::string& /*appid*/) {}
  virtual void OpenReviewPage(const std::string& /*appid*/) {}
  virtual void ShowWebPage(const std::string& url);

  // ---- questions to the player ----

  // Without a text for the negative button there is only one.
  virtual void ShowAlert(const std::string& /*title*/, const std::string& /*message*/,
                         const std::string& /*positiveButton*/, const std::string& /*negativeButton*/,
                         Callback<bool> /*callback*/) {}
  // Each text of `linkTexts` that the message holds opens the address of the same place.
  virtual void ShowAlertWithLinks(const std::string& /*title*/, const std::string& /*message*/,
                                  const std::string& /*positiveButton*/, const Texts& /*linkTexts*/,
                                  const Texts& /*urls*/, Callback<bool> /*callback*/) {}
  virtual void ShowAlertWithNumberInput(const std::string& /*title*/, const std::string& /*message*/,
                                        const std::string& /*positiveButton*/, Callback<int> /*callback*/) {}
  // Year, month and day.
  virtual void ShowDateOfBirthPicker(const std::string& /*title*/, const std::string& /*message*/,
                                     const std::string& /*positiveButton*/, Callback<int, int, int> /*callback*/) {}

  // The callback hears whether the player thought better of it.
  virtual void ShowShare(const std::string& /*title*/, const std::string& /*message*/, const Picture& /*picture*/,
                         Callback<bool> /*callback*/) {}
  virtual void ChoosePhotoAlbum(Callback<Picture> callback) { callback(nullptr); }
  // These give the path of a picture, made or chosen.
  virtual void TakePhoto(int /*width*/, int /*height*/, const std::string& /*fileName*/,
                         Callback<std::string> /*callback*/) {}
  virtual void SelectAlbum(int /*width*/, int /*height*/, const std::string& /*fileName*/,
                           Callback<std::string> /*callback*/) {}
};

}  // namespace platform
using platform::NativeInterfaceBase;
