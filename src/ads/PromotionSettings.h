#pragma once

#include <map>

#include "ads/AdConfiguration.h"

namespace promotion {

// What the studio may set from afar. Whatever it leaves out stays as it is.
struct RemotePromotion {
  int interstitialTriggerLevel = 0, rewardDailyLimit = 0;
  std::optional<std::vector<std::string>> interstitialBlockedCountries;
  std::optional<InterstitialZones> interstitialZones;
  std::optional<std::map<std::string, InterstitialZones>> interstitialZonesByCountry;
};
BOOST_DESCRIBE_STRUCT(RemotePromotion, (),
                      (interstitialTriggerLevel, rewardDailyLimit, interstitialBlockedCountries, interstitialZones,
                       interstitialZonesByCountry))

// How often ads may come. What was set from afar is kept and wins over the configuration, and that over what the game
// does by itself.
class PromotionSettings {
 public:
  explicit PromotionSettings(std::optional<Configuration>& configuration) : configuration_(configuration) {}

  // Interstitials begin when so many levels are won.
  static int InterstitialTriggerLevel();
  // Videos a day that pay for something.
  int RewardDailyLimit() const;
  // Countries in which no interstitials come.
  std::vector<std::string> InterstitialBlockedCountries() const;

  void ApplyRemote(const RemotePromotion& promotion) const;

 private:
  std::optional<Configuration>& configuration_;
};

}  // namespace promotion
