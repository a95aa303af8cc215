#pragma once

#include "engine/data/Date.h"

namespace promotion {

// So many videos a day may pay for something. The day is the server's.
class VideoLimitManager {
 public:
  // Begins to count anew on another day.
  static bool IsAdExposureLimitReached(int limit);
  static void IncrementVideoExposureCount(int limit);
  // Tells the player when there will be more.
  static void ShowDefaultAdLimitReachedDialog(int limit);
};

}  // namespace promotion
