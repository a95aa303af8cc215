/*
 * Passes the log on to the crash reports. InitCrashlytics subscribes to both loggers; a message
 * then goes through the filter, over to the main thread, waits until Firebase is ready and reaches
 * Send, which asks for consent.
 */
#include "analytics/CrashlyticsInitializer.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/services/Services.h"
#include "foundation/Debugger.h"
#include "foundation/TSNLogger.h"
#include "platform/FirebaseInitializer.h"
#include "platform/Profile.h"
#include "platform/TaskManager.h"

static engine::CloudService& Cloud() { return *engine::Services::Current().cloud; }

static void Send(const std::string& line, bool isFailure) {
  if (!AnalyticsHelper::MayTell()) return;
  // The line goes into the crash log before the report is made, so that an error's own report can
  // hold it.
  Cloud().LogForCrash(line);
  if (isFailure) Cloud().ReportFailure(line);
}

// Any thread may log; the cloud service belongs to the main one.
static void OnSendAllowedLog(LogLevel level, const std::string& message) {
  const bool isFailure = level == LogLevel::Error || level == LogLevel::Assert;
  if (!isFailure && level != LogLevel::Warning) return;
  // Both lambdas copy the message: the reference may be gone by the time they run.
  TaskManager::ExecuteOnMainThread(
      [=] { FirebaseInitializer::InvokeWithInitSafety([=] { Send(message, isFailure); }); });
}

void CrashlyticsInitializer::InitCrashlytics() {
  // Subscribes as it is built and unsubscribes as it is destroyed. The World owns it, so no
  // listener outlives that World.
  struct Listening {
    int lines = TSNLogger::OnSendAllowedLog.Add(OnSendAllowedLog);
    int exceptions = TSNLogger::OnSendAllowedLogWithException.Add(
        [](LogLevel level, const std::string& message, const std::exception&) { OnSendAllowedLog(level, message); });
    int checks = Debugger::OnSendAllowedLog.Add(OnSendAllowedLog);
    ~Listening() {
      TSNLogger::OnSendAllowedLog.Remove(lines);
      TSNLogger::OnSendAllowedLogWithException.Remove(exceptions);
      Debugger::OnSendAllowedLog.Remove(checks);
    }
  };
  World::Current().Own<Listening>();
  FirebaseInitializer::InvokeWithInitSafety([] {
    Cloud().SetUserId(Profile::VID());
    Cloud().SetCrashKey("it", Profile::InstallTimeStr());
    Cloud().SetCrashKey("iv", Profile::InstallVersion() + Profile::InstallPrefix());
  });
}
