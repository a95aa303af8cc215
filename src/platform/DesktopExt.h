#pragma once

#include "platform/NativeInterfaceBase.h"

namespace platform {

// A desktop, or a phone that the host layer knows: whatever engine::Device and engine::Alerts can tell and do.
class DesktopExt final : public NativeInterfaceBase {
 public:
  std::string GetCurrentLocaleID() override;
  int GetBundleVersionCode() override;
  int GetAndroidAPILevel() override;
  // 32 digits that hide the device's own id.
  std::string VendorIdentifier() override;
  engine::Vec2 GetContentSize() override;
  engine::Vec2 GetDeviceSize() override;

  float GetUsedMemoryByMegabytes() override { return GetRSSMemoryByMegabytes(); }
  float GetRSSMemoryByMegabytes() override;
  float GetTotalMemoryByMegabytes() override;
  float GetAvailableMemoryByMegabytes() override;

  bool CanOpenURL(const std::string& url) override;
  void OpenURL(const std::string& url) override;
  void OpenStore(const std::string& appid) override;
  void OpenReviewPage(const std::string& appid) override { OpenStore(appid); }

  void ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                 const std::string& negativeButton, Callback<bool> callback) override;
  void ShowAlertWithLinks(const std::string& title, const std::string& message, const std::string& positiveButton,
                          const Texts& linkTexts, const Texts& urls, Callback<bool> callback) override;
};

}  // namespace platform
