#pragma once

#include "engine/data/Date.h"

namespace promotion {

enum class AdShowStatus : int { SHOWABLE, DAILY_LIMIT_REACHED, NOT_SHOWABLE };

// How things stand with today's videos.
struct AdShowStatusResult {
  int todayAdExposureCount = 0, maxAdExposureCount = 0;
  AdShowStatus adShowStatus = AdShowStatus::SHOWABLE;
  engine::TimeSpan timeToNextAdReset;
};

// So many videos a day may pay for something. The day is the server's.
class VideoLimitManager {
 public:
  // Begins to count anew on another day.
  static AdShowStatusResult GetStatus(int limit);
  static void IncrementVideoExposureCount(int limit);
  // Tells the player when there will be more.
  static void ShowDefaultAdLimitReachedDialog(const AdShowStatusResult& status);
};

}  // namespace promotion
