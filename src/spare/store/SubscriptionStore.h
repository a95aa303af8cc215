/*
 * Wraps one engine::StoreService in another, so that whoever buys through the interface also fills
 * a list of subscription ends, kept by product. The list lives in memory alone and expired entries
 * stay in it, which is why a reader has to ask IsExpired.
 */
#pragma once

#include <map>
#include <memory>

#include "engine/services/StoreService.h"

// As far as the store has told in this run.
struct SubscriptionInfo {
  std::string productId;
  engine::Date end;  // UTC

  // Reckoned anew at each call, and negative once the end has passed.
  engine::TimeSpan RemainingTime() const { return end - engine::Date::UtcNow(); }
  // The end itself counts as expired: with an end at 12:00:00, the answer turns true at 12:00:00
  // sharp.
  bool IsExpired() const { return RemainingTime() <= engine::TimeSpan(); }
};

// Stands before the machine's store, and remembers what that tells of subscriptions.
class SubscriptionStore : public engine::StoreService {
 public:
  // Takes the store over. It must not be null, since the calls below go through it unchecked.
  explicit SubscriptionStore(std::unique_ptr<engine::StoreService> store) : store_(std::move(store)) {}

  std::optional<SubscriptionInfo> GetSubscriptionInfoById(const std::string& productId) const;
  std::vector<SubscriptionInfo> GetSubscriptionInfoList() const;

  void Start(std::vector<engine::StoreProduct> products, Delivery onDelivery,
             std::function<void(const engine::StoreResult&)> onStarted) override;
  const std::vector<engine::StoreProduct>& Products() const override { return store_->Products(); }
  void Buy(const std::string& id, PurchaseEnd onEnd) override;
  void Confirm(const std::string& transactionId) override { store_->Confirm(transactionId); }
  // Just the result passes through here. A restored subscription gets into ends_ if the store
  // hands it to the delivery callback given to Start.
  void Restore(std::function<void(const engine::StoreResult&)> onRestored) override {
    store_->Restore(std::move(onRestored));
  }

 private:
  void Note(const engine::StorePurchase& purchase);

  std::unique_ptr<engine::StoreService> store_;
  std::map<std::string, engine::Date> ends_;  // by product
};
