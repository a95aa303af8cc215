#pragma once

#include <boost/describe/enum.hpp>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

enum class ProductType { Consumable, NonConsumable, Subscription };
BOOST_DESCRIBE_ENUM(ProductType, Consumable, NonConsumable, Subscription)

struct StoreProduct {
  std::string id;       // the game's own
  std::string storeId;  // the store's
  ProductType type = ProductType::Consumable;
  // Filled by the store.
  std::string priceText, currency;
  double price = 0;
  std::string receipt, transactionId;
};

struct StoreResult {
  bool ok = false;
  std::string reason, message;
};

// The shop that takes real money.
class StoreService {
 public:
  virtual ~StoreService() = default;

  // Tells the store what the game sells. Those that it knows are in `Products` afterwards.
  virtual void Start(std::vector<StoreProduct> products, std::function<void(const StoreResult&)> onStarted) = 0;
  virtual const std::vector<StoreProduct>& Products() const = 0;

  // Ends in `purchased` or `failed`. Purchases that an earlier run left open are delivered too.
  virtual void Buy(const std::string& id) = 0;
  Event<const StoreProduct&> purchased;
  Event<const StoreProduct&, const StoreResult&> failed;

  // Tells the store that the goods are saved; until then it delivers the purchase again at every start.
  virtual void Confirm(const std::string& id) = 0;
  // Owned products are delivered through `purchased` before the answer.
  virtual void Restore(std::function<void(const StoreResult&)> onRestored) = 0;
};

}  // namespace engine
