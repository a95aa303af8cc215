#include "platform/GroundFloor.h"

#include "config/Configuration.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "foundation/TSNUpdater.h"
#include "foundation/ZDSound.h"
#include "platform/NativeInterface.h"
#include "utilities/ObjectPoolManager.h"
#include "utilities/PoolRecorders.h"

namespace platform {

void GroundFloor::StartLogs() {
  const auto isBlocked = [] { return !mayLogsLeave || !mayLogsLeave(); };
  Debugger::Initialize(isBlocked);
  TSNLogger::Initialize(isBlocked);
}

void GroundFloor::StartServices() {
  World::Current().Make("TSNUpdater").Add<TSNUpdater>();
  World::Current().Make("ObjectPoolManager").Add<ObjectPoolManager>();
  World::Current().Make("PoolManager").Add<ZDPool::PoolManager>();
  ZDSound::isOtherMusicPlaying = NativeInterface::IsMusicPlaying;
  if (Configuration::Get("ZDPoolRecordModeToDevice", false))
    ZDPool::PoolRecordManager::Start(Configuration::Get("ZDPoolRecordSimpleMode", false));
}

}  // namespace platform
