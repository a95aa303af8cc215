#pragma once

// Levels won in a row: the next one begins with a special for each, three at most. On the path only levels count that
// were not won before, from the 40th on; in the league all do.
class WinningStreak {
 public:
  static constexpr int longest = 3;
  static constexpr int firstLevel = 40;  // of the path that counts

  // From now on won levels lengthen it.
  static void Start();

  static int Length();
  // The player has had one.
  static bool IsKnown();
  // Whether a level would begin with its specials: one that has still to be won, or any of the league's.
  static bool HelpsIn(int stage);
  // The level in play lengthens it or ends it.
  static bool IsAtStake();

  static void Lose();
  // As long as it has become on all of the player's devices.
  static void Restore(int length);

  // It has become longer since the lobby last took notice.
  static bool HasGrown();
  static void Notice();
};
