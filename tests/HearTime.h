#pragma once

#include <cmath>
#include <string>

#include "engine/net/Http.h"
#include "tests/engine/net/Server.h"
#include "time/ServerTime.h"

// The server tells this time, in the device's zone. A second or two pass.
inline void HearTime(World& world, engine::Date local) {
  engine::SetReachability(engine::Reachability::Local);
  const std::string now = std::to_string(local.ToUtc().UnixMilliseconds());
  const Server server({"HTTP/1.1 200 OK\r\n\r\n{\"now\": " + now + "}"});
  ServerTime::Instance().SwitchToCustomAPI(server.url);
  while (std::abs((ServerTime::LocalNow() - local).TotalSeconds()) > 5 || !ServerTime::Instance().IsValidServerTime())
    world.Step(0.05);
}
