#pragma once

#include <string>

namespace town {

// Makes the files of a player who has won the first levels, in the game's folder of data.
void MakeGuest(const std::string& folder, int wonLevels);

}  // namespace town
