#pragma once

#include <cstddef>
#include <deque>
#include <string>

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
  float timeout = 3;  // seconds, for each request

  void Started() override;
  void Add(SwiftrecRecord record) { records_.push_back(std::move(record)); }
  // At once, beside its turn, which it keeps: for the last moment before the game stops.
  void SendImmediately(SwiftrecRecord record);

 private:
  Routine CoDispatch();
  Routine CoSend();
  Task<> Send(std::string address);

  std::deque<SwiftrecRecord> records_;
  std::size_t due_ = 0;  // that many of them may leave now
};

}  // namespace analytics
