/*
 * Turns the store's JSON asset into a Configuration and finds the interstitial zones that go with
 * it. GetConfig reads the asset, LoadFromJson fills the fields, and UpdateZoneList tries the zones
 * sent from afar, the stored copy and the packaged assets, in that order. An accepted list passes
 * through ReadZones, which replaces zoneList and tells the listeners in RuntimeAdConfig.
 * Exceptions end here as an empty optional or false, so callers have to test the result.
 */
#include "ads/AdConfiguration.h"

#include <algorithm>
#include <cctype>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "foundation/Assertion.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/PlatformContext.h"
#include "platform/Profile.h"

using engine::Json;
using engine::Preferences;

namespace promotion {

void LogCaught(std::source_location where) { TSNLogger::LogError(engine::CaughtLine(where)); }

// ---- what the file says ----

static std::optional<std::string> ReadAsset(const std::string& name) {
  const auto asset = engine::Resources::Load<engine::TextAsset>(name);
  return asset ? std::optional(asset->text) : std::nullopt;
}

static Order ReadOrder(const Json& json) {
  Order order{.adNetwork = json.At("adNetwork").AsText(), .primaryKey = json.At("primaryKey").AsText()};
  engine::FromJson(json.At("adType"), order.adType);
  // This key may be absent; the field then stays empty, which AdManager takes as having no
  // replacement for weak phones.
  if (const Json* key = json.Find("lowMemoryKey")) order.lowMemoryKey = key->AsText();
  return order;
}

// A limit that is no number limits nothing.
static void ReadDailyLimit(const Json& order, std::optional<int>& limit) try {
  if (const Json* given = order.Find("dailyVideoViewLimit")) limit = engine::FromJsonText<int>(given->Text());
}
FAILS_WITH()

std::optional<Configuration> Configuration::LoadFromJson(std::string_view text) try {
  TSNLogger::Log("Configuration.LoadFromJson: " + std::to_string(text.size()) + " bytes");  // there is a key in it
  const Json json = Json::Parse(text);
  Configuration configuration;
  for (const Json& given : json.At("order").AsList()) {
    // An order whose placementID is not a list is left out, its daily limit included.
    if (!given.At("placementID").IsList()) continue;
    configuration.order.push_back(ReadOrder(given));
    // The limit is written in a video order but holds for the whole configuration. Where several
    // state one, the last wins.
    if (configuration.order.back().adType == AdType::VIDEO) ReadDailyLimit(given, configuration.RewardDailyLimit);
  }
  Assertion::Check(json.Find("networks"), "AdManager.LoadFromJson adconfig should have 'networks' colume");
  configuration.mediation = json.At("mediation").AsText();
  // Size and countries are optional: without them the banner size stays None and no country is
  // blocked.
  if (const Json* size = json.Find("bannerSize")) engine::FromJson(*size, configuration.bannerSize);
  if (const Json* countries = json.Find("blackCountryList"))
    engine::FromJson(*countries, configuration.InterstitialBlockedCountries);
  return configuration;
}
FAILS_WITH(std::nullopt)

std::optional<Configuration> Configuration::GetConfig() try {
  const std::string name = "adconfig." + std::string(StoreTypeExtensions::ToLabel(PlatformContext::storeType()));
  const std::optional<std::string> text = ReadAsset(name);
  if (!text) TSNLogger::LogWarning("adconfig not found - " + name);
  std::optional<Configuration> configuration = text ? LoadFromJson(*text) : std::nullopt;
  // The result is not looked at: a configuration without zones is still good for videos and
  // banners, only no interstitial finds its moment.
  if (configuration) configuration->UpdateZoneList();
  return configuration;
}
FAILS_WITH(std::nullopt)

// ---- zones ----

static constexpr const char* remoteZonesKey = "InterstitialZoneRemote";
static constexpr const char* zonesKey = "InterstitialZone";  // a copy of the asset that was read last

RuntimeAdConfig& RuntimeAdConfig::Current() { return World::Current().Own<RuntimeAdConfig>(); }

// A country may have an asset of its own, and one for a test there. Only letters of its code get into a file's name.
static std::optional<std::string> ReadZoneAsset() {
  std::string country = NativeInterface::GetCurrentLocaleID();
  // The letter is taken as unsigned char because isalpha must not get a negative value, as a plain
  // char above 127 could give.
  std::erase_if(country, [](unsigned char letter) { return !std::isalpha(letter); });
  const std::string ofCountry = std::string(zonesKey) + "_" + country;
  const std::string& variant = RuntimeAdConfig::Current().InterstitialTestVariant;
  // The most specific name comes first. For country "US" and variant "b" the order is
  // InterstitialZone_US_b, InterstitialZone_US, InterstitialZone.
  if (auto asset = variant.empty() ? std::nullopt : ReadAsset(ofCountry + "_" + variant)) return asset;
  if (auto asset = ReadAsset(ofCountry)) return asset;
  return ReadAsset(zonesKey);
}

bool Configuration::ReadZones(std::string_view json) try {
  // Read into a local list first, so that text that cannot be read, or holds no zones, leaves the
  // present zoneList alone.
  InterstitialZones zones = engine::FromJsonText<InterstitialZones>(json);
  Assertion::Check(!zones.empty(), "Configuration.LoadZoneList zone is null or empty!!");
  if (zones.empty()) return false;
  zoneList = std::move(zones);
  // Told only after the swap, so that a listener who looks at zoneList finds the new zones.
  RuntimeAdConfig::Current().ZoneUpdaters();
  return true;
}
FAILS_WITH(false)

bool Configuration::UpdateZoneList() try {
  if (Preferences::Has(remoteZonesKey)) {
    if (ReadZones(Preferences::GetText(remoteZonesKey))) return true;
    // Remote zones that could not be used are forgotten; otherwise they would be tried again at
    // the next start.
    Preferences::Delete(remoteZonesKey);
  }
  // The copy counts only while the game's version is unchanged. After an update the asset is read
  // anew, as it may have brought other zones.
  if (Preferences::Has(zonesKey) && !Profile::IsVersionChanged() && ReadZones(Preferences::GetText(zonesKey)))
    return true;
  const std::optional<std::string> asset = ReadZoneAsset();
  Assertion::Check(asset.has_value(), "Configuration :: UpdateZoneListByResource : InterstitialZone is null");
  if (!asset || !ReadZones(*asset)) return false;
  // Stored only once it has proved readable, so a bad asset does not become the copy.
  Preferences::SetText(zonesKey, *asset);
  return true;
}
FAILS_WITH(false)

bool Configuration::ApplyRemoteZones(const InterstitialZones& zones) {
  if (zones.empty())
    Preferences::Delete(remoteZonesKey);
  else
    Preferences::SetText(remoteZonesKey, engine::ToJsonText(zones));
  return UpdateZoneList();
}

const InterstitialZone* Configuration::GetZoneByCondition(std::string_view zone, bool isEnter) const {
  const auto when = isEnter ? InterstitialZone::WHEN::IN : InterstitialZone::WHEN::OUT;
  const auto found =
      std::ranges::find_if(zoneList, [&](const InterstitialZone& one) { return one.Name == zone && one.When == when; });
  // The pointer leads into zoneList and is good only until the next list is accepted. Use it at
  // once and do not keep it.
  return found == zoneList.end() ? nullptr : &*found;
}

}  // namespace promotion
