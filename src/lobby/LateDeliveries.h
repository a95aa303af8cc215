#pragma once

#include <deque>

#include "foundation/Singleton.h"
#include "rewards/RewardAnimation.h"

// Goods that were paid for earlier and have come by themselves. The wallet has them; the lobby shows them, one purchase
// after the other.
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
  Task<> ShowPending();

  std::deque<std::vector<RewardAnimationData>> pending_;
  bool isShowing_ = false;
};
