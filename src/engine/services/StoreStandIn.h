#pragma once

#include <boost/describe.hpp>

#include "engine/services/StoreService.h"

namespace engine {

// A store that takes no money. It asks the player on a card above the game. What was bought stands in its book, a file
// of its own that is written before the game hears a word, so that it outlives whatever the game forgets.
class StoreStandIn : public StoreService {
 public:
  // What it sells, by the store's ids, with titles and prices. Nothing at first.
  std::vector<StoreProduct> known;

  enum class Manner {
    Pays,
    Declines,   // the bank refuses
    PaysLater,  // in 20 seconds, or at the next start
    Crashes,    // the program dies as soon as it is paid
    IsClosed    // the store does not start
  };
  Manner manner = Manner::Pays;
  bool isOldCustomer = false;  // who has bought, on another device, all that lasts

  enum class State { Pending, Paid, Confirmed };
  BOOST_DESCRIBE_NESTED_ENUM(State, Pending, Paid, Confirmed)
  struct Entry {
    std::string transactionId, storeId;
    State state = State::Pending;
    BOOST_DESCRIBE_CLASS(Entry, (), (transactionId, storeId, state), (), ())
  };
  static std::vector<Entry> Book();

  void Start(std::vector<StoreProduct> products, Delivery onDelivery,
             std::function<void(const StoreResult&)> onStarted) override;
  const std::vector<StoreProduct>& Products() const override { return products_; }
  void Buy(const std::string& id, PurchaseEnd onEnd) override;
  void Confirm(const std::string& transactionId) override;
  void Restore(std::function<void(const StoreResult&)> onRestored) override;

 private:
  void PayWhatIsOpen();
  void Sell(const StoreProduct& product, const PurchaseEnd& onEnd);
  void Deliver(const Entry& entry) const;
  StorePurchase Told(const Entry& entry) const;

  std::vector<StoreProduct> products_;
  Delivery onDelivery_;
};

}  // namespace engine
