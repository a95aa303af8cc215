/*
 * Answers how often and where ads may come, and takes in what was set from afar. ApplyRemote
 * writes the level, the limit and the countries to the preferences, where the getters look first;
 * zones go straight into the configuration instead. The configuration is held by reference and may
 * be empty, so each use tests it.
 */
#include "ads/PromotionSettings.h"

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "foundation/PlayerPrefs.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/PlatformContext.h"

namespace promotion {

static const IntPlayerPrefs triggerLevel("admanager_interstitial_trigger_level");
static const IntPlayerPrefs dailyLimit("admanager_reward_daily_limit");
static const StringPlayerPrefs blockedCountries("admanager_interstitial_blocked_countries");

int PromotionSettings::InterstitialTriggerLevel() {
  return triggerLevel.Get(PlatformContext::ConfigurationTable().pubid == "zandor" ? 10 : 100);
}

int PromotionSettings::RewardDailyLimit() const {
  const int stored = dailyLimit.Get(-1);
  // -1 stands for nothing stored. The configuration is asked next, and 999 is left for when it is
  // absent or names no limit.
  if (stored != -1) return stored;
  return configuration_ ? configuration_->RewardDailyLimit.value_or(999) : 999;
}

std::vector<std::string> PromotionSettings::InterstitialBlockedCountries() const {
  // Asks for the key and not for an empty list: a stored "[]" blocks no country and still
  // overrides the configuration.
  if (engine::Preferences::Has(blockedCountries.Key()))
    return engine::FromJsonText<std::vector<std::string>>(blockedCountries.Get("[]"));
  return configuration_ ? configuration_->InterstitialBlockedCountries : std::vector<std::string>();
}

// Those of the player's country, else those for everybody. Where only other countries have some, the game's own hold.
static std::optional<InterstitialZones> ZonesOf(const RemotePromotion& promotion) {
  if (!promotion.interstitialZonesByCountry) return promotion.interstitialZones;
  for (const auto& [country, zones] : *promotion.interstitialZonesByCountry)
    if (engine::IsSameWord(country, NativeInterface::GetCurrentLocaleID())) return zones;
  return promotion.interstitialZones.value_or(InterstitialZones());
}

void PromotionSettings::ApplyRemote(const RemotePromotion& promotion) const {
  // 0 means left out, so a remote 0 leaves an earlier stored value in force.
  if (promotion.interstitialTriggerLevel != 0) triggerLevel.Set(promotion.interstitialTriggerLevel);
  if (promotion.rewardDailyLimit != 0) dailyLimit.Set(promotion.rewardDailyLimit);
  if (promotion.interstitialBlockedCountries)
    blockedCountries.Set(engine::ToJsonText(*promotion.interstitialBlockedCountries));
  // Without zones or without a configuration nothing is applied and nothing is logged; the warning
  // is for zones that were refused.
  if (const auto zones = ZonesOf(promotion); zones && configuration_ && !configuration_->ApplyRemoteZones(*zones))
    TSNLogger::LogWarning("AdManager :: GetRemotePromotion :: Interstitial Zones failed to apply");
}

}  // namespace promotion
