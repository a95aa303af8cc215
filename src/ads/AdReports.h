#pragma once

#include <string>

#include "ads/AdConfiguration.h"
#include "engine/services/AdService.h"

namespace promotion {

std::string NameOf(AdType type);

// For the crash reports.
void SetFirebaseCustomKey(const std::string& key, const std::string& value);

// Who served the ad that the player saw last, for those who help and those who look into crashes. `adType` is "video"
// or "interstitial".
void SaveAsLastViewed(const std::string& adType, const engine::AdSource& source);

// Tells everybody who counts it what one view has brought in, and gives that.
float ReportPayment(AdType type, const engine::AdPayment& payment, const engine::AdSource& source);

}  // namespace promotion
