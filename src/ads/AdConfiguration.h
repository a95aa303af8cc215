#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/services/AdService.h"

// What the studio has agreed on with its ad network, and may change from afar.
namespace promotion {

// The ads never fail the game. What goes wrong with them is an error in the log.
void LogCaught(std::source_location where);

enum class AdType : int { NONE, INTERSTITIAL, BANNER, VIDEO };
BOOST_DESCRIBE_ENUM(AdType, NONE, INTERSTITIAL, BANNER, VIDEO)

// One unit of the network, from which ads of one kind come.
struct Order {
  std::string adNetwork;
  AdType adType = AdType::NONE;
  std::string primaryKey;    // "none": there is none
  std::string lowMemoryKey;  // in its place on weak phones; may be empty
};

// A moment of the game at which an interstitial may come by itself.
struct InterstitialZone {
  enum class WHEN : int { NONE, IN, OUT };
  BOOST_DESCRIBE_NESTED_ENUM(WHEN, NONE, IN, OUT)

  std::string Name;
  WHEN When = WHEN::NONE;
  int Interval = 0;  // seconds that have passed since the last ad on the whole screen
};
BOOST_DESCRIBE_STRUCT(InterstitialZone, (), (Name, When, Interval))

using InterstitialZones = std::vector<InterstitialZone>;

// What a run may add to that.
struct RuntimeAdConfig {
  static RuntimeAdConfig& Current();

  std::string InterstitialTestVariant;  // of a test of other zones, which have files of their own by country
  engine::Event<> ZoneUpdaters;         // there are other zones, or the same read anew
};

// The asset "adconfig.android", as another store has its own. Without it there are no ads.
class Configuration {
 public:
  std::string mediation;
  engine::AdSize bannerSize = engine::AdSize::None;
  std::vector<Order> order;
  std::optional<int> RewardDailyLimit;
  std::vector<std::string> InterstitialBlockedCountries;
  InterstitialZones zoneList;

  static std::optional<Configuration> GetConfig();
  static std::optional<Configuration> LoadFromJson(std::string_view json);

  // Zones that the studio has sent win over those that came with the game. False if there are none at all.
  bool UpdateZoneList();
  // None at all brings those of the game back.
  bool ApplyRemoteZones(const InterstitialZones& zones);
  // The first of that name for entering or leaving it, or nothing.
  const InterstitialZone* GetZoneByCondition(std::string_view zone, bool isEnter) const;

 private:
  bool ReadZones(std::string_view json);
};

}  // namespace promotion
