#pragma once

#include <boost/describe.hpp>
#include <optional>

// What an hour of hot time gives. The numbers are sent.
enum class HotTimeRewardType : int {
  None,
  InfiniteHeart15m,
  InfiniteHeart30m,
  InfiniteBoosterBomb,
  InfiniteBoosterRocket,
  InfiniteBoosterRainbow
};

// Some hours of the week hold a present for whoever plays then: lives or a booster without end for a while, once an
// hour. They are the device's hours, by the server's clock; without that nothing is open.
class HotTimeSystem {
 public:
  struct HotTime {
    int startHour, endHour;
    HotTimeRewardType reward;
  };
  // The one that is open and was not received yet.
  static std::optional<HotTime> GetCurrentHotTime();
  // Its seconds that are left.
  static std::optional<int> GetHotTime();
  static HotTimeRewardType GetCurrentReward();
  // Begins the countdown of what it gives, and says what that was.
  static HotTimeRewardType ReceiveReward();
};
