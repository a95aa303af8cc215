#include "config/LocalizationHelper.h"

#include "foundation/Singleton.h"

namespace utility {

namespace {
struct State : Singleton<State> {
  std::unique_ptr<BaseLocalizationManager> manager;
  LocalizationGlobalSetting setting;
};
}  // namespace

BaseLocalizationManager& LocalizationHelper::Manager() {
  auto& manager = State::Instance().manager;
  if (!manager) manager = std::make_unique<LoadAllLocalizationManager>();
  return *manager;
}
const LocalizationGlobalSetting& LocalizationHelper::GlobalSetting() { return State::Instance().setting; }

int LocalizationHelper::SetManager(std::unique_ptr<BaseLocalizationManager> localizationManager) {
  State::Instance().manager = std::move(localizationManager);
  return Success;
}

int LocalizationHelper::Initialize(const LocalizationGlobalSetting& setting) {
  const int result = Manager().Initialize();
  State::Instance().setting = setting;
  return result;
}

}  // namespace utility
