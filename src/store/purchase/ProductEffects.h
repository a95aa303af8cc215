#pragma once

#include <functional>
#include <map>
#include <string>

#include "foundation/Host.h"
#include "wallet/Goods.h"

// What a product does beyond the goods that the catalogue lists, said by the room that knows it:
//
//   ProductEffects::Current().Add("beginner", [] {
//     Preferences::SetText("buyBeginner", "true");
//     return Goods();
//   });
//
// It happens once for each payment, in one save with the goods. That may be without any screen, at the next start of
// the program. One that throws must not have changed anything: then the payment stays open and comes again.
class ProductEffects {
 public:
  // Answers goods that only the game knows, such as the coins in the piggy bank: they are paid by whoever calls.
  using Effect = std::function<Goods()>;

  static ProductEffects& Current() { return World::Current().Own<ProductEffects>(); }

  void Add(const std::string& shopItemId, Effect effect) { effects_[shopItemId] = std::move(effect); }
  bool Has(const std::string& shopItemId) const { return effects_.contains(shopItemId); }
  Goods Run(const std::string& shopItemId) const { return Has(shopItemId) ? effects_.at(shopItemId)() : Goods(); }

 private:
  std::map<std::string, Effect> effects_;
};
