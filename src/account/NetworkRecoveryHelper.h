#pragma once

#include "foundation/Host.h"

namespace vantor {

// For screens that need the account and may find it missing: a start without network leaves it logged out.
class NetworkRecoveryHelper {
 public:
  // Waits for a login that runs, and logs in again after one that failed, once there is network. Whether the account
  // can be used then.
  static Task<bool> EnsureVantorReadyAsync();
};

}  // namespace vantor
using vantor::NetworkRecoveryHelper;
