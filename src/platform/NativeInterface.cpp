/*
 * Puts the game's questions and requests to one extension object that belongs to the current
 * World, and turns its exceptions into fallback values. Plain questions go through Ask, and what
 * is wanted of the player or of other programs goes through Request, which can set a recover point
 * first. Texts that must not be empty pass Require before that. The extension is looked up anew
 * for each call.
 */
#include "platform/NativeInterface.h"

#include <fmt/format.h>

#include <cmath>

#include "foundation/Assertion.h"
#include "foundation/Guard.h"
#include "platform/DesktopExt.h"
#include "platform/Platform.h"

namespace platform {

static std::unique_ptr<NativeInterfaceBase>& OwnExtension() {
  return World::Current().Own<std::unique_ptr<NativeInterfaceBase>>();
}
static NativeInterfaceBase& Extension() {
  // Made at the first use only, so an extension that was set earlier is the one that answers.
  // Setting null brings the desktop one back at the next call.
  if (!OwnExtension()) OwnExtension() = std::make_unique<DesktopExt>();
  return *OwnExtension();
}
void NativeInterface::SetExtension(std::unique_ptr<NativeInterfaceBase> extension) {
  // The previous extension is destroyed here, so nobody may keep a reference to it across this
  // call.
  OwnExtension() = std::move(extension);
}

// ---- the program and the device ----

template <class T>
static T Ask(T (NativeInterfaceBase::*question)(), T failure) try {
  // A call through a pointer to a virtual member still reaches the override, so naming the base
  // function is enough. The extension is fetched inside the try block, so a failure to make one
  // gives the fallback too.
  return (Extension().*question)();
}
// A parameter can still be read in the handler of a function's try block, a local variable could
// not.
FAILS_WITH(failure)

using Base = NativeInterfaceBase;
// Far below any real figure, and so distinct both from 0 and from the 1e9 with which the base
// class says that the memory is unknown.
static constexpr float failedFigure = -1e9f;

bool NativeInterface::IsMusicPlaying() { return Ask(&Base::IsMusicPlaying, false); }
std::string NativeInterface::GetCurrentLocaleID() { return Ask(&Base::GetCurrentLocaleID, {}); }
std::string NativeInterface::GetBundleVersion() { return Ask(&Base::GetBundleVersion, {}); }
int NativeInterface::GetBundleVersionCode() { return Ask(&Base::GetBundleVersionCode, Fail); }
std::string NativeInterface::GetBundleIdentifier() { return Ask(&Base::GetBundleIdentifier, {}); }
int NativeInterface::GetAndroidAPILevel() { return Ask(&Base::GetAndroidAPILevel, Fail); }
std::string NativeInterface::VendorIdentifier() { return Ask(&Base::VendorIdentifier, {}); }

Vec2 NativeInterface::GetContentSize() { return Ask(&Base::GetContentSize, {}); }
Vec2 NativeInterface::GetDeviceSize() { return Ask(&Base::GetDeviceSize, {}); }
float NativeInterface::GetScreenDPI() { return Ask(&Base::GetScreenDPI, failedFigure); }
bool NativeInterface::HasCamera() { return Ask(&Base::HasCamera, false); }
std::string NativeInterface::GetWebViewVersion() { return Ask(&Base::GetWebViewVersion, {}); }
bool NativeInterface::IsCloudAvailable() { return Ask(&Base::IsCloudAvailable, false); }

bool NativeInterface::IsTablet() {
  static constexpr float tabletInches = 6;
  const Vec2 size = GetDeviceSize();
  // The diagonal in pixels over the density gives inches: 1200 by 1600 at 300 dpi is 2000 / 300,
  // about 6.7, and counts as a tablet, while 900 by 1200 is 1500 / 300 = 5 and does not. A level
  // of 0 rules out everything but Android. A failed density is negative, so the quotient stays
  // below six.
  return GetAndroidAPILevel() > 0 && std::hypot(size.x, size.y) / GetScreenDPI() >= tabletInches;
}

float NativeInterface::GetUsedMemoryByMegabytes() { return Ask(&Base::GetUsedMemoryByMegabytes, failedFigure); }
float NativeInterface::GetRSSMemoryByMegabytes() { return Ask(&Base::GetRSSMemoryByMegabytes, failedFigure); }
float NativeInterface::GetTotalMemoryByMegabytes() { return Ask(&Base::GetTotalMemoryByMegabytes, failedFigure); }
float NativeInterface::GetAvailableMemoryByMegabytes() {
  return Ask(&Base::GetAvailableMemoryByMegabytes, failedFigure);
}

// ---- requests ----

static void Require(std::string_view operation, std::string_view name, std::string_view text) {
  // For an empty address the report reads "NativeInterface.OpenURL url instance is null or empty".
  // The text is put together at each call, also when nothing is wrong.
  Assertion::Check(!text.empty(), fmt::format("NativeInterface.{} {} instance is null or empty", operation, name));
}

// Without a recover point the player stays in the game.
template <class... Parameters, class... Arguments>
static void Request(std::string_view recoverPoint, void (NativeInterfaceBase::*request)(Parameters...),
                    Arguments&&... arguments) try {
  // Set before the request, which may take the player out of the game at once. The test is needed
  // because SetRecoverPoint reports an empty name as a mistake.
  if (!recoverPoint.empty()) Platform::SetRecoverPoint(recoverPoint);
  (Extension().*request)(std::forward<Arguments>(arguments)...);
}
// There is no value to fall back on: a request that throws simply ends, and the callback is not
// called from here.
FAILS_WITH()

void NativeInterface::SetPreferredMinViewSize(float width, float height) {
  Request({}, &Base::SetPreferredMinViewSize, width, height);
}

// Ask carries only questions without arguments, so this one and CanOpenURL have a try block of
// their own, which covers the check as well.
int NativeInterface::HasPermission(const std::string& permission) try {
  Require("HasPermission", "permission", permission);
  return Extension().HasPermission(permission);
}
FAILS_WITH(Fail)

void NativeInterface::GrantPermission(const std::string& permission, std::function<void(int)> callback) {
  Require("GrantPermission", "permission", permission);
  Request({}, &Base::GrantPermission, permission, std::move(callback));
}

bool NativeInterface::CanOpenURL(const std::string& url) try {
  Require("CanOpenURL", "url", url);
  return Extension().CanOpenURL(url);
}
FAILS_WITH(false)

void NativeInterface::OpenURL(const std::string& url) {
  Require("OpenURL", "url", url);
  Request("openurl", &Base::OpenURL, url);
}

void NativeInterface::OpenStore(const std::string& appid) {
  Require("OpenStore", "appid", appid);
  Request({}, &Base::OpenStore, appid);
}

void NativeInterface::OpenReviewPage(const std::string& appid) {
  Require("OpenReviewPage", "appid", appid);
  Request("openReviewPage", &Base::OpenReviewPage, appid);
}

void NativeInterface::ShowWebPage(const std::string& url) {
  Require("ShowWebPage", "url", url);
  Request("webpage", &Base::ShowWebPage, url);
}

void NativeInterface::ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                                Answer callback) {
  // The empty text in the fourth place stands for no negative button. The longer form makes the
  // checks for both.
  ShowAlert(title, message, positiveButton, {}, std::move(callback));
}

