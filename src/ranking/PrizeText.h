#pragma once

#include <string>

#include "ranking/MarvaneRecords.h"
#include "wallet/Goods.h"

// Goods as words with pictures in them: "<sprite=icon_coin> 700 <sprite=bomb> 1".
std::string GoodsText(const Goods& goods);
// The same where there is room for one of them: the coins, or else the first. "<sprite=icon_coin> 700 +1"
std::string PrizeText(const Goods& prize);
// Those that somebody has won.
std::string MedalText(const MedalCounts& medals);
