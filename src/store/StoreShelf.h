#pragma once

#include <string>
#include <vector>

#include "store/purchase/UserGradeInfo.h"

// What the store has for this player today, by how much he buys: products by their ids, and `freeCoins`.
namespace StoreShelf {

constexpr const char* freeCoins = "freecoin";  // for videos
constexpr int coinsOfVideo = 15;

enum class View { Page, Popup, FirstOfPopup };
std::vector<std::string> Products(View view, USER_GRADE grade = UserGradeInfo::GetUserGrade());

}  // namespace StoreShelf