void NativeInterface::ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                                const std::string& negativeButton, Answer callback) {
  Require("ShowAlert", "title", title);
  Require("ShowAlert", "message", message);
  Request("showalert", &Base::ShowAlert, title, message, positiveButton, negativeButton, std::move(callback));
}

// Ends in the same function of the extension as ShowAlert, but insists on the positive button and
// not on the message, and uses another recover point.
void NativeInterface::SystemAlert(const std::string& title, const std::string& message,
                                  const std::string& positiveButton, const std::string& negativeButton,
                                  Answer callback) {
  Require("SystemAlert", "title", title);
  Require("SystemAlert", "positiveButton", positiveButton);
  Request("alert", &Base::ShowAlert, title, message, positiveButton, negativeButton, std::move(callback));
}

void NativeInterface::ShowAlertWithLinks(const std::string& title, const std::string& message,
                                         const std::string& positiveButton, const std::vector<std::string>& linkTexts,
                                         const std::vector<std::string>& urls, Answer callback) {
  Require("ShowAlertWithLinks", "title", title);
  Require("ShowAlertWithLinks", "positiveButton", positiveButton);
  // Until the platform's start is complete the name is empty, and Request then leaves the recover
  // point as it is.
  Request(Platform::IsInitialized() ? "alert" : "", &Base::ShowAlertWithLinks, title, message, positiveButton,
          linkTexts, urls, std::move(callback));
}

void NativeInterface::ShowAlertWithNumberInput(const std::string& title, const std::string& message,
                                               const std::string& positiveButton, std::function<void(int)> callback) {
  Require("ShowAlertWithNumberInput", "title", title);
  Require("ShowAlertWithNumberInput", "message", message);
  Request("showalertwithnumberinput", &Base::ShowAlertWithNumberInput, title, message, positiveButton,
          std::move(callback));
}

void NativeInterface::ShowDateOfBirthPicker(const std::string& title, const std::string& message,
                                            const std::string& positiveButton,
                                            std::function<void(int, int, int)> callback) {
  Require("ShowDateOfBirthPicker", "title", title);
  Require("ShowDateOfBirthPicker", "message", message);
  Request("showdateofbirthpicker", &Base::ShowDateOfBirthPicker, title, message, positiveButton, std::move(callback));
}

void NativeInterface::ShowShare(const std::string& title, const std::string& message,
                                std::function<void(bool)> callback, const Picture& picture) {
  Require("ShowShare", "title", title);
  Require("ShowShare", "message", message);
  // The arguments follow the order of the extension's function, which has the picture ahead of the
  // callback.
  Request("showshare", &Base::ShowShare, title, message, picture, std::move(callback));
}

// The callback has to cope with a null picture, since that is what the base class answers.
void NativeInterface::ChoosePhotoAlbum(std::function<void(Picture)> callback) {
  Request("photoalbum", &Base::ChoosePhotoAlbum, std::move(callback));
}

void NativeInterface::SelectAlbum(int width, int height, const std::string& fileName,
                                  std::function<void(std::string)> callback) {
  Require("SelectAlbum", "fileName", fileName);
  // The answer is a path, not the picture itself as in ChoosePhotoAlbum.
  Request("selectalbum", &Base::SelectAlbum, width, height, fileName, std::move(callback));
}

}  // namespace platform
