#pragma once

#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "engine/services/CloudService.h"

namespace analytics {

// One event as the studio's log takes it: all that is known of player, program and device at that moment, then the
// event's own parameters, as the pairs of a query.
struct SwiftrecRecord {
  std::string id;
  engine::Date time;  // UTC, by the device
  std::string eventName;
  engine::TextPairs log;  // escaped where that is needed

  // Throws for a parameter whose name the log has taken for something else.
  SwiftrecRecord(const std::string& eventName, const engine::TextPairs& parameters);

  // Where one request writes it down, at the time that the server's clock had then.
  std::string Address(const std::string& logUrl);
};

}  // namespace analytics
