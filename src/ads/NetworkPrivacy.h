#pragma once

// Tells the networks behind the ads what the player's age, and the player, ask of them.
class NetworkPrivacy {
 public:
  // Before the first scene, and from then on with each change.
  static void Start();
};
