#pragma once

#include <string>

#include "engine/services/CloudService.h"

// What those who help players are told about one.
class Help {
 public:
  static void SetCustomMetaData(const std::string& metaKey, std::string metaValue);
  static const engine::TextPairs& CustomMetaData();
};
