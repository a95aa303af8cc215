#pragma once

#include "engine/services/CloudService.h"

namespace analytics {

// Reports that this game showed an advertisement for another of the studio's games, and that somebody followed it. The
// values name at least "appid", "af_siteid", "af_ad", "af_cost_value" and "c", the campaign. False when one is missing.
class AppsFlyerCustomSender {
 public:
  static bool SendCPImpressionEvent(const engine::TextPairs& values);
  static bool SendCPClickEvent(const engine::TextPairs& values);
};

}  // namespace analytics
