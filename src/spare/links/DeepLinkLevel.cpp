/*
 * Reads a level and a version from the link that started the game, and fetches the data of that
 * level from a server. Asked makes the request out of the link, and Load on it either ends at once
 * with an empty text or sends the query. A failure shows an alert and gives an empty text too.
 */
#include "spare/links/DeepLinkLevel.h"

#include <fmt/format.h>

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "net/ServiceAddress.h"
#include "net/WebRequestHelper.h"
#include "platform/DeepLink.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"

std::optional<DeepLinkLevel> DeepLinkLevel::Asked() {
  const std::optional<DeepLink> link = DeepLink::Activating();
  if (!link || !link->query.contains("level")) return std::nullopt;
  // A level that is no number becomes 0, and the link still counts as a request.
  DeepLinkLevel asked{.level = engine::ParseInt(link->query.at("level")).value_or(0)};
  if (const auto version = link->query.find("version"); version != link->query.end()) asked.version = version->second;
  return asked;
}

static void Tell(const std::string& message) {
  Platform::SystemAlert("서버 에러", message, "OK", "", [](bool) {});
}

static std::string Read(const std::string& answer, const char* member) {
  const engine::Json json = engine::Json::Parse(answer);
  const engine::Json* value = json.Find(member);
  return !value ? "" : value->IsText() ? value->AsText() : value->Text();
}

// Load has to return a task even when there is nothing to fetch.
static Task<std::string> Nothing() { co_return std::string(); }

static Task<std::string> Ask(std::string url) {
  constexpr float timeOut = 30;
  constexpr int forbidden = 403;
  const auto [error, answer] = co_await WebRequestHelper::Get(url, timeOut);
  if (error.IsSuccess()) co_return Read(answer, "data");
  // A 403 gets a fixed hint about the VPN settings; other failures show the server's own "detail".
  Tell(error.responseCode == forbidden ? "VPN 설정을 확인해주세요." : Read(answer, "detail"));
  co_return std::string();
}

Task<std::string> DeepLinkLevel::Load() const {
  const std::string query =
      fmt::format("?repoid={}&level={}&version={}", PlatformContext::AppID(), level, engine::UrlEscape(version));
  return IsCurrentVersion() ? Nothing() : Ask(ServiceAddress("LevelDataUrl", query));
}
