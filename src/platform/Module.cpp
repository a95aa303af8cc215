/*
 * Keeps the added services in a list of the current World and initializes them by index. The list
 * is counted once when InitAsync begins, so a service has to be added before that to be started.
 */
#include "platform/Module.h"

#include <vector>

#include "foundation/SingletonBehaviour.h"
#include "foundation/TSNLogger.h"

namespace platform {

namespace {

using Contexts = std::vector<std::unique_ptr<IModuleContext>>;
Contexts& All() { return World::Current().Own<Contexts>(); }

RaisingTask<> Initialize(int index, int count, Progress progress) {
  IModuleContext& context = *All().at(static_cast<std::size_t>(index));
  TSNLogger::Log("RunActions: Module.InitAsync: Called " + std::to_string(index) + ": " + NameOfType(typeid(context)));
  context.Initialize();
  // Comes after Initialize, so a service that throws does not report its share as done.
  Report(StepOf(std::move(progress), index, count), 1);
  co_return;
}

}  // namespace

void Module::AddModuleContext(std::unique_ptr<IModuleContext> context) { All().push_back(std::move(context)); }

Task<> Module::InitAsync(Progress progress) {
  const int count = static_cast<int>(All().size());
  // Without services nobody else would report this part as complete.
  if (count == 0) Report(progress, 1);
  co_await AsyncUtility::RunActions("Module.InitAsync", count,
                                    [=](int index) { return Initialize(index, count, progress); });
}

}  // namespace platform
