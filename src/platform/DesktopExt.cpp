/*
 * Answers the native interface from engine::Device's facts and memory figures, and hands dialogs
 * to engine::Alerts. It keeps nothing between calls, so each answer is as fresh as the device's
 * own. Store pages take the same way as other links, through OpenURL.
 */
#include "platform/DesktopExt.h"

#include <algorithm>

#include "engine/data/Codecs.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"

using engine::Alerts;
using engine::Device;

namespace platform {

std::string DesktopExt::GetCurrentLocaleID() { return Device::Current().facts.country; }
int DesktopExt::GetBundleVersionCode() { return Device::Current().facts.versionCode; }
int DesktopExt::GetAndroidAPILevel() { return Device::Current().facts.androidLevel; }
// A hash, not a random number: the same device id gives the same text at each call.
std::string DesktopExt::VendorIdentifier() { return engine::HexText(engine::Md5(Device::Current().Id())); }
engine::Vec2 DesktopExt::GetContentSize() { return Device::Current().facts.screenSize; }
engine::Vec2 DesktopExt::GetDeviceSize() { return Device::Current().facts.displaySize; }

// 1,572,864 bytes give 1.5. The division is done in double, since a float would already round
// large byte counts before it.
static float Megabytes(std::int64_t bytes) { return static_cast<float>(static_cast<double>(bytes) / (1024 * 1024)); }
float DesktopExt::GetRSSMemoryByMegabytes() { return Megabytes(Device::Current().Memory().used); }
float DesktopExt::GetTotalMemoryByMegabytes() { return Megabytes(Device::Current().Memory().total); }
float DesktopExt::GetAvailableMemoryByMegabytes() { return Megabytes(Device::Current().Memory().available); }

bool DesktopExt::CanOpenURL(const std::string& url) { return Device::IsOpenable(url); }
void DesktopExt::OpenURL(const std::string& url) { Device::Current().OpenLink(url); }
// The id is escaped so that a character such as & in it cannot begin another parameter of the
// address.
void DesktopExt::OpenStore(const std::string& appid) { OpenURL("market://details?id=" + engine::UrlEscape(appid)); }

void DesktopExt::ShowAlert(const std::string& title, const std::string& message, const std::string& positiveButton,
                           const std::string& negativeButton, Callback<bool> callback) {
  // The alert has words and two buttons but no links. The callback is moved on, so it is Alerts
  // that holds it from here.
  Alerts::Current().Show({.title = title, .message = message, .yes = positiveButton, .no = negativeButton, .links = {}},
                         std::move(callback));
}

void DesktopExt::ShowAlertWithLinks(const std::string& title, const std::string& message,
                                    const std::string& positiveButton, const Texts& linkTexts, const Texts& urls,
                                    Callback<bool> callback) {
  // The empty `.no` means that this kind of alert carries no text for a negative button.
  engine::Alert alert{.title = title, .message = message, .yes = positiveButton, .no = {}, .links = {}};
  // Texts and addresses belong together by position. The shorter list sets the end, so three texts
  // with two addresses give two links, and the third text is dropped.
  for (std::size_t i = 0; i < std::min(linkTexts.size(), urls.size()); ++i)
    alert.links.push_back({.words = linkTexts[i], .address = urls[i]});
  Alerts::Current().Show(std::move(alert), std::move(callback));
}

}  // namespace platform
