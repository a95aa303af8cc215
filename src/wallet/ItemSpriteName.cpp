/*
 * Translates item ids into icon names by walking a fixed table from the top; an id without a row
 * is logged.
 */
#include "wallet/ItemSpriteName.h"

#include <array>
#include <utility>

#include "foundation/TSNLogger.h"
#include "wallet/Items.h"

// The size must equal the number of rows: a larger one would add empty pairs, and an empty id
// would then count as found.
static constexpr std::array<std::pair<std::string_view, std::string_view>, 19> itemIcons{{
    {"collectionPiece_0", "icon_piece_big_lumi"},
    {"collectionPiece_1", "icon_piece_big_zive"},
    {"collectionPiece_2", "icon_piece_big_vezave"},
    {"collectionPiece_3", "icon_piece_big_vavi"},
    {"collectionPiece_4", "icon_piece_big_daz"},
    {Item::UnlimitedLives, "icon_Life_infinite"},
    {Item::Lives, "icon_life_status"},
    {Item::Coins, "coin_5"},
    {Item::Rocket, "linebreaker_col"},
    {Item::Bomb, "bomb"},
    {Item::Windmill, "windmill_rb"},
    {Item::Hammer, "ns_hammer"},
    {Item::Barrel, "ns_arrow_col"},
    {Item::CarrotCar, "ns_arrow_row"},
    {Item::Cube, "ns_cube"},
    {"icon_Life_infinite", "icon_Life_infinite"},
    {Item::UnlimitedRockets, "linebreaker_col"},
    {Item::UnlimitedBombs, "bomb"},
    {Item::UnlimitedWindmills, "windmill_rb"},
}};

std::string ItemSpriteName::GetItemName(std::string_view id) {
  for (const auto& [item, icon] : itemIcons)
    if (item == id) return std::string(icon);
  // Ids must match as a whole: "collectionPiece_5" has no row and ends here, although
  // Item::IsPiece accepts it.
  TSNLogger::Log("GetItemName ::: " + std::string(id));
  return {};
}
