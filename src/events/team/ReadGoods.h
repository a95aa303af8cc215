#pragma once

#include <string>

#include "wallet/Goods.h"

// "lumicoin:100|item_drill:1". A part that is no item with its number is left out.
Goods ReadGoods(const std::string& text);
