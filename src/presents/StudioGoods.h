#pragma once

#include <string>

#include "wallet/Goods.h"

// What the studio's servers mean by an item: one of the wallet ("inventory", or nothing) or all that a product brings
// ("shop"), so many times. Nothing for what this version cannot give: it waits for one that can.
Goods StudioGoods(const std::string& source, const std::string& item, int count);
