/*
 * Before asking anything else, makes sure that the connection is ready and that the server has
 * heard of this device.
 */
#include "ranking/service/RaceService.h"

#include "account/AccountRecords.h"
#include "account/AgreedCopy.h"
#include "account/JsonService.h"
#include "account/NetworkRecoveryHelper.h"
#include "ranking/service/RaceRecords.h"

// The cloud copy's.
std::string RaceService::DeviceId() { return vantor::CopyNotes::DeviceId(); }

Task<bool> RaceService::IsReady() {
  if (!co_await NetworkRecoveryHelper::EnsureVantorReadyAsync()) co_return false;
  const JsonService server{"rankel"};
  // An unanswered call leaves this false, so the next one tells the device again; the result is
  // true either way.
  if (!knowsDevice_)
    knowsDevice_ = bool(co_await server.Ask<TSBSResponse>(folder_ + "/UpdateDeviceId", RaceDevice{DeviceId()}));
  co_return true;
}
