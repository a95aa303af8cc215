#pragma once

#include <memory>

#include "platform/AsyncUtility.h"

namespace platform {

// A service that stands before the first scene and starts with the platform.
class IModuleContext {
 public:
  virtual ~IModuleContext() = default;
  // Once, at the platform's start. What takes longer is started here and goes on by itself.
  virtual void Initialize() = 0;
};

// The services that start with the platform, in the order in which they were added. They live as long as the program.
class Module {
 public:
  static void AddModuleContext(std::unique_ptr<IModuleContext> context);
  // One that throws keeps those behind it from starting.
  static Task<> InitAsync(Progress progress = {});
};

}  // namespace platform
using platform::IModuleContext;
using platform::Module;
