/*
 * Asks VantorHelper for the state of the servers once a second and puts it into words. The alert
 * is started from its button without waiting for it.
 */
#include "debug/ServiceUnavailableCheatView.h"

#include "account/VantorHelper.h"
#include "config/Translated.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"

void ServiceUnavailableCheatView::OnClickShowAlert() { VantorHelper::ShowServiceUnavailableAlert().Forget(); }

Routine ServiceUnavailableCheatView::CoRefresh() {
  for (;;) {
    RefreshStatus();
    RefreshOnStart();
    co_await Seconds(1);
  }
}

void ServiceUnavailableCheatView::RefreshStatus() {
  const std::string end = VantorHelper::GetServiceUnavailableUntilLocalString();
  // The end counts only during maintenance, so this test comes first; an empty end then means that
  // none is known.
  if (!VantorHelper::IsServiceUnavailable())
    statusText->SetText(Translated("No maintenance (all is well)"));
  else if (end.empty())
    statusText->SetText(Translated("Maintenance without an end (no Retry-After)"));
  else
    statusText->SetText(engine::Replaced(Translated("Maintenance until {}"), "{}", end));
}

// Nothing can ask for it.
void ServiceUnavailableCheatView::RefreshOnStart() {
  onStartStatusText->SetText(Translated("Maintenance from the next start: off"));
}
