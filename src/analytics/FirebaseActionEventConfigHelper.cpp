/*
 * Fetches the list of action events from the cloud and hands it to ActionEventManager, with the
 * last good list in the preferences as a fallback. Init waits for Firebase, and the rest happens
 * in TakeFetched.
 */
#include "analytics/FirebaseActionEventConfigHelper.h"

#include "analytics/ActionEventManager.h"
#include "engine/data/Json.h"
#include "engine/services/Services.h"
#include "foundation/TSNLogger.h"
#include "platform/FirebaseInitializer.h"

using engine::FetchEnd;
using engine::Preferences;

namespace analytics {

using platform::LogCaught;

static constexpr const char* dataSetKey = "ActionEventConfigDataSet";

// False for a text that holds no such list. The last good one stays for the next time.
static bool Take(const std::string& text) try {
  // The text is parsed in full before the manager is called, so a broken one does not reach it.
  ActionEventManager::OnReadyActionEventConfig(engine::FromJsonText<std::vector<ActionEventConfig>>(text));
  return true;
}
FAILS_WITH(false)

static void TakeFetched(FetchEnd end) {
  if (end == FetchEnd::Busy) return TSNLogger::Log("Latest Fetch call still pending.");
  if (end == FetchEnd::Failed) {
    // With nothing stored, "[]" gives the manager an empty list.
    Take(Preferences::GetText(dataSetKey, "[]"));
    return;
  }
  const std::string text = engine::Services::Current().cloud->Value(dataSetKey);
  // Stored after Take has succeeded, so a text that can't be read does not replace a good one.
  if (!text.empty() && Take(text)) Preferences::SetText(dataSetKey, text);
}

void FirebaseActionEventConfigHelper::Init() {
  FirebaseInitializer::InvokeWithInitSafety([] { engine::Services::Current().cloud->FetchValues(TakeFetched); });
}

}  // namespace analytics
