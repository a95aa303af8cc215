/*
 * Decides whether a product can be sold, remembers its store price, and takes its action text
 * apart. The price text lies in the preferences under the product's id, not in the object.
 */
#include "wallet/ShopItem.h"

#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "wallet/Wallet.h"

using engine::Preferences;

bool ShopItem::IsSellable() const {
  if (!enabled) return false;
  // Only the first reward decides. A product without rewards, or one whose first reward the wallet
  // does not find, can be sold.
  const InventoryItem* owned = rewards.empty() ? nullptr : Wallet::Get(rewards.front().first);
  if (!owned) return true;
  return !owned->IsInfinite() && (productType == engine::ProductType::Consumable || owned->count == 0);
}

// ---- price ----

static std::string PriceKey(const ShopItem& item) { return "TSN_SISP_" + item.id; }

std::string ShopItem::GetPriceString() const {
  const std::string text = Preferences::GetText(PriceKey(*this));
  // A saved text of nothing but spaces and tabs counts as missing.
  return text.find_first_not_of(" \t") == std::string::npos ? "$ " + price : text;
}

void ShopItem::SetServerPrice(const std::string& text) const { Preferences::SetText(PriceKey(*this), text); }

// ---- actions ----

namespace {

struct Action {
  std::string button, target, method;
};

Action ActionOf(const ShopItem& item) {
  if (item.IsCashPrice()) return {"buy", "buy", "buy"};
  const std::string& text = item.productId;
  const std::size_t at = text.find('@'), dot = text.find('.', at);
  if (at != std::string::npos && dot != std::string::npos && text.find_first_of("@.", dot + 1) == std::string::npos)
    return {text.substr(0, at), text.substr(at + 1, dot - at - 1), text.substr(dot + 1)};
  TSNLogger::LogError("The product " + item.id + " names its action '" + text + "', not 'button@object.message'.");
  return {};
}

}  // namespace

// Each of these getters parses anew, so a malformed text is logged at every call.
std::string ShopItem::GetBuyButtonName() const { return ActionOf(*this).button; }
std::string ShopItem::GetActionTarget() const { return ActionOf(*this).target; }
std::string ShopItem::GetActionMethod() const { return ActionOf(*this).method; }
