#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/data/Date.h"
#include "net/WebRequestError.h"

// The hosts that answered "service unavailable", each with the moment up to which it is left alone. All its paths and
// ports are.
class ClosedHosts {
 public:
  static ClosedHosts& Current();

  // Takes note of an answer with that status. A later one replaces what an earlier one said.
  void Record(const std::string& url, const WebRequestError& error);

  struct Closing {
    engine::Date untilUtc;
    bool hasRetryAfter = false;  // the host named the moment itself
  };
  std::optional<Closing> Find(const std::string& url);
  const std::map<std::string, Closing>& All();

 private:
  std::map<std::string, Closing> closings_;
};
