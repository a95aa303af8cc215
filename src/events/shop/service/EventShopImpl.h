#pragma once

// When the event shop is seen in the game.
class EventShopImpl {
 public:
  static constexpr int OPEN_LEVEL = 35;  // levels won

  // From now on its countdowns follow the server.
  static void Start();

  // While it is open and its gift was not taken. The same goes for its row among the events.
  static bool NeedToShowBanner();
};
