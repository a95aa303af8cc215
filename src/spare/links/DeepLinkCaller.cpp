#include "spare/links/DeepLinkCaller.h"

#include "engine/data/Codecs.h"
#include "platform/NativeInterface.h"

void OpenApp(const std::string& appName, const engine::TextPairs& values) {
  std::string address = appName + "-deeplink://";
  char joint = '?';
  for (const auto& [key, value] : values) {
    address += joint + key + "=" + engine::UrlEscape(value);
    joint = '&';
  }
  NativeInterface::OpenURL(address);
}
