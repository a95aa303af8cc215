#pragma once

#include <functional>
#include <string>

#include "engine/services/CloudService.h"

namespace engine {

// Tells which advertisement brought the player.
class Attribution {
 public:
  virtual ~Attribution() = default;
  // The listener gets the campaign's data whenever the service has them.
  virtual void Initialize(const std::string& key, const std::string& appId,
                          std::function<void(const TextPairs&)> onConversion) = 0;
  virtual void Start() = 0;
  virtual std::string UserId() const = 0;
  virtual void LogEvent(const std::string& name, const TextPairs& values) = 0;
};

}  // namespace engine
