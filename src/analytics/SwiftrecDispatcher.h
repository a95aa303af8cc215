#pragma once

#include <string>
#include <vector>

#include "analytics/SwiftrecRecord.h"
#include "foundation/Host.h"

namespace analytics {

// Takes records to the studio's event log, a few at a time, while the network is there and the server's clock is known.
// Records wait in memory; one is gone once its request has begun, whatever becomes of that.
class SwiftrecDispatcher : public Component {
 public:
  std::string logUrl;
  int interval = 1000;  // milliseconds; a third of it while there is much to send
  int requestCountAtOnce = 10;

  void Started() override { CoDispatch(); }
  void Add(SwiftrecRecord record) { records_.push_back(std::move(record)); }
  // At once, beside its turn, which it keeps: for the last moment before the game stops.
  void SendImmediately(SwiftrecRecord record);

 private:
  Routine CoDispatch();
  void RequestLogs();
  static Task<> Send(std::string address);

  std::vector<SwiftrecRecord> records_;
};

}  // namespace analytics
