#pragma once

// When the event shop is seen in the game, and what points to it.
class EventShopImpl {
 public:
  static constexpr int OPEN_LEVEL = 35;  // levels won

  // From now on its countdowns and its red dot follow the server.
  static void Start();

  // While it is open and its gift was not taken. The same goes for its row among the events.
  static bool NeedToShowBanner();
};
