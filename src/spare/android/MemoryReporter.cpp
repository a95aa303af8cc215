/*
 * Hangs one listener on the Java application, so that each call for memory ends as a log line
 * written on the main thread.
 */
#include "spare/android/MemoryReporter.h"

#include <fmt/format.h>

#include "engine/device/Device.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"

static void OnTrimMemory(int level, const std::string& pss) {
  TSNLogger::Log(fmt::format("MemoryReporter.OnTrimMemory({}) : {}/{}mb", level, pss,
                             engine::Device::Current().facts.memoryMegabytes));
}

void MemoryReporter::StartReporting(JavaBridge& java) try {
  static const char* const memoryListener = "com.zandor.vadiraziv.MemoryListener";
  struct Started {
    JavaObject listener;
  };
  JavaObject& listener = World::Current().Own<Started>().listener;
  if (listener) return;
  const auto application = java.Ask<JavaObject>(java.Activity(), "getApplication");
  const JavaObject made =
      java.Listen(memoryListener, {{"onTrimMemory", JavaBridge::Method<int, std::string>(OnTrimMemory)}});
  java.Call(application, "SetListener", {made});
  // Kept only after Java has taken it: if an earlier step throws, the slot stays empty and a later
  // call can try again.
  listener = made;
}
FAILS_WITH()
