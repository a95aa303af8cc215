#pragma once

#include <optional>
#include <string>

#include "foundation/Host.h"

namespace analytics {

// What a thousand views of such an advertisement can bring in here at most, as the studio's service knows it. Nothing
// when it cannot be asked. `adType` is "BANNER", "INTERSTITIAL" or "VIDEO".
Task<std::optional<double>> GetECPMCap(std::string adType);

}  // namespace analytics
