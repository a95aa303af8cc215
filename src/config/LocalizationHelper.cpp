/*
 * Keeps one manager and one setting with the current World, and makes the manager when it is first
 * asked for.
 */
#include "config/LocalizationHelper.h"

namespace utility {

namespace {
struct State {
  std::unique_ptr<BaseLocalizationManager> manager;
  LocalizationGlobalSetting setting;
};
State& Current() { return World::Current().Own<State>(); }
}  // namespace

// The reference holds only until SetManager, which destroys the manager that it replaces.
BaseLocalizationManager& LocalizationHelper::Manager() {
  auto& manager = Current().manager;
  if (!manager) manager = std::make_unique<LoadAllLocalizationManager>();
  return *manager;
}
const LocalizationGlobalSetting& LocalizationHelper::GlobalSetting() { return Current().setting; }

void LocalizationHelper::SetManager(std::unique_ptr<BaseLocalizationManager> localizationManager) {
  Current().manager = std::move(localizationManager);
}

void LocalizationHelper::Initialize(const LocalizationGlobalSetting& setting) {
  Manager().Initialize();
  Current().setting = setting;
}

}  // namespace utility
