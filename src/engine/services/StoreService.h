#pragma once

#include <boost/describe/enum.hpp>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Date.h"

namespace engine {

enum class ProductType { Consumable, NonConsumable, Subscription };
BOOST_DESCRIBE_ENUM(ProductType, Consumable, NonConsumable, Subscription)

struct StoreProduct {
  std::string id;       // the game's own
  std::string storeId;  // the store's
  ProductType type = ProductType::Consumable;
  // Filled by the store.
  std::string title, priceText, currency;
  double price = 0;
};

struct StorePurchase {
  std::string productId;      // the game's own
  std::string transactionId;  // each purchase has another
  std::string orderId;        // empty for a present of the store's, which nobody has paid
  bool isPaid = true;         // otherwise it is only announced, and told again once it is paid
  bool isConfirmed = false;   // told again because the player owns it for good
  std::optional<Date> end;    // of a subscription, UTC
};

struct StoreResult {
  bool ok = false;
  std::string reason, message;
};

// The shop that takes real money.
class StoreService {
 public:
  virtual ~StoreService() = default;

  using Delivery = std::function<void(const StorePurchase&)>;
  // Tells the store what the game sells. Those that it knows are in `Products` afterwards. From then on `onDelivery`
  // hears of all purchases that nobody waits for: what an earlier run left unconfirmed, what was paid at last.
  virtual void Start(std::vector<StoreProduct> products, Delivery onDelivery,
                     std::function<void(const StoreResult&)> onStarted) = 0;
  virtual const std::vector<StoreProduct>& Products() const = 0;

  // Answers this purchase, or why there is none.
  using PurchaseEnd = std::function<void(const StoreResult&, const StorePurchase&)>;
  virtual void Buy(const std::string& id, PurchaseEnd onEnd) = 0;

  // Tells the store that the goods of this transaction are saved; until then it delivers it again at every start.
  virtual void Confirm(const std::string& transactionId) = 0;
  // What the player owns for good is delivered before the answer.
  virtual void Restore(std::function<void(const StoreResult&)> onRestored) = 0;
};

}  // namespace engine
