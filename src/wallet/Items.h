#pragma once

#include <string_view>

// What the player can own, by the names that saves, the catalogue and servers have for it. Code takes them from here: a
// misspelt text is silent, and the wallet answers 0.
namespace Item {

inline constexpr const char *Coins = "lumicoin", *Lives = "heart", *Stars = "star";

// For the turn of a level in which they are used.
inline constexpr const char *Hammer = "item_drill", *Barrel = "item_col", *CarrotCar = "item_row",
                            *Cube = "item_shuffle";

// A level begins with them on its board.
inline constexpr const char *Rocket = "booster_colrow", *Bomb = "booster_bomb", *Windmill = "booster_pop";

// Their count is a number of minutes.
inline constexpr const char *UnlimitedLives = "infinity_heart", *UnlimitedRockets = "infinity_booster_colrow",
                            *UnlimitedBombs = "infinity_booster_bomb", *UnlimitedWindmills = "infinity_booster_pop";
inline bool IsUnlimited(std::string_view item) { return item.starts_with("infinity_"); }

// What support can give: all levels up to a number, and a week in which the player can send his log.
inline constexpr const char *LevelControl = "levelcontrol", *LogUpload = "log_upload";

inline constexpr const char* NoAds = "newadfree";

// ---- presents that do not lie in the wallet ----

inline constexpr const char* PiggyBankCoins = "piggybank";

// A friend's picture in the album has pieces; his key stands behind this.
inline constexpr const char* PieceOf = "collectionPiece_";
inline bool IsPiece(std::string_view item) { return item.starts_with(PieceOf); }

}  // namespace Item
