/*
 * Finds the asked item in a table of tools, shows its name, text and price, and sells it through
 * CoinSale. OnOpen has to run before OnClickItem, since it sets the row that the click reads.
 */
#include "store/ItemStorePopup.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "store/CoinSale.h"
#include "store/StoreRewardIcon.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

static constexpr int pieces = 3;

struct ItemStorePopup::Tool {
  const char* id;  // in the wallet
  int price;       // of three
  const char *name, *description;
};
const std::array<ItemStorePopup::Tool, 7> ItemStorePopup::tools{{
    {Item::Hammer, 190, "Hammer", "Clear any block or item!"},
    {Item::Barrel, 380, "Barrel", "Clear every block in a column!"},
    {Item::CarrotCar, 380, "Carrot Car", "Clear every block in a row!"},
    {Item::Cube, 90, "Cube", "Shuffle all blocks on the board!"},
    {Item::Rocket, 80, "Rocket", "Start the level with a rocket!"},
    {Item::Bomb, 120, "Bomb", "Start the level with a bomb!"},
    {Item::Windmill, 160, "Windmill", "Start the level with a windmill!"},
}};

void ItemStorePopup::OnOpen(const ItemStoreQuestion& question) {
  const auto found = std::ranges::find(tools, question.itemId, &Tool::id);
  // An item without a row has no price, so opening fails with an exception that names it.
  if (found == tools.end()) throw std::invalid_argument("nobody sells '" + question.itemId + "' for coins");
  tool_ = &*found;
  title->SetText(tool_->name);
  desc->SetText(tool_->description);
  price->SetText(std::to_string(tool_->price));
  icon->SetSprite(StoreRewardIcon::SpriteOf(tool_->id));
}

void ItemStorePopup::OnClickItem() {
  // Whoever holds three or more already pays nothing, and the popup closes with an empty answer.
  if (Wallet::GetItemCount(tool_->id) >= pieces) return Close();
  const CoinSale sale{tool_->id, pieces, tool_->price, Where::ItemStore};
  // A refused sale leaves the popup open; only a paid one answers with pieces to fly home.
  if (sale.Buy()) Close({{.itemId = tool_->id, .itemCount = pieces}});
}
