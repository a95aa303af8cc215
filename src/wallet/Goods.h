#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Items by their ids, and how many of each.
using Goods = std::vector<std::pair<std::string, int>>;

// How many of an item are among them.
int CountIn(const Goods& goods, std::string_view item);
// What is there already is counted together.
void AddGoods(Goods& all, const Goods& more);
