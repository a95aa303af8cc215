#pragma once

#include <deque>
#include <string>

#include "foundation/Singleton.h"
#include "wallet/Goods.h"

// Purchases and prizes that have come later and by themselves. The wallet has them; the lobby shows them, one after the
// other, and so does a store that is open.
class LateDeliveries : public Singleton<LateDeliveries> {
 public:
  using LivesLong = void;

  // Before the store opens.
  static void Start();

  bool HasPending() const { return !pending_.empty(); }
  Event<> OnEnqueued;
  // Ends at once while another show runs.
  Task<> ShowAll();

 private:
  struct Delivery {
    std::string prizeFrom;  // empty for a purchase
    Goods goods;
  };
  void Enqueue(const Delivery& delivery);
  void Forget();
  void ShowInStore();
  Task<> ShowPending();

  std::deque<Delivery> pending_;
  bool isShowing_ = false;
};
