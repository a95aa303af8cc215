#include "wallet/ItemSpriteName.h"

#include <array>
#include <utility>

#include "engine/core/Log.h"

static constexpr std::array<std::pair<std::string_view, std::string_view>, 19> itemIcons{{
    {"collectionPiece_0", "icon_piece_big_lumi"},
    {"collectionPiece_1", "icon_piece_big_zive"},
    {"collectionPiece_2", "icon_piece_big_vezave"},
    {"collectionPiece_3", "icon_piece_big_vavi"},
    {"collectionPiece_4", "icon_piece_big_daz"},
    {"infinity_heart", "icon_Life_infinite"},
    {"heart", "icon_life_status"},
    {"lumicoin", "coin_5"},
    {"booster_colrow", "linebreaker_col"},
    {"booster_bomb", "bomb"},
    {"booster_pop", "windmill_rb"},
    {"item_drill", "ns_hammer"},
    {"item_col", "ns_arrow_col"},
    {"item_row", "ns_arrow_row"},
    {"item_shuffle", "ns_cube"},
    {"icon_Life_infinite", "icon_Life_infinite"},
    {"infinity_booster_colrow", "linebreaker_col"},
    {"infinity_booster_bomb", "bomb"},
    {"infinity_booster_pop", "windmill_rb"},
}};

std::string ItemSpriteName::GetItemName(std::string_view id) {
  for (const auto& [item, icon] : itemIcons)
    if (item == id) return std::string(icon);
  engine::Log::Information("GetItemName ::: " + std::string(id));
  return {};
}
