#pragma once

// The offer for players who have just found their way in.
class SpecialEvent {
 public:
  // For two days from the first question after the eleventh level has opened, until the pack is bought.
  static bool IsActiveStarterPack();
};
