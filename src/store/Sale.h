#pragma once

#include <functional>
#include <string>

#include "foundation/Host.h"
#include "gamelog/Offer.h"
#include "wallet/Goods.h"

// Sells a product on a screen and shows how that went. `bought` comes before the player sees it. Answers the goods,
// which are still to fly home, or nothing when it was not bought.
Task<Goods> Sell(Offer offer, std::string callerName, std::string shopItemId, std::string referrer,
                 std::function<void()> bought = {});
