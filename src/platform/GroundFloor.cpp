/*
 * Readies the logs' permission and puts three lasting objects into the current World. One flag
 * holds the permission, worked out at the start and again at each change of consent.
 */
#include "platform/GroundFloor.h"

#include <atomic>

#include "config/AtlasManager.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "foundation/TSNUpdater.h"
#include "foundation/ZDSound.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "utilities/ObjectPoolManager.h"

namespace platform {

// Lines come from any thread; the answer is known on the main one.
static std::atomic<bool> mayLogsLeave = false;
static void LookWhetherLogsMayLeave() {
  mayLogsLeave = Platform::IsTOSAgreed() || !Platform::IsNeedTargetingAdsAgree();
}

void GroundFloor::StartLogs() {
  LookWhetherLogsMayLeave();
  // The arguments are ignored: the answer is stored before the event is raised, so looking again
  // finds the new one.
  Platform::OnChangeConsentAgree().Add([](Platform::CONSENT, bool) { LookWhetherLogsMayLeave(); });
  // Reads the flag at each call, so a later change takes effect without initializing the loggers
  // again.
  const auto isBlocked = [] { return !mayLogsLeave; };
  Debugger::Initialize(isBlocked);
  TSNLogger::Initialize(isBlocked);
}

void GroundFloor::StartServices() {
  World::Current().Make("TSNUpdater").Add<TSNUpdater>();
  World::Current().Make("ObjectPoolManager").Add<ObjectPoolManager>();
  World::Current().Make("AtlasManager").Add<AtlasManager>();
  ZDSound::isOtherMusicPlaying = NativeInterface::IsMusicPlaying;
}

}  // namespace platform
