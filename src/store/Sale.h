#pragma once

#include <functional>
#include <string>
#include <vector>

#include "gamelog/Offer.h"
#include "rewards/RewardAnimation.h"

// Sells a product on a screen and shows how that went. `bought` comes before the player sees it. Answers the goods,
// which are still to fly home, or nothing when it was not bought. `customLog`: the screen tells the wallet's log
// itself.
Task<std::vector<RewardAnimationData>> Sell(Offer offer, std::string callerName, std::string shopItemId,
                                            std::string referrer, std::function<void()> bought = {},
                                            bool customLog = false);
