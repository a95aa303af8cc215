#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "gamelog/LogHelperDataSource.h"
#include "rewards/RewardAnimation.h"

// What every screen that sells for money has in common: it offers, the player buys or not, and those who count offers
// hear once how that ended.
class Sale {
  using Source = LogHelperDataSource;

 public:
  // The screen shows its offer; then it leaves.
  void Begin(Source::ChanceZone zone, Source::ChanceType type, std::string location = {});
  void End() const;

  // Sells a product and shows how that went. `bought` comes before the player sees it. Answers the goods, which are
  // still to fly home, or nothing when it was not bought. `customLog`: the screen tells the wallet's log itself.
  Task<std::vector<RewardAnimationData>> Buy(std::string callerName, std::string shopItemId, std::string referrer,
                                             std::function<void()> bought = {}, bool customLog = false) const;

  // How the player came to an offer.
  static Source::ChanceType TypeOf(const std::string& referrer);

 private:
  struct Record {
    Source::ChanceZone zone = Source::ChanceZone::Shop;
    Source::ChanceType type = Source::ChanceType::Icon_Touch;
    Source::ChanceStatus status = Source::ChanceStatus::Chance;
    Source::ChanceResult result = Source::ChanceResult::None;
    std::string location;
  };
  // A purchase may end after its screen has closed and opened anew: it belongs to the first showing.
  std::shared_ptr<Record> record_ = std::make_shared<Record>();
};
