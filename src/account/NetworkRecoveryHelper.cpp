/*
 * Lets a caller wait out the account login that is running, and starts another if that one ended
 * disconnected.
 */
#include "account/NetworkRecoveryHelper.h"

#include "account/VantorHelper.h"
#include "engine/net/Http.h"

namespace vantor {

Task<bool> NetworkRecoveryHelper::EnsureVantorReadyAsync() {
  if (VantorHelper::IsReady()) co_return true;
  if (engine::CurrentReachability() == engine::Reachability::None) co_return false;
  // Only a finished login has a final state, so a second one is not started beside it.
  co_await Unhurried(Until(VantorHelper::IsInitFinished));
  if (VantorHelper::CurrentState() == LoginState::Disconnected) co_await VantorHelper::ManualInitAsync();
  co_return VantorHelper::IsReady();
}

}  // namespace vantor
