#pragma once

#include <string>

#include "wallet/ShopItem.h"

// A prize as words with pictures in them: "<sprite=icon_coin>700".
std::string PrizeText(const Goods& prize);
