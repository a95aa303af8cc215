#include "ranking/service/RaceService.h"

#include "account/AccountRecords.h"
#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "engine/data/Codecs.h"
#include "engine/data/Preferences.h"
#include "ranking/service/RaceRecords.h"

// The cloud copy goes by the same id.
std::string RaceService::DeviceId() {
  constexpr const char* key = "QSV_DEVICE_ID";
  if (!engine::Preferences::Has(key)) engine::Preferences::SetText(key, engine::NewGuid() + "_DEVICEID");
  return engine::Preferences::GetText(key);
}

Task<bool> RaceService::IsReady() {
  if (!co_await VantorHelper::WaitReady()) co_return false;
  const JsonService server{"rankel"};
  if (!knowsDevice_)
    knowsDevice_ = bool(co_await server.Ask<TSBSResponse>(folder_ + "/UpdateDeviceId", RaceDevice{DeviceId()}));
  co_return true;
}
