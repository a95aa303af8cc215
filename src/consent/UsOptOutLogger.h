#pragma once

// Reports what a player in the US has forbidden, once for each change.
class UsOptOutLogger {
 public:
  // From now on, beginning with what is known.
  static void Start();
};
