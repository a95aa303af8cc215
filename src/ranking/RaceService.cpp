/*
 * Sees that the account is ready and tells the server, once for each login, which device the
 * player uses.
 */
#include "ranking/RaceService.h"

#include "account/AccountRecords.h"
#include "account/JsonService.h"
#include "account/NetworkRecoveryHelper.h"
#include "account/VantorHelper.h"
#include "cloudcopy/AgreedCopy.h"
#include "ranking/RaceRecords.h"

// The cloud copy's.
std::string RaceService::DeviceId() { return vantor::CopyNotes::DeviceId(); }

Task<bool> RaceService::IsReady() {
  if (!co_await NetworkRecoveryHelper::EnsureVantorReadyAsync()) co_return false;
  if (KnowsDevice()) co_return true;
  const JsonService server{"rankel"};
  // Read before the request, so that a login that changes meanwhile still counts as untold. A
  // failed request gives true all the same and is sent again at the next call.
  const std::string token = VantorHelper::AccessToken();
  if (co_await server.Ask<TSBSResponse>(folder_ + "/UpdateDeviceId", RaceDevice{DeviceId()})) toldToken_ = token;
  co_return true;
}

bool RaceService::KnowsDevice() const { return !toldToken_.empty() && toldToken_ == VantorHelper::AccessToken(); }
