/*
 * Sets the Facebook data processing option once and remembers that in Preferences.
 */
#include "consent/FacebookInitializer.h"

#include "engine/data/Preferences.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"

using engine::Preferences;
using engine::Services;

static constexpr const char* isLimitedKey = "DOVOzozadov_FacebookLduFlagEnabled";

Task<> FacebookInitializer::BeforeSceneLoad() {
  if (Preferences::Has(isLimitedKey)) co_return;
  if (!Services::Current().facebook->IsReady()) co_await Until([] { return Services::Current().facebook->IsReady(); });
  Services::Current().ads->SetPrivacy("Facebook", "dataProcessingOptions", "LDU,0,0");
  // Written last: if the game ends while waiting for the service, the next start tries again.
  Preferences::SetInt(isLimitedKey, 1);
  TSNLogger::Log("FacebookSDK LDU enabled");
}
