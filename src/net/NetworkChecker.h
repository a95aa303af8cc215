#pragma once

#include <functional>
#include <string>

#include "foundation/Host.h"

// Watches whether the network, or one server, can be reached, and tells each change, the first verdict included. A
// check that succeeds is repeated after `reachableInterval` seconds, one that fails after `tryInterval`; so many
// failures in a row as `maxTryCount` says count as lost. While the device has no network nothing is asked.
class NetworkChecker {
 public:
  using Callback = std::function<void(bool isReachable)>;
  struct Rhythm {
    int maxTryCount;
    float tryInterval, reachableInterval;
  };

  // Each gives the key by which the checker is removed.
  static int AddCheckerWithPing(std::string host, Rhythm rhythm, Callback callback);
  // Any answer will do, an error too.
  static int AddCheckerWithHttpHead(std::string url, Rhythm rhythm, Callback callback);
  // By what the device says of its network alone.
  static int AddCheckerWithEngineDefault(Rhythm rhythm, Callback callback);
  static void RemoveChecker(int key);
};

// The one that the whole game goes by.
class GlobalNetworkChecker {
 public:
  // False until the first verdict.
  static bool IsReachable();
  // Hears each change, and at once what is known already. Gives the number for removal.
  static int AddListener(NetworkChecker::Callback listener);
  static void RemoveListener(int number);

  static void SetCheckerWithHttpHead(std::string url, NetworkChecker::Rhythm rhythm);
  static void SetCheckerWithEngineDefault(NetworkChecker::Rhythm rhythm);
};
