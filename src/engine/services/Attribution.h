#pragma once

#include <functional>
#include <string>

#include "engine/services/CloudService.h"

namespace engine {

// What one view of an advertisement brought in.
struct AdRevenue {
  std::string network;
  int mediation = 0;  // the service's number for who chose that network
  std::string currency;
  double amount = 0;
};

// Tells which advertisement brought the player. It sends nothing before its start, nor after a stop; what is logged
// between Initialize and Start leaves with that.
class Attribution {
 public:
  virtual ~Attribution() = default;
  // The listener gets the campaign's data whenever the service has them.
  virtual void Initialize(const std::string& key, const std::string& appId,
                          std::function<void(const TextPairs&)> onConversion) = 0;
  // Whether it reads by itself what the player has agreed to.
  virtual void SetReadsConsent(bool reads) = 0;
  // Once the player's consent allows it.
  virtual void Start() = 0;
  virtual void Stop() = 0;  // for the rest of the run
  virtual std::string UserId() const = 0;
  virtual void LogEvent(const std::string& name, const TextPairs& values) = 0;
  virtual void LogAdRevenue(const AdRevenue& revenue, const TextPairs& values) = 0;
  // The address of push messages tells when the game was removed.
  virtual void SetUninstallToken(const std::string& token) = 0;
};

}  // namespace engine
