#pragma once

#include "platform/NativeInterfaceBase.h"
#include "spare/android/NativeInterfaceManager.h"

namespace platform {

// An Android phone, for NativeInterface. It asks the maker's plug-in, whose class is "com.zandor.vadiraziv.vadiraziv",
// and the system itself. What Java throws, it throws on.
class AndroidExt final : public NativeInterfaceBase {
 public:
  explicit AndroidExt(std::shared_ptr<JavaBridge> java) : java_(std::move(java)) {}

  // ---- the program and the device ----

  std::string GetCurrentLocaleID() override;  // the language where the phone names no country
  int GetBundleVersionCode() override { return Ask<int>("GetBundleVersionCode"); }
  int GetAndroidAPILevel() override;
  // 32 digits that hide the device's id.
  std::string VendorIdentifier() override;
  // The one that the player can reset; "empty" without a store that knows it, or when he has switched it off.
  std::string AdvertiserIdentifier() override;
  // The first that was known, or one made at random: kept for as long as the preferences are.
  std::string StaticAdvertiserIdentifier();
  static bool IsValidAdvertisingId(const std::string& advertisingID);
  engine::Vec2 GetContentSize() override;
  engine::Vec2 GetDeviceSize() override;
  bool HasCamera() override;
  bool HasSystemFeature(const std::string& feature);
  std::string GetWebViewVersion() override;
  int GetMediaVolume() { return Ask<int>("GetMediaVolume"); }
  void SetMediaVolume(int volume) { Call("SetMediaVolume", volume); }

  float GetUsedMemoryByMegabytes() override { return Megabytes("getPSS"); }
  float GetRSSMemoryByMegabytes() override { return Megabytes("getRSS"); }
  float GetTotalMemoryByMegabytes() override { return Megabytes("getTotalMemoryByMegabytes"); }
  float GetAvailableMemoryByMegabytes() override { return Megabytes("getAvailableMemoryByMegabytes"); }

  // 2: granted; 1: not yet, and worth a question.
  int HasPermission(const std::string& permission) override { return Ask<int>("HasPermission", permission); }
  void GrantPermission(const std::string& permission, Callback<int> callback) override;

  // ---- pages of other programs ----

  bool CanOpenURL(const std::string& url) override { return Ask<bool>("CanOpenURL", url); }
  void OpenURL(const std::string& url) override { Call("OpenURL", url); }
  void OpenStore(const std::string& appid) override;
  void OpenReviewPage(const std::string& appid) override { OpenStore(appid); }
  void ShowWebPage(const std::string& url) override { OpenURL(url); }
  void MakePlusOneButton(const std::string& url, int annotation, int size, int x, int y) {
    Call("makePlusOneButton", url, annotation, size, x, y);
  }
  void RemovePlusOneButton() { Call("removePlusOneButton"); }

  // ---- questions to the player ----

  // An alert, a number and a birthday each wait for their answer before another of the same kind can be asked for. A
  // new share, album or permission takes the place of one that waits, whose caller then hears nothing.
  void ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                 const std::string& negativeButton, Callback<bool> callback) override;
  void ShowAlertWithLinks(const std::string& title, const std::string& message, const std::string& positiveButton,
                          const Texts& linkTexts, const Texts& urls, Callback<bool> callback) override;
  void ShowAlertWithNumberInput(const std::string& title, const std::string& message, const std::string& positiveButton,
                                Callback<int> callback) override;
  void ShowDateOfBirthPicker(const std::string& title, const std::string& message, const std::string& positiveButton,
                             Callback<int, int, int> callback) override;
  // A picture goes along once the player has permitted it, for which he is asked at the first time.
  void ShowShare(const std::string& title, const std::string& message, const Picture& picture,
                 Callback<bool> callback) override;
  // An empty path if the player chose none.
  void SelectAlbum(int width, int height, const std::string& fileName, Callback<std::string> callback) override;

 private:
  // Who waits for which answer.
  struct Askers {
    Callback<bool> alert, share;
    std::string positiveButton;  // of the alert
    Callback<int> number, permission;
    Callback<int, int, int> birthday;
    Callback<std::string> album;
  };

  JavaObject PlugIn();
  JavaObject Listener();
  template <class T, class... Arguments>
  T Ask(const char* method, const Arguments&... arguments) {
    return java_->Ask<T>(PlugIn(), method, arguments...);
  }
  template <class... Arguments>
  void Call(const char* method, const Arguments&... arguments) {
    java_->Call(PlugIn(), method, {JavaValue(arguments)...});
  }
  float Megabytes(const char* method) { return static_cast<float>(Ask<std::int64_t>(method)); }
  template <class... Values>
  bool IsFree(Callback<Values...> Askers::* asker) const;
  template <class... Values, class... Arguments>
  void Question(Callback<Values...> Askers::* asker, Callback<Values...> callback, const char* method,
                const Arguments&... arguments);
  bool HasImageSharePermission();
  void ShareWithPicture(const std::string& title, const std::string& message, const engine::Picture& picture);

  std::shared_ptr<JavaBridge> java_;
  JavaObject plugIn_, listener_;
  std::string country_;
  std::shared_ptr<Askers> askers_ = std::make_shared<Askers>();  // Java may answer when the extension is gone
};

}  // namespace platform
using platform::AndroidExt;
